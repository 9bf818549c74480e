#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/text.h"
#include "game/wordsearch/rules/board_tile_model.h"
#include "game/wordsearch/rules/word_model.h"

namespace Zelkin::WordSearch {

/// A full grid and the words in it. Views share its tiles and words, since they outlast the level while they leave.
struct PuzzleBoard {
  Engine::Vec2Int Size;
  std::vector<std::shared_ptr<BoardTileModel>> Tiles;  // column by column
  std::vector<std::shared_ptr<WordModel>> Words;

  BoardTileModel& At(Engine::Vec2Int cell) const { return *Tiles.at(GetArrIndexBaseOnPos(cell, Size)); }

  /// Whether the word stands there, hidden letters included.
  bool Reads(const std::string& word, Placement placement) const {
    const std::u16string letters = Engine::ToUtf16(word);
    const int length = static_cast<int>(letters.size());
    if (length == 0 || !placement.Fits(length, Size)) return false;
    if (GetCharPasFactorBaseOnWordDirection(placement.Direction) == Engine::Vec2Int()) return false;
    for (int letter = 0; letter < length; ++letter) {
      if (At(placement.Cell(letter)).GetCharacter(true) != letters[letter]) return false;
    }
    return true;
  }
};

}  // namespace Zelkin::WordSearch
