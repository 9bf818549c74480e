#pragma once

#include <string>
#include <vector>

#include "engine/object/object.h"

namespace Zelkin {

class Tile;
/// The tiles of a board, row by row from the top. An entry may be null.
using TileGrid = std::vector<std::vector<Engine::Ref<Tile>>>;

/// A cell of a board, counted from 0 at the top left.
struct BoardPosition {
  int Row = 0, Column = 0;
  bool operator==(const BoardPosition&) const = default;
};

/// A word as it lies on a board.
struct WordData {
  enum class WordDirection { VERTICAL = 0, HORIZONTAL = 1 };

  int Row = 0, Column = 0;
  WordDirection Direction = WordDirection::HORIZONTAL;
  std::string Word;
  std::string Question;  // the text key of its clue; empty without one
  std::string Picture;   // the name of its clue's picture; empty without one

  int Length() const;
  bool HasPicture() const;
  /// The cell of one of its letters.
  BoardPosition CellOf(int letter) const;
  /// Its tiles in reading order, up to the grid's edge or the first missing tile.
  std::vector<Tile*> GetWordTiles(const TileGrid& board) const;
  /// The number of cells of the whole grid; automatic reveals are scaled by it.
  static int GetNumberOfTileCanShow(const TileGrid& board);
};

/// A word with its definition.
struct DictionaryWordData {
  std::string Word, Definition;
};

}  // namespace Zelkin
