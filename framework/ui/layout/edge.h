#pragma once

#include "engine/object/type.h"

namespace Veltrane {

/// A side of a rectangle.
enum class Edge { Left, Right, Top, Bottom };

inline void Describe(Engine::EnumBuilder<Edge>& values) {
  using enum Edge;
  values.Values<Left, Right, Top, Bottom>();
}

}  // namespace Veltrane
