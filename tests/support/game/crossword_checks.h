/*
 * Checks a level's letter grid: whether its filled cells hang together, and how many words can be
 * read from it.
 */
#pragma once

#include <algorithm>
#include <utility>

#include "game/model/levels/level_model.h"

namespace Testing {

// Floods the grid from the first letter of one word, clearing each cell it reaches. The level
// needs at least one word.
inline bool IsInOnePiece(const Zelkin::LevelModel& level) {
  std::vector<std::u16string> rest = level.Board;
  std::vector<Zelkin::BoardPosition> open{level.Words.begin()->second.CellOf(0)};
  while (!open.empty()) {
    const auto [row, column] = open.back();
    open.pop_back();
    // The emptiness test comes first because neighbours may lie outside the grid, where `rest`
    // must not be indexed.
    if (level.IsBoardTileEmpty(row, column) || !std::exchange(rest[row][column], 0)) continue;
    open.insert(open.end(), {{row - 1, column}, {row + 1, column}, {row, column - 1}, {row, column + 1}});
  }
  // A letter that is left was never reached.
  return std::ranges::all_of(rest, [](auto& row) { return row.find_first_not_of(u'\0') == row.npos; });
}

/// The runs of two or more letters; a word that is there twice counts twice.
inline std::size_t CountRuns(const Zelkin::LevelModel& level) {
  std::size_t runs = 0;
  for (int row = 0; row < level.Rows; ++row) {
    for (int column = 0; column < level.Columns; ++column) {
      const auto has = [&](int down, int right) { return !level.IsBoardTileEmpty(row + down, column + right); };
      // Only the start of a run counts: in "CAT" the C does, while A and T have a letter before
      // them.
      runs += has(0, 0) && !has(0, -1) && has(0, 1);
      runs += !level.IsUncross && has(0, 0) && !has(-1, 0) && has(1, 0);
    }
  }
  return runs;
}

}  // namespace Testing
