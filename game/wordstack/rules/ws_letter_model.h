#pragma once

#include <string>
#include <vector>

#include "game/wordstack/rules/ws_grid.h"

namespace Zelkin {

/// A letter of a heap, or an empty cell. Its position is its place in the grid.
struct WSLetterModel {
  char16_t Letter = 0;
  bool Hinted = false;

  explicit operator bool() const { return Letter != 0; }
};

using WSLetterGrid = WSGrid<WSLetterModel>;

enum class WSWordDirection { HORIZONTAL = 0, VERTICAL = 1 };

/// Where a word can be read.
struct WSSearchWordInfoModel {
  std::vector<Engine::Vec2Int> Positions;  // in the order of the word's letters
  WSWordDirection Direction = WSWordDirection::HORIZONTAL;
  std::string Word;
};

/// Top row first: "[ A ][ - ]\n[ B ][ C ]\n".
std::string DescribeBoard(const WSLetterGrid& grid);

}  // namespace Zelkin
