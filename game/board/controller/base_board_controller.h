#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/board/collectibles/board_collectibles.h"
#include "game/board/controller/board_config_data.h"
#include "game/board/controller/board_result.h"
#include "game/board/layout/board_generator.h"
#include "game/board/rules/level_complete_validator.h"
#include "game/board/rules/reveal_tile_handler.h"
#include "game/board/rules/words_finder.h"
#include "game/board/tiles/tile.h"
#include "game/model/levels/level_model.h"
#include "game/model/modes/game_type.h"
#include "game/model/words/word_validator_tracker.h"

namespace Veltrane {
class ICoroutineRunner;
}

namespace Zelkin {

class BaseBoardAnimationManager;
class BoardSceneController;
class EventModeHandlers;
class GameConfig;
class GameDataProxy;
class HintManager;
class TimedHintManager;
class WheelModeManager;
class WordValidationManager;
enum class AdsSource;
enum class GameMode;

/// Plays the levels of one board screen, one after another: it lays a level out, hears which words were spelled,
/// reveals them, keeps the level in progress saved, and ends the level. Its parts are public: the views, the rules and
/// the mode's handlers all work on it.
///
/// Making one drops all listeners of the word validation, so subscribe afterwards.
class BaseBoardController : public Engine::Object, public GameplayWordQuestions, public ICrossedBoard {
 public:
  enum class HintAction { HintAndReveal = 0, Hint = 1 };  // only the first may complete words
  /// Group i holds the tiles at letter i of the words that are left.
  using TileGroups = std::vector<std::vector<Tile*>>;

  ~BaseBoardController() override;

  /// Starts a level, or resumes the saved one.
  virtual void Init(const BoardConfigData& config, std::shared_ptr<Zelkin::LevelModel> level,
                    std::shared_ptr<Zelkin::EventModeHandlers> eventModeHandlers);
  virtual void OnLevelLoaded() { TryLoadInterstitialVideo(); }
  /// The tiles are in place.
  virtual void OnEnterAnimationFinished();
  void SetIntroAnimationsEnded() { OnIntroAnimationsEnded.Raise(); }

  // Its surroundings
  Zelkin::BoardSceneController& BoardSceneController;
  Zelkin::WordValidationManager& WordValidationManager() const { return _wordValidationManager; }
  Zelkin::GameConfig& GameConfig() const;
  GameMode GetCurrentGameMode() const;
  /// A routine that ends with the level.
  Engine::Routine StartLevelRoutine(Engine::Routine routine);
  void StopLevelRoutine(const Engine::Routine& routine);

  // The level
  GameType CurrentGameType;
  BoardConfigData Config;
  std::shared_ptr<Zelkin::LevelModel> LevelModel;
  std::shared_ptr<Zelkin::EventModeHandlers> EventModeHandlers;
  std::shared_ptr<Zelkin::WheelModeManager> WheelModeManager;
  std::int64_t TimePlayed = 0;       // seconds
  bool WinAnimationPlaying = false;  // from the win until the next level starts
  bool WordFoundAnimPlaying() const { return _wordsBeingRevealed > 0; }
  /// On the banner; the parameters are text keys too.
  void ShowMessage(const std::string& key, const std::vector<std::string>& parameters, Engine::Color color,
                   float appearTime) const;

  // Tiles; the two lists include the blank ones of empty cells
  TileGrid TileBoard;
  std::vector<Engine::Ref<Tile>> TileList;
  std::vector<Tile*> LetterTiles() const;
  Tile* GetTileFromPosition(BoardPosition position) const { return WordsFinder.TileAt(position); }
  std::vector<Tile*> GetWordTiles(const WordData& wordData) const { return wordData.GetWordTiles(TileBoard); }
  bool IsBoardTileEmpty(int row, int column) const override { return LevelModel->IsBoardTileEmpty(row, column); }
  char16_t GetLetterOnTile(int row, int column) const override { return LevelModel->LetterAt(row, column); }
  virtual void OnTileSelected(Tile&) {}

  // Its parts
  Zelkin::BaseBoardInitializationManager BaseBoardInitializationManager;
  Zelkin::BoardGenerator BoardGenerator{*this};
  Zelkin::LevelCompleteValidator LevelCompleteValidator{*this};
  Zelkin::WordsFinder WordsFinder{TileBoard};
  BoardCollectibles Collectibles{*this};
  std::shared_ptr<Zelkin::BaseBoardAnimationManager> BaseBoardAnimationManager;
  std::shared_ptr<Zelkin::WordValidatorTracker> WordValidatorTracker;
  std::shared_ptr<Zelkin::HintManager> HintManager;  // made by the screen when it starts

