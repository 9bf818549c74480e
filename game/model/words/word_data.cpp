/*
 * Works out where a word lies on a board and which tiles carry it. The start cell and the
 * direction give the cell of each letter, and the tiles are collected by walking those cells.
 */
#include "game/model/words/word_data.h"

#include "engine/object/text.h"

namespace Zelkin {

int WordData::Length() const {
  return static_cast<int>(Engine::Length16(Word));
}

bool WordData::HasPicture() const {
  return !Engine::Trim(Picture).empty();
}

BoardPosition WordData::CellOf(int letter) const {
  // A vertical word from row 2, column 3 has its letter 2 at row 4, column 3.
  return Direction == WordDirection::HORIZONTAL ? BoardPosition{Row, Column + letter}
                                                : BoardPosition{Row + letter, Column};
}

std::vector<Tile*> WordData::GetWordTiles(const TileGrid& board) const {
  std::vector<Tile*> tiles;
  for (int letter = 0, length = Length(); letter < length; ++letter) {
    const auto [row, column] = CellOf(letter);
    // The row is checked before it is used as an index, and the column against that very row, so
    // rows may differ in length.
    if (row < 0 || row >= std::ssize(board) || column < 0 || column >= std::ssize(board[row])) break;
    if (!board[row][column]) break;
    tiles.push_back(board[row][column].Get());
  }
  return tiles;
}

int WordData::GetNumberOfTileCanShow(const TileGrid& board) {
  int cells = 0;
  // Null entries count too.
  for (const auto& row : board) cells += static_cast<int>(row.size());
  return cells;
}

}  // namespace Zelkin
