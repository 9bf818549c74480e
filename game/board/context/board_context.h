#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/frame/routine.h"
#include "game/board/context/base_board_initialization_manager.h"
#include "game/board/context/board_config_data.h"
#include "game/board/context/word_tutorial.h"
#include "game/board/context/words_finder.h"
#include "game/board/tiles/tile.h"
#include "game/model/levels/level_model.h"
#include "game/model/modes/game_type.h"
#include "game/model/words/word_validation.h"

namespace Veltrane {
class ICoroutineRunner;
}

namespace Zelkin {

class BaseBoardAnimationManager;
class EventModeHandlers;
class GameConfig;
class GameDataProxy;
class HintManager;
class SavedLevelModel;
class WheelModeManager;
class WordValidationManager;

/// A board in play as its parts know it: the level, its tiles and words, and what happens to them. The controller derives
/// from it, and alone knows all the parts.
class BoardContext : public Engine::Object, public GameplayWordQuestions, public ICrossedBoard {
 public:
  ~BoardContext() override;

  // Its surroundings
  Zelkin::WordValidationManager& WordValidationManager() const { return _wordValidationManager; }
  Zelkin::GameConfig& GameConfig() const;
  /// A routine that ends with the level.
  Engine::Routine StartLevelRoutine(Engine::Routine routine);
  void StopLevelRoutine(const Engine::Routine& routine);

  // The level
  GameType CurrentGameType;
  BoardConfigData Config;
  std::shared_ptr<Zelkin::LevelModel> LevelModel;
  std::shared_ptr<Zelkin::EventModeHandlers> EventModeHandlers;
  std::shared_ptr<Zelkin::WheelModeManager> WheelModeManager;
  Zelkin::BaseBoardInitializationManager BaseBoardInitializationManager;
  std::shared_ptr<Zelkin::BaseBoardAnimationManager> BaseBoardAnimationManager;
  std::shared_ptr<Zelkin::HintManager> HintManager;  // made by the screen when it starts
  Zelkin::WordTutorial WordTutorial;
  /// Null where the mode keeps no level in progress.
  std::shared_ptr<SavedLevelModel> SavedLevelData() const;
  /// On the banner; the parameters are text keys too.
  void ShowMessage(const std::string& key, const std::vector<std::string>& parameters, Engine::Color color,
                   float appearTime) const;
  void ShowMessage(const std::string& key, Engine::Color color, float appearTime) const {
    ShowMessage(key, {}, color, appearTime);
  }

  /// False once the level is won, failed or being left: words and hints are ignored.
  bool IsPlaying() const { return _isPlaying; }
  /// Whether the player may act now: the tiles have entered, the level is not over, and nothing holds the board.
  virtual bool TakesInput() const = 0;

  // Tiles; the two lists include the blank ones of empty cells
  TileGrid TileBoard;
  std::vector<Engine::Ref<Tile>> TileList;
  Zelkin::WordsFinder WordsFinder{TileBoard};
  std::vector<Tile*> LetterTiles() const;
  /// Free letters are on their way.
  bool AwaitsLetters() const { return std::ranges::any_of(LetterTiles(), &Tile::AwaitsLetter); }
  /// In TileList; -1 for a tile that is not there.
  int GetTileIndex(const Tile& tile) const;
  Tile* GetTileFromPosition(BoardPosition position) const { return WordsFinder.TileAt(position); }
  std::vector<Tile*> GetWordTiles(const WordData& wordData) const { return wordData.GetWordTiles(TileBoard); }
  bool IsBoardTileEmpty(int row, int column) const override { return LevelModel->IsBoardTileEmpty(row, column); }
  char16_t GetLetterOnTile(int row, int column) const override { return LevelModel->LetterAt(row, column); }
  virtual void OnTileSelected(Tile&) {}
  /// Destroys the tiles.
  void Reset();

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

  // What the letter input reports
  virtual void ValidateWord(const std::string& word) = 0;
  /// Takes a word that a hint has completed as if it was spelled, even one that the validation would refuse.
  virtual void CompleteWord(const std::string& word) = 0;
  /// Updates the saved level and brings the player model to the disk.
  virtual void SaveProgress() = 0;

  Engine::Event<> OnSceneUpdate;  // every frame
  Engine::Event<> OnStartLevel, EnterAnimationFinished, OnIntroAnimationsEnded;
  Engine::Event<const WordData&> OnWordFoundSignal, OnWordRevealAnimationFinished;
  Engine::Event<> OnTileRevealed;  // by a hint
  Engine::Event<> OnLetterSelectionStarted, OnLetterSelectionStopped;
  Engine::Event<> OnEndLevel, OnLevelSuccessBeforeAnimations, OnLevelFailedBeforeAnimations, OnClose;

 protected:
  explicit BoardContext(GameType gameType);
  void StopLevelRoutines();

  bool _isPlaying = false;

 private:
  GameDataProxy& _gameDataProxy;
  Zelkin::WordValidationManager& _wordValidationManager;
  Engine::Ref<Veltrane::ICoroutineRunner> _coroutineRunner;
  std::vector<Engine::Routine> _levelRoutines;
};

}  // namespace Zelkin
