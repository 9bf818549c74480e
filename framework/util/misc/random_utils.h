#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Veltrane {

/// The next draw of a process-wide generator that the system's random device has seeded; any 32 bits.
extern "C" std::int32_t QVEnjinUtilsGetRandomInt();

/// Random values and identifiers.
///
/// Ranges and ids come from the engine's shared generator, seeded at first use. A test that wants the same draws in
/// every run calls Init and then seeds `Engine::Random::Shared()` itself.
class RandomUtils {
 public:
  /// Seeds the engine's generator, once in the process. The other operations call it.
  static void Init();
  static std::int32_t GetRandomSeed() { return QVEnjinUtilsGetRandomInt(); }

  static int Range(int minInclusive, int maxExclusive);
  static float Range(float minInclusive, float maxInclusive);
  static std::uint32_t GenerateUint();

  /// The second of its creation on the game clock, then 31 random bits: ids sort by their age.
  static std::uint64_t GenerateUserId();

  /// A random UUID: 8-4-4-4-12 lower-case digits. The format "N" leaves out the hyphens, "B" and "P" add braces or
  /// parentheses, "X" writes its parts as numbers.
  static std::string GetUuid(std::string_view format = "D");
  /// A UUID that nobody can guess, for secrets.
  static std::string GenerateSecurityToken();
};

}  // namespace Veltrane
