#pragma once

#include "engine/object/type.h"

namespace Engine {

/// A cell or a size on a grid.
struct Vec2Int {
  static void Describe(TypeBuilder<Vec2Int>& type) { type.Field("x", &Vec2Int::X).Field("y", &Vec2Int::Y); }

  int X = 0, Y = 0;

  Vec2Int operator+(Vec2Int other) const { return {X + other.X, Y + other.Y}; }
  Vec2Int operator-(Vec2Int other) const { return {X - other.X, Y - other.Y}; }
  Vec2Int operator*(int factor) const { return {X * factor, Y * factor}; }
  bool operator==(const Vec2Int&) const = default;
};

}  // namespace Engine
