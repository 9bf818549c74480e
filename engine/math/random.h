#pragma once

#include <concepts>
#include <cstdint>
#include <type_traits>

namespace Engine {

/// A seedable generator whose whole state is one plain value: copy it to keep it, assign it to restore it.
/// The same seed gives the same draws on every machine.
class Random {
 public:
  explicit Random(std::uint32_t seed = 0) { Seed(seed); }
  void Seed(std::uint32_t seed);

  std::uint32_t Next();
  /// In [lowest, highest); `lowest` if the range is empty.
  int Range(int lowest, int highest);
  /// Both ends included.
  float Range(float lowest, float highest);
  template <class Lowest, class Highest>
  requires std::floating_point<std::common_type_t<Lowest, Highest>>
  float Range(Lowest lowest, Highest highest) {  // such as 0 and 1.5
    return Range(static_cast<float>(lowest), static_cast<float>(highest));
  }
  /// In [0, 1).
  double Share();

  bool operator==(const Random&) const = default;

  /// The game's global generator. Until the program seeds it, it gives the same draws in every run.
  static Random& Shared();
  /// For visual effects such as sparks, so that they do not affect the boards.
  static Random& ForShow();

 private:
  std::uint64_t _state = 0;
};

}  // namespace Engine
