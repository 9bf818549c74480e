/*
 * Converts directions to grid steps, and cell pairs or angles back to directions. The step table
 * is the one source for both ways, since DirectionBetween tries each direction through
 * Placement::Cell.
 */
#include "game/wordsearch/rules/word_direction.h"

#include <algorithm>
#include <cmath>

namespace Zelkin::WordSearch {

using Engine::Vec2Int;

Vec2Int GetCharPasFactorBaseOnWordDirection(WordDirection direction) {
  // In the order of WordDirection, which indexes it.
  static constexpr Vec2Int kSteps[] = {{0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}};
  const auto index = static_cast<std::size_t>(direction);
  // A negative number becomes a huge index, so one comparison catches both ends.
  return index < std::size(kSteps) ? kSteps[index] : Vec2Int();
}

std::optional<WordDirection> DirectionBetween(Vec2Int from, Vec2Int to) {
  // The longer side is the only step count that can fit: (2, 2) to (5, 5) is three steps
  // BOTTOM_RIGHT, while (2, 2) to (5, 4) matches no direction.
  const int steps = std::max(std::abs(to.X - from.X), std::abs(to.Y - from.Y));
  for (int index = 0; steps > 0 && index < kDirectionCount; ++index) {
    const Placement line{from, static_cast<WordDirection>(index)};
    if (line.Cell(steps) == to) return line.Direction;
  }
  return std::nullopt;
}

WordDirection GetDirectionByAngle(float angle) {
  // Pairs of half sectors share a direction: 50 degrees gives 2, then 3 / 2 = 1, TOP_RIGHT. 350
  // gives 15 and falls to TOP, as does 10 with 0.
  const int halfSector = static_cast<int>(std::floor(angle / 22.5f));
  return halfSector >= 1 && halfSector <= 14 ? static_cast<WordDirection>((halfSector + 1) / 2) : WordDirection::TOP;
}

bool Placement::Fits(int length, Vec2Int boardSize) const {
  return IsOnBoard(Start, boardSize) && IsOnBoard(Cell(length - 1), boardSize);
}

}  // namespace Zelkin::WordSearch
