#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

namespace Veltrane {

/// 32 random bits from a process-wide generator seeded by the system's random device.
extern "C" std::int32_t QVEnjinUtilsGetRandomInt();

/// Random values and identifiers.
///
/// Ranges and ids come from the engine's shared generator, seeded on first use. For repeatable values, a test calls
/// Init and then seeds `Engine::Random::Shared()` itself.
class RandomUtils {
 public:
  /// Seeds the engine's generator, once in the process. The other operations call it.
  static void Init();
  static std::int32_t GetRandomSeed() { return QVEnjinUtilsGetRandomInt(); }

  static int Range(int minInclusive, int maxExclusive);
  static float Range(float minInclusive, float maxInclusive);
  template <class Min, class Max>
  requires std::floating_point<std::common_type_t<Min, Max>>
  static float Range(Min minInclusive, Max maxInclusive) {  // such as 0 and 1.5
    return Range(static_cast<float>(minInclusive), static_cast<float>(maxInclusive));
  }
  static std::uint32_t GenerateUint();

  /// The game clock's timestamp in seconds, then 31 random bits, so ids sort by age.
  static std::uint64_t GenerateUserId();

  /// A random UUID: 8-4-4-4-12 lower-case digits. The format "N" leaves out the hyphens, "B" and "P" add braces or
  /// parentheses, "X" writes its parts as numbers.
  static std::string GetUuid(std::string_view format = "D");
  /// An unguessable UUID, for secrets.
  static std::string GenerateSecurityToken();
};

}  // namespace Veltrane
