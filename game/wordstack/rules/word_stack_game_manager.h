#pragma once

#include <memory>

#include "game/model/words/word_validation.h"
#include "game/wordstack/rules/ws_letter_board_manager.h"

namespace Veltrane {
class ICoroutineRunner;
}

namespace Zelkin {

class BonusWordManager;
class GameDataProxy;
class GameModeManager;
class TrackingManager;
class WordValidationManager;
class WSComboViewModel;

/// The rules of one attempt at a word stack, above its heap: validation, bonus words, score, combo, the win, and the
/// record that lets it go on later. It does not end the level; the views do, when they reach the WIN action.
class WordStackGameManager final : public Engine::Object, public GameplayWordQuestions {
 public:
  enum class GameState { IN_PROGRESS = 0, WIN = 1, LOSE = 2 };

  /// A record whose heap lacks letters is dropped, with an error in the log. One with all words solved starts in WIN.
  /// The record, the validation manager and the combo view may be null.
  WordStackGameManager(std::shared_ptr<const WSLevelModel> levelModel, WSLetterBoardManager::BoardChange onBoardChange,
                       const WSLevelProgressDataModel* oldProgress, BonusWordManager* bonusWordManager,
                       WordValidationManager* wordValidationManager, Veltrane::ICoroutineRunner* coroutineRunner,
                       const WSLevelBoostConfig& boostConfig, WSComboViewModel* comboViewModel);

  WSLetterBoardManager& LetterBoardManager() const { return *_letterBoardManager; }
  GameState State() const { return _state; }
  const WSLevelModel& LevelModel() const { return *_levelModel; }
  /// Both in the order found.
  const std::vector<std::string>& FoundWords() const { return _foundWords; }
  const std::vector<std::string>& BonusWords() const { return _bonusWords; }
  /// In the level's order.
  std::vector<std::string> GetRemainWords() const;
  int Score() const { return _score; }

  /// The player's word, with its cells in selection order.
  ConnectActionStatus ValidateWord(const std::string& word, const std::vector<Engine::Vec2Int>& selectedTilesPos);
  /// A found word has reached the list of words.
  void ComboCount();
  void CheatSolveOneWord();

  bool Shuffle();
  UseBoostErrorCode UseShuffleBoost() {
    return Shuffle() ? UseBoostErrorCode::SUCCESS : UseBoostErrorCode::CANT_SHUFFLE;
  }
  UseBoostErrorCode UseHintBoost() { return _letterBoardManager->UseHintBoost(); }
  UseBoostErrorCode UseBoltBoost() { return _letterBoardManager->UseBoltBoost(); }

  /// Also writes the score into the player's model.
  WSLevelProgressDataModel Save(std::int64_t timePlayed);
  /// For level authors: the words and the heap as JSON, with a tab between.
  std::string GenerateLevelDataJson() const;

  bool HasThisWord(const std::string& word) const override;
  const std::vector<std::string>& GetFoundWords() const override { return _foundWords; }
  const std::vector<std::string>& GetBonusWords() const override { return _bonusWords; }

 private:
  /// False, with nothing restored, for a damaged record.
  bool Restore(const WSLevelProgressDataModel& progress);
  void OnCorrectWord(const std::string& word, const std::vector<Engine::Vec2Int>& cells);
  void OnBonusWord(const std::string& word, const std::vector<Engine::Vec2Int>& cells);
  void OnBoardChange(WSPuzzleActions actions);
  int Global(const char* name) const;
  int CurrentLevel() const;

  std::shared_ptr<const WSLevelModel> _levelModel;
  std::unique_ptr<WSLetterBoardManager> _letterBoardManager;
  WSLetterBoardManager::BoardChange _onBoardChange;
  std::vector<std::string> _foundWords, _bonusWords;
  GameState _state = GameState::IN_PROGRESS;
  int _totalCombinations = 0;  // words submitted, valid or not
  int _combo = 0;
  int _score = 0;

  WordValidationManager* _wordValidationManager;
  BonusWordManager* _bonusWordManager;
  Engine::Ref<WSComboViewModel> _comboViewModel;
  TrackingManager* _trackingManager;
  GameModeManager* _gameModeManager;
  GameDataProxy* _gameDataProxy;
};

}  // namespace Zelkin
