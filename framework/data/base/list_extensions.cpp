/*
 * Computes the swap partners of a shuffle: for each position but the last, a random position at or
 * after it. ShufflePartners picks a seed if none is given, fills a SeededGenerator from it and
 * draws once per position in ascending order. Each draw changes the generator's state, so the
 * order of draws matters, and a given seed and count lead to the same partners.
 */
#include "framework/data/base/list_extensions.h"

#include <array>
#include <random>

#include "engine/object/console.h"
#include "framework/util/crypto/random_utils.h"

namespace Veltrane {

namespace {

/// Knuth's subtractive generator. Numbers wrap at 32 bits.
class SeededGenerator {
 public:
  explicit SeededGenerator(std::int32_t seed) {
    std::int32_t last = Subtract(161803398, seed < 0 ? -seed : seed);
    std::int32_t next = 1;
    _state[55] = last;
    for (std::size_t i = 1; i < 55; ++i) {
      // 21 and 55 have no common factor, so the 54 steps reach each place from 1 to 54 once.
      std::int32_t& place = _state[21 * i % 55];
      place = next;
      next = Lift(Subtract(last, next));
      last = place;
    }
    for (int round = 0; round < 4; ++round) {
      for (std::size_t i = 1; i < 56; ++i) _state[i] = Lift(Subtract(_state[i], _state[1 + (i + 30) % 55]));
    }
  }

  std::size_t Draw(std::size_t lowest, std::size_t end) {
    _one = _one % 55 + 1;
    _other = _other % 55 + 1;
    std::int32_t drawn = Subtract(_state[_one], _state[_other]);
    // Most itself would scale to 1.0 and give `end`, which is outside the range.
    if (drawn == Most) --drawn;
    drawn = _state[_one] = Lift(drawn);
    return lowest + static_cast<std::size_t>(drawn * (1.0 / Most) * static_cast<double>(end - lowest));
  }

 private:
  static constexpr std::int32_t Most = INT32_MAX;
  static std::int32_t Subtract(std::int32_t from, std::int32_t what) {
    return static_cast<std::int32_t>(static_cast<std::uint32_t>(from) - static_cast<std::uint32_t>(what));
  }
  static std::int32_t Lift(std::int32_t number) { return number < 0 ? number + Most : number; }

  std::array<std::int32_t, 56> _state{};  // the first is not used
  std::size_t _one = 0, _other = 21;
};

}  // namespace

std::vector<std::size_t> ListExtensions::ShufflePartners(std::size_t count, std::int32_t seed) {
  std::vector<std::size_t> partners;
  // Returning here also keeps `count - 1` from wrapping to a huge number when the count is 0.
  if (count < 2) return partners;
  partners.reserve(count - 1);
  if (seed == NoSeed) {  // the shared generator is the main thread's
    seed = Engine::Console::IsMainThread() ? RandomUtils::Range(0, INT32_MAX)
                                           : static_cast<std::int32_t>(std::random_device()() / 2);
  }
  SeededGenerator generator(seed);
  for (std::size_t at = 0; at + 1 < count; ++at) partners.push_back(generator.Draw(at, count));
  return partners;
}

}  // namespace Veltrane
