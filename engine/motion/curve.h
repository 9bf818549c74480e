#pragma once

#include <optional>
#include <vector>

#include "engine/object/type.h"

namespace Engine {

/// A keyframe. Without tangents (incoming and outgoing slope) the curve is smooth there and does not overshoot. An
/// infinite tangent holds the value until the next key.
struct CurveKey {
  float Time = 0, Value = 0;
  std::optional<float> In = std::nullopt, Out = std::nullopt;
};

enum class CurveWrap {
  Clamp,    // holds its first and last value
  Loop,     // repeats
  PingPong  // runs back and forth
};

/// A value over time. In a file: [[0, 0], [0.4, 1.2], [0.5, 1]], or one number for a constant. Without keys it is 0
/// everywhere.
class Curve {
 public:
  static void Describe(TypeBuilder<Curve>& type);
  Curve() = default;
  Curve(std::vector<CurveKey> keys);

  /// A straight line.
  static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);

  float Evaluate(float time) const;
  const std::vector<CurveKey>& Keys() const { return _keys; }
  /// The time of the last key; 0 without keys.
  float Duration() const { return _keys.empty() ? 0 : _keys.back().Time; }

  CurveWrap Wrap = CurveWrap::Clamp;  // outside its keys

 private:
  void SortKeys();
  float SlopeAt(std::size_t key) const;  // needs a second key

  std::vector<CurveKey> _keys;  // by time
};

void Describe(TypeBuilder<CurveKey>& type);
void Describe(EnumBuilder<CurveWrap>& values);

}  // namespace Engine
