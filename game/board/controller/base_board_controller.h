#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/board/context/board_context.h"
#include "game/board/context/board_result.h"
#include "game/board/layout/board_collectibles.h"
#include "game/board/layout/board_generator.h"
#include "game/board/rules/level_complete_validator.h"
#include "game/board/rules/reveal_tile_handler.h"
#include "game/model/progress/word_validator_tracker.h"

namespace Zelkin {

class BoardSceneController;
class TimedHintManager;
enum class AdsSource;

/// Plays the levels of one board screen, one after another: it lays a level out, hears which words were spelled,
/// reveals them, keeps the level in progress saved, and ends the level.
class BaseBoardController : public BoardContext {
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

  Zelkin::BoardSceneController& BoardSceneController;
  BoardCollectibles Collectibles{*this};
  Zelkin::BoardGenerator BoardGenerator{*this, Collectibles};
  Zelkin::LevelCompleteValidator LevelCompleteValidator{*this};
  std::shared_ptr<Zelkin::WordValidatorTracker> WordValidatorTracker;
  std::int64_t TimePlayed = 0;       // seconds
  bool WinAnimationPlaying = false;  // from the win until the next level starts

  // Words
  bool WordFoundAnimPlaying() const { return _wordsBeingRevealed > 0; }
  /// A word was found, or given away: whatever else shows the answer does so now.
  virtual void RevealCorrectAnswer() {}
  void CompleteWord(const std::string& word) override;
  void ValidateWord(const std::string& word) override;
  void ValidateWords(const std::vector<std::string>& words);
  /// Only the first of them that is not found.
  void ValidateNextWords(const std::vector<std::string>& words);
  /// The first word through a tile that is not complete; empty, with an error in the log, when there is none.
  std::string GetWordFromTile(const Tile& tile) const;

  // Hints (base_board_controller_hints.cpp)
  void RegisterRevealHandler(RevealTileHandler& handler) { _revealTileHandlers.Add(handler); }
  void UnregisterRevealHandler(RevealTileHandler& handler) { _revealTileHandlers.Remove(handler); }
  TileGroups BuildTilesSelectableByPowerUps() const { return HiddenTileGroups(GetRemainingWordsToFind()); }
  /// Reveals one of the first hidden letters of the words that are left. False when there is none.
  virtual bool GiveHintTile();
  void RevealTileAndCheckWords(Tile& tile, HintAction action);
  bool TryRevealTile(Tile& tile);

  // Hints whose letters fly in from an origin (base_board_controller_power_ups.cpp); false when no tile is left
  virtual bool HintPowerUp(const Engine::Transform& origin);
  virtual bool SuperHintPowerUp(const Engine::Transform& origin);
  /// Shows an answer without completing it, also after the level has ended.
  bool HintAllLetters(const Engine::Transform& origin);
  /// Hints a hidden tile of the first group that has one; false when none has.
  bool HintTileFromTileList(TileGroups groups, const Engine::Transform& origin, float delay, HintAction action,
                            TravelingLetterHint* letterTemplate = nullptr);
  /// Without a template the usual letter flies.
  void HintTile(Tile& tile, const Engine::Transform& origin, float delay, HintAction action,
                TravelingLetterHint* letterTemplate = nullptr);
  void HintTileFromLetterSelection(Tile& tile, const Engine::Transform& origin, float delay);
  /// Lifts these tiles above the blocking overlay and sends their taps to the handler.
  virtual void StartLetterSelection(Tile::TapHandler onSelected, const TileGroups& groups);
  void StopLetterSelection();

  // Saving
  void UpdateSavedLevelData();
  void SaveProgress() override;
  /// Restores tiles, words and collectibles from the saved level once more.
  void Load();

  // The end (base_board_controller_level_end.cpp)
  bool TakesInput() const override;
  /// While the player picks a tile, or an animation has the board.
  void HoldInput(bool isHeld) { _isInputHeld = isHeld; }
  virtual void LevelWin();
  void FailLevel();
  void QuitLevel(bool playerDriven, Engine::Action onQuitLevel);
  virtual void ShowEndLevelPopup(BoardResult result);
  /// Its screen goes.
  void Close();
  /// All letters are shown or on their way, so nothing is left to do for the player.
  bool WinsByItself() const;

  // Offers for gold or a video: more time, more tries, or what the keys say (base_board_controller_offers.cpp)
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

 protected:
  BaseBoardController(Zelkin::BoardSceneController& boardSceneController, GameType gameType);

  /// Replaces the one that brings the levels in and out.
  void SetAnimationManager(std::shared_ptr<Zelkin::BaseBoardAnimationManager> animations);

  /// Brings `LevelModel` on the board, with none of its words found.
  void LayOutLevel();
  /// Whether spelling this word of the board counts now.
  virtual bool IsWanted(const std::string&) const { return true; }
  /// Takes the words that are left but have all their letters shown.
  void CompleteShownWords();
  /// Reveals one of the first hidden letters of these words. False when there is none.
  bool HintOneOf(const std::vector<const WordData*>& words);

  virtual void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word);
  /// Binds the new board to the saved level.
  virtual void OnEnterLevel();
  virtual void UpdateSavedLevelDataWithWord(const std::string& word);
  virtual void OnLastTileCompleteRevealAnim(const WordData&) {}
  /// A found word was revealed, and others are left.
  virtual void OnWordsLeft() { HighlightLastWord(); }
  /// A step of the level is complete, but not the level.
  virtual void OnNextQuestion() {}
  virtual void OnPowerupCompleteWords(const std::vector<std::string>&, Tile&) {}

 private:
  void CommonInit();
  void SetUpLevel();
  void BeforeWordValidation() { LevelCompleteValidator.CheckLevelCompleted(); }
  void AcceptWord(const std::string& word);
  Engine::Routine OnWordFound(WordData word);
  void HighlightLastWord();
  Engine::Routine UpdateTimePlayed();
  void StartHelpers();
  void CountCombo(bool isCorrect);

  /// All of its letters are, and none is still on its way.
  bool IsShown(const WordData& word) const;
  TileGroups HiddenTileGroups(const std::vector<const WordData*>& words) const;
  /// At random from the first group that has any; null when none has.
  static Tile* DrawHintTile(const TileGroups& groups);
  bool HintTiles(int count, const Engine::Transform& origin, HintAction action);
  Engine::Routine DoHint(Engine::Ref<Tile> tile, Engine::Ref<const Engine::Transform> origin, float delay,
                         HintAction action, Engine::Ref<TravelingLetterHint> letterTemplate);

  void OnFinishLevel();
  void OnLevelFinished(BoardResult result);
  void BroadcastBoardResult(BoardResult result);

  ClassicRevealHandler _classicRevealHandler;
  OrderedList<RevealTileHandler> _revealTileHandlers;
  bool _isInputHeld = false;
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
