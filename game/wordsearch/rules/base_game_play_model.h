#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/features/boosts/game_view_model.h"
#include "game/model/words/word_validation.h"
#include "game/wordsearch/rules/game_status.h"
#include "game/wordsearch/rules/puzzle_board.h"

namespace Zelkin {
class WSRLevelModel;
}

namespace Zelkin::WordSearch {

/// The rules and the state of one level. It cannot be lost.
class BaseGamePlayModel {
 public:
  BaseGamePlayModel(PuzzleBoard board, std::shared_ptr<const WSRLevelModel> levelDataModel)
      : _board(std::move(board)), _levelDataModel(std::move(levelDataModel)) {}
  /// The level as Save left it, but for the clear boost, which can be used again. Null, with an error in the log, for a
  /// record that could not be played to its end.
  static std::shared_ptr<BaseGamePlayModel> Restore(const WSRLevelProgressDataModel& record,
                                                    std::shared_ptr<const WSRLevelModel> levelDataModel);
  WSRLevelProgressDataModel Save() const;

  /// Raised when the level is won.
  Engine::Event<GameStatus> OnGameStatusChangeEvent;

  const PuzzleBoard& Board() const { return _board; }
  const WSRLevelModel& LevelDataModel() const { return *_levelDataModel; }
  WordSearch::GameMode GameMode() const { return GameMode::NORMAL; }
  GameStatus Status() const { return _gameStatus; }
  /// It was restored from a record.
  bool IsOldLevel() const { return _isOldLevel; }

  // Words. Texts are compared exactly.
  WordModel* HasThisWord(const std::string& word) const;
  bool IsFoundThisWord(const std::string& word) const;
  /// In the order in which they were found.
  const std::vector<std::string>& FoundWords() const { return _foundWords; }
  int GetMaxWordCount() const { return static_cast<int>(_board.Words.size()); }
  int GetUnsolvedWordCount() const { return GetMaxWordCount() - static_cast<int>(_foundWords.size()); }
  float GetTargetWordCountForButterfly() const { return static_cast<float>(GetMaxWordCount()) * 70 / 100; }
  /// Always the first one that is left; null when all are found.
  WordModel* GetRandomUnsolvedWord() const;

  /// Counts a traced selection, and marks it found if it spells a word that is left.
  ConnectActionStatus CheckThisWord(const std::string& word, Placement selection);
  GameStatus CheckLevelStatus();

  /// Marks the first letter of the next word that is neither found nor hinted, unless it is marked already.
  UseBoostErrorCode UseHintBoost();
  /// Clears half of the filler letters, once.
  UseBoostErrorCode UseClearBoost();

  void UpdateTimePlayed(double addSeconds) { _timePlayed += addSeconds; }
  double TimePlayed() const { return _timePlayed; }
  int TotalCombination() const { return _totalCombination; }
  int TotalInvalidCombinations() const { return _totalInvalidCombinations; }

 private:
  void AddToFoundWord(WordModel& word, Placement traced);
  /// Why the words do not fit the level or the grid; empty when they do.
  std::string FindFlaw() const;

  PuzzleBoard _board;
  std::shared_ptr<const WSRLevelModel> _levelDataModel;
  std::vector<std::string> _foundWords;
  GameStatus _gameStatus = GameStatus::PAUSE;
  int _totalCombination = 0, _totalInvalidCombinations = 0;
  double _timePlayed = 0;
  bool _clearBoostUsed = false, _isOldLevel = false;
};

}  // namespace Zelkin::WordSearch
