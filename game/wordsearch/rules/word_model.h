#pragma once

#include <string>

#include "engine/object/event.h"
#include "game/model/wordsearch/wsr_level_progress_data_model.h"
#include "game/wordsearch/rules/word_direction.h"

namespace Zelkin::WordSearch {

/// The generator makes only NORMAL words; the others come with a stored record.
enum class WordType { NORMAL = 0, BUTTERFLY = 1, HIDDEN_FIRST_LETTER = 2 };

/// A word that is hidden in the grid.
class WordModel {
 public:
  WordModel(std::string word, Placement position) : _word(std::move(word)), _position(position) {}
  explicit WordModel(const WordDataModel& data);

  Engine::Event<> OnWordTypeChangeEvent;

  const std::string& Word() const { return _word; }
  int Length() const;
  /// Where the generator put it.
  Placement Position() const { return _position; }
  /// Where the player traced it: the same letters count anywhere on the grid.
  Placement SolvedPosition() const { return _solvedPosition; }

  WordSearch::WordType WordType() const { return _wordType; }
  bool IsButterflyWord() const { return _wordType == WordType::BUTTERFLY; }
  bool IsHiddenWord() const { return _wordType == WordType::HIDDEN_FIRST_LETTER; }
  void SetWordType(WordSearch::WordType type) { _wordType = type; }
  /// The same, and notifies.
  void ChangeWordType(WordSearch::WordType type);

  bool Hinted() const { return _hinted; }
  void OnHinted() { _hinted = true; }
  void OnFoundThisWord(Placement traced);

  WordDataModel ToRawData() const;

 private:
  std::string _word;
  Placement _position, _solvedPosition;
  WordSearch::WordType _wordType = WordType::NORMAL;
  bool _hinted = false, _isSolved = false;
};

}  // namespace Zelkin::WordSearch
