#pragma once

#include <cstdint>

namespace Engine {

/// A seedable generator whose whole state is one plain value: copy it to keep it, assign it to restore it.
/// The same seed gives the same draws on every machine.
class Random {
 public:
  explicit Random(std::uint32_t seed = 0) { Seed(seed); }
  void Seed(std::uint32_t seed);

  std::uint32_t Next();
  /// From the lowest up to, but not including, the highest; the lowest when the range is empty.
  int Range(int lowest, int highest);
  /// Both ends included.
  float Range(float lowest, float highest);
  /// From 0 up to, but not including, 1.
  double Share();

  bool operator==(const Random&) const = default;

  /// The one that the whole game shares.
  static Random& Shared();
  /// For what is only seen, such as sparks: drawing from it changes no board.
  static Random& ForShow();

 private:
  std::uint64_t _state = 0;
};

}  // namespace Engine
