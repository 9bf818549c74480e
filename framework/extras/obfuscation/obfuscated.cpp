#include "framework/extras/obfuscation/obfuscated.h"

#include <random>

namespace Veltrane {

std::uint64_t Obfuscated<>::DoObfuscate(std::uint64_t word) {
  static const std::uint64_t mask = [] {
    std::random_device system;  // not the game's generator, whose sequence a seed fixes
    return std::uniform_int_distribution<std::uint64_t>()(system);
  }();
  return word ^ mask;
}

}  // namespace Veltrane
