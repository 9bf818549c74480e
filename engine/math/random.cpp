/*
 * Draws numbers from a 64 bit state that Next advances. The other draws are built on Next, so an
 * added or dropped call shifts all later results of that generator.
 */
#include "engine/math/random.h"

#include <algorithm>

namespace Engine {

void Random::Seed(std::uint32_t seed) {
  _state = seed;
  Next();
}

std::uint32_t Random::Next() {  // splitmix64, its upper half
  std::uint64_t mixed = (_state += 0x9E3779B97F4A7C15ull);
  mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9ull;
  mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBull;
  return static_cast<std::uint32_t>((mixed ^ (mixed >> 31)) >> 32);
}

int Random::Range(int lowest, int highest) {
  // Widened first, because the distance between two ints can overflow an int.
  const std::int64_t size = static_cast<std::int64_t>(highest) - lowest;
  // An empty range takes no draw and leaves the state as it was.
  if (size <= 0) return lowest;
  // Scales the draw instead of taking a remainder: with a size of 10, a draw of 2147483648 gives
  // 5.
  return static_cast<int>(lowest + static_cast<std::int64_t>((Next() * static_cast<std::uint64_t>(size)) >> 32));
}

float Random::Range(float lowest, float highest) {
  const float share = static_cast<float>(Next()) / 4294967295.0f;
  // The clamp keeps rounding from leaving the range and also accepts swapped ends.
  return std::clamp(lowest + (highest - lowest) * share, std::min(lowest, highest), std::max(lowest, highest));
}

double Random::Share() {
  return Next() / 4294967296.0;
}

Random& Random::Shared() {
  static Random shared;
  return shared;
}

Random& Random::ForShow() {
  static Random shown;
  return shown;
}

}  // namespace Engine
