#pragma once

#include "engine/math/random.h"
#include "engine/math/vector.h"
#include "engine/motion/curve.h"

namespace Engine {

/// A random value between two bounds that may vary over time. In a file: 5, or [3, 8], or a curve [[0, 1], [2, 5]], or
/// { "low": [[0, 1], [2, 3]], "high": 5 }.
struct Spread {
  static void Describe(TypeBuilder<Spread>& type);
  Spread() = default;
  Spread(float value) : Spread(value, value) {}
  Spread(float low, float high) : Low({{0, low}}), High({{0, high}}) {}

  Curve Low, High;

  /// `share` interpolates from Low (0) to High (1).
  float Evaluate(float time, float share = 1) const { return Lerp(Low.Evaluate(time), High.Evaluate(time), share); }
  float Draw(float time, Random& random) const { return Evaluate(time, random.Range(0.0f, 1.0f)); }
};

}  // namespace Engine