  // Words
  std::vector<std::string> WordsFound;
  std::shared_ptr<std::vector<std::string>> BonusWordsList;  // the saved level's own
  bool HasThisWord(const std::string& word) const override { return LevelModel && LevelModel->Words.contains(word); }
  const std::vector<std::string>& GetFoundWords() const override { return WordsFound; }
  const std::vector<std::string>& GetBonusWords() const override { return *BonusWordsList; }
  bool IsWordAlreadyFound(const std::string& word) const;
  bool BonusWordAlreadyFound(const std::string& word) const;
  bool HasWordsBeenFound() const { return !WordsFound.empty() || !BonusWordsList->empty(); }
  bool BoardHasAnyUserLettersRevealed() const;
  /// In the level's order.
  std::vector<const WordData*> GetRemainingWordsToFind() const;
  int RemainingWords() const { return static_cast<int>(LevelModel->Words.size() - WordsFound.size()); }
  /// A word was found, or given away: whatever else shows the answer does so now.
  virtual void RevealCorrectAnswer() {}
  void ValidateWord(const std::string& word);
  void ValidateWords(const std::vector<std::string>& words);

  // Hints (base_board_controller_hints.cpp)
  void RegisterRevealHandler(RevealTileHandler& handler) { _revealTileHandlers.Add(handler); }
  void UnregisterRevealHandler(RevealTileHandler& handler) { _revealTileHandlers.Remove(handler); }
  TileGroups BuildTilesSelectableByPowerUps() const;
  /// Reveals one of the first hidden letters of the words that are left. False when there is none.
  virtual bool GiveHintTile();
  void RevealTileAndCheckWords(Tile& tile, HintAction action);
  bool TryRevealTile(Tile& tile);

  // Hints whose letters fly in from an origin (base_board_controller_power_ups.cpp); false when no tile is left
  virtual bool HintPowerUp(const Engine::Transform& origin);
  virtual bool SuperHintPowerUp(const Engine::Transform& origin);
  /// Shows an answer without completing it, also after the level has ended.
  bool HintAllLetters(const Engine::Transform& origin);
  /// Without a template the usual letter flies.
  void HintTile(Tile& tile, const Engine::Transform& origin, float delay, HintAction action,
                TravelingLetterHint* letterTemplate = nullptr);
  void HintTileFromLetterSelection(Tile& tile, const Engine::Transform& origin, float delay);
  /// Lifts these tiles above the blocking overlay and sends their taps to the handler.
  virtual void StartLetterSelection(Tile::TapHandler onSelected, const TileGroups& groups);
  void StopLetterSelection();

  // The word tutorials (base_board_controller_tutorial.cpp). During a step only the input's tutorial word counts.
  static constexpr const char* CreateTheWordTutName = "UncrossedTutorial";
  bool IsTutorialActive = false, IsTutorialWOrd_Step01_Active = false, IsTutorialWOrd_Step02_Active = false;
  void StartWordTutorial();
  void EndWordTutorial();
  /// After a found word.
  void ForceCompleteTutorial(const std::string& word);
  /// For EnterAnimationFinished, which it leaves again.
  void ShowHand();
  // The overlay
  void EnableTutUI();
  void DisableTutUI();

  // Saving
  /// Null where the mode keeps no level in progress.
  std::shared_ptr<SavedLevelModel> SavedLevelData() const;
  void UpdateSavedLevelData();
  /// Updates the saved level and brings the player model to the disk.
  void SaveProgress();
  /// Restores tiles, words and collectibles from the saved level once more.
  void Load();

  // The end (base_board_controller_level_end.cpp)
  /// False once the level is won, failed or being left: words and hints are ignored.
  bool IsPlaying() const { return _isPlaying; }
  virtual void LevelWin();
  void FailLevel();
  void QuitLevel(bool playerDriven, Engine::Action onQuitLevel);
  virtual void ShowEndLevelPopup(BoardResult result);
  /// Closes all screens above the board.
  void ClosePopups();
  /// Destroys the tiles.
  void Reset();
  /// Its screen goes.
  void Close();

