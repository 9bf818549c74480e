/*
 * Moves a word between its stored record and play, and applies the changes that play makes to it.
 */
#include "game/wordsearch/rules/word_model.h"

#include "engine/object/text.h"

namespace Zelkin::WordSearch {

// The numbers are cast unchecked. A direction outside the enum gives a step of (0, 0), for which
// PuzzleBoard::Reads returns false.
WordModel::WordModel(const WordDataModel& data)
    : _word(data.word),
      _position{{data.startPosX, data.startPosY}, static_cast<WordDirection>(data.direction)},
      _solvedPosition{{data.solvedstartPosX, data.solvedstartPosY}, static_cast<WordDirection>(data.solvedDirection)},
      _wordType(static_cast<WordSearch::WordType>(data.wordType)),
      _hinted(data.hinted),
      _isSolved(data.isSolved) {}

int WordModel::Length() const {
  // Counted in UTF-16 units, one per grid cell, and not in the bytes of the stored text.
  return static_cast<int>(Engine::Length16(_word));
}

// The type is set first, so listeners read the new one.
void WordModel::ChangeWordType(WordSearch::WordType type) {
  SetWordType(type);
  OnWordTypeChangeEvent.Raise();
}

// The generator's position stays as it was, and no event is raised.
void WordModel::OnFoundThisWord(Placement traced) {
  _isSolved = true;
  _solvedPosition = traced;
}

WordDataModel WordModel::ToRawData() const {
  return {.wordType = static_cast<int>(_wordType),
          .word = _word,
          .hinted = _hinted,
          .startPosX = _position.Start.X,
          .startPosY = _position.Start.Y,
          .direction = static_cast<int>(_position.Direction),
          .isSolved = _isSolved,
          .solvedDirection = static_cast<int>(_solvedPosition.Direction),
          .solvedstartPosX = _solvedPosition.Start.X,
          .solvedstartPosY = _solvedPosition.Start.Y};
}

}  // namespace Zelkin::WordSearch
