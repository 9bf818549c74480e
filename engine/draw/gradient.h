#pragma once

#include "engine/math/vector.h"

namespace Engine {

template <class T>
class EnumBuilder;

/// A colour for each corner.
struct Gradient {
  Color TopLeft, TopRight, BottomLeft, BottomRight;

  Gradient() = default;
  Gradient(Color one) : Gradient(one, one) {}
  Gradient(Color top, Color bottom) : Gradient(top, top, bottom, bottom) {}
  Gradient(Color topLeft, Color topRight, Color bottomLeft, Color bottomRight)
      : TopLeft(topLeft), TopRight(topRight), BottomLeft(bottomLeft), BottomRight(bottomRight) {}

  Gradient operator*(Color tint) const {
    return {TopLeft * tint, TopRight * tint, BottomLeft * tint, BottomRight * tint};
  }
  bool operator==(const Gradient&) const = default;
};
void Describe(TypeBuilder<Gradient>& type);  // designers also write one colour, or [top, bottom]

}  // namespace Engine