  // Offers of more time, or more tries, for gold or a video (base_board_controller_replay.cpp)
  virtual void ShowReplayTimePopup(Engine::Action noPressed, Engine::Action yesPressed);
  void ShowReplayBombPopup(Engine::Action noPressed, Engine::Action yesPressed);
  void ShowPayOrWatchVideoPopup(Engine::Action noPressed, Engine::Action yesPressed, const char* goldCostKey,
                                const char* titleKey, const char* extraTriesKey, AdsSource adsSource,
                                std::string trackingSubcategory);

  // For tracking and ads
  virtual void FillGameTrackingInformation(Veltrane::AttrDic& gameData) const;
  virtual void TrackLevelStart() {}
  virtual void TrackLevelEnd(BoardResult, QuitReason) {}
  virtual AdsSource GetAdsSource() const;
  virtual int GetAdsCurrentLevel() const { return 0; }
  /// Near the end of a level, for the start of the next.
  void TryLoadInterstitialVideo();
  /// True when one was due.
  bool TryPlayInterstitialAds();

  Engine::Event<> OnStartLevel, EnterAnimationFinished, OnIntroAnimationsEnded;
  Engine::Event<const WordData&> OnWordFoundSignal, OnWordRevealAnimationFinished;
  Engine::Event<> OnTileRevealed;  // by a hint
  Engine::Event<> OnLetterSelectionStarted, OnLetterSelectionStopped, OnDisableTutUI;
  Engine::Event<> OnEndLevel, OnLevelSuccessBeforeAnimations, OnLevelFailedBeforeAnimations, OnClose;

 protected:
  BaseBoardController(Zelkin::BoardSceneController& boardSceneController, GameType gameType);

  /// Whether spelling this word of the board counts now.
  virtual bool IsWanted(const std::string&) const { return true; }
  /// Takes a word whose letters are all shown as if it was spelled.
  void CompleteWord(const std::string& word);

  virtual void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word);
  /// Binds the new board to the saved level.
  virtual void OnEnterLevel();
  virtual void UpdateSavedLevelDataWithWord(const std::string& word);
  virtual void OnLastTileCompleteRevealAnim(const WordData&) {}
  /// A step of the level is complete, but not the level.
  virtual void OnNextQuestion() {}
  virtual void OnPowerupCompleteWords(const std::vector<std::string>&, Tile&) {}

 private:
  void CommonInit();
  void SetUpLevel();
  void StopLevelRoutines();
  void BeforeWordValidation() { LevelCompleteValidator.CheckLevelCompleted(); }
  void AcceptWord(const std::string& word);
  Engine::Routine OnWordFound(WordData word);
  void HighlightLastWord();
  Engine::Routine UpdateTimePlayed();
  void StartHelpers();
  void CountCombo(bool isCorrect);

  TileGroups HiddenTileGroups() const;
  /// At random from the first group that has any; null when all are empty.
  static Tile* DrawHintTile(const TileGroups& groups);
  bool HintTiles(int count, const Engine::Transform& origin, HintAction action);
  Engine::Routine DoHint(Engine::Ref<Tile> tile, Engine::Ref<const Engine::Transform> origin, float delay,
                         HintAction action, Engine::Ref<TravelingLetterHint> letterTemplate);

  void OnFinishLevel();
  void AddChapterReward();
  void BroadcastBoardResult(BoardResult result);
  static void SaveModel();

  GameDataProxy& _gameDataProxy;
  Zelkin::WordValidationManager& _wordValidationManager;
  Engine::Ref<Veltrane::ICoroutineRunner> _coroutineRunner;
  ClassicRevealHandler _classicRevealHandler;
  OrderedList<RevealTileHandler> _revealTileHandlers;
  std::vector<Engine::Routine> _levelRoutines;
  bool _isPlaying = false;
  int _wordsBeingRevealed = 0;
  std::shared_ptr<TimedHintManager> _timedHintManager;
  std::vector<Engine::Ref<Tile>> _selectableTiles;  // while the player picks one
  int _combo = 0;
  bool _comboFeatureEnabled = false;
};

/// The board of the modes without clues: every word counts, in any order.
class NormalBoardController : public BaseBoardController {
 public:
  explicit NormalBoardController(Zelkin::BoardSceneController& boardSceneController)
      : BaseBoardController(boardSceneController, GameType::MAIN) {}

  int GetAdsCurrentLevel() const override { return LevelModel->Level; }
};

}  // namespace Zelkin
