/*
 * Finds the lines of letters that cross a cell and turns them into strings. GetTiledWords walks
 * back to the start of each line and then forward to its end, and GetWordsForTile filters those
 * runs by a condition. TileAt ends each walk, as it gives null for blank cells and beyond the
 * grid.
 */
#include "game/board/context/words_finder.h"

#include <algorithm>

#include "game/board/tiles/tile.h"

namespace Zelkin {

WordCondition WordConditionMissingLetters(int count) {
  return [count](const TileRun& tiles) { return std::ranges::count(tiles, false, &Tile::IsLetterRevealed) == count; };
}

WordCondition WordConditionCompletedOrCompleting() {
  return [](const TileRun& tiles) { return std::ranges::none_of(tiles, &Tile::IsHidden); };
}

Tile* WordsFinder::TileAt(BoardPosition position) const {
  const auto [row, column] = position;
  // The row is checked before it is used as an index, and the column against that row's own
  // length.
  if (row < 0 || row >= std::ssize(_tileBoard) || column < 0 || column >= std::ssize(_tileBoard[row])) return nullptr;
  Tile* tile = _tileBoard[row][column].Get();
  return tile && !tile->IsBlank() ? tile : nullptr;
}

BoardPosition WordsFinder::GetStartingPositionForWord(BoardPosition position, WordData::WordDirection direction) const {
  const WordData line{position.Row, position.Column, direction};
  // From the third letter of a line start goes 0, -1, -2 and stops, as the cell before is empty.
  // An empty position is returned unchanged.
  int start = 0;
  while (TileAt(line.CellOf(start)) && TileAt(line.CellOf(start - 1))) --start;
  return line.CellOf(start);
}

std::vector<TileRun> WordsFinder::GetTiledWords(BoardPosition position) const {
  std::vector<TileRun> runs;
  for (const auto direction : {WordData::WordDirection::HORIZONTAL, WordData::WordDirection::VERTICAL}) {
    const BoardPosition start = GetStartingPositionForWord(position, direction);
    const WordData line{start.Row, start.Column, direction};
    TileRun run;
    while (Tile* tile = TileAt(line.CellOf(static_cast<int>(run.size())))) run.push_back(tile);
    // A lone letter is no word, so a tile without neighbours in this direction adds nothing.
    if (run.size() > 1) runs.push_back(std::move(run));
  }
  return runs;
}

std::vector<std::string> WordsFinder::GetWordsForTile(const Tile& tile, const WordCondition& condition) const {
  return GetWordsForTile(tile.BoardPosition, condition);
}

std::vector<std::string> WordsFinder::GetWordsForTile(BoardPosition position, const WordCondition& condition) const {
  std::vector<std::string> words;
  for (const TileRun& run : GetTiledWords(position)) {
    // An empty condition lets each run through.
    if (condition && !condition(run)) continue;
    std::string& word = words.emplace_back();
    for (const Tile* letter : run) word += letter->Letter();
  }
  return words;
}

}  // namespace Zelkin
