#pragma once

#include <optional>

#include "engine/math/vec2_int.h"

namespace Zelkin::WordSearch {

/// Clockwise from the top. Cells are (column, row), and row 0 is the top one. The numbers are stored.
enum class WordDirection { TOP, TOP_RIGHT, RIGHT, BOTTOM_RIGHT, BOTTOM, BOTTOM_LEFT, LEFT, TOP_LEFT };
inline constexpr int kDirectionCount = 8;

/// The step from a letter to the next; (0, 0) for a value that is no direction.
Engine::Vec2Int GetCharPasFactorBaseOnWordDirection(WordDirection direction);
/// Null unless the two cells differ and share a row, a column or a diagonal.
std::optional<WordDirection> DirectionBetween(Engine::Vec2Int from, Engine::Vec2Int to);
/// The direction that owns a clockwise bearing in degrees, 0 being up. A boundary belongs to the clockwise neighbour.
WordDirection GetDirectionByAngle(float angle);
/// Degrees counterclockwise from up.
inline float GetRotationByDirection(WordDirection direction) {
  return -45.0f * static_cast<float>(direction);
}

/// Where a word begins and how it runs.
struct Placement {
  Engine::Vec2Int Start;
  WordDirection Direction = WordDirection::TOP;

  Engine::Vec2Int Cell(int letter) const { return Start + GetCharPasFactorBaseOnWordDirection(Direction) * letter; }
  /// Whether so many letters stay on a board.
  bool Fits(int length, Engine::Vec2Int boardSize) const;
};

inline bool IsOnBoard(Engine::Vec2Int cell, Engine::Vec2Int boardSize) {
  return cell.X >= 0 && cell.Y >= 0 && cell.X < boardSize.X && cell.Y < boardSize.Y;
}
/// Boards are kept column by column.
inline int GetArrIndexBaseOnPos(Engine::Vec2Int cell, Engine::Vec2Int boardSize) {
  return cell.X * boardSize.Y + cell.Y;
}
inline Engine::Vec2Int GetPosFromArrayIndex(int index, Engine::Vec2Int boardSize) {
  return {index / boardSize.Y, index % boardSize.Y};
}

}  // namespace Zelkin::WordSearch
