/*
 * Draws random numbers and builds identifiers from two separate sources. Ranges, unsigned integers
 * and user ids go through the engine's shared generator, which Init seeds once per process. UUID
 * digits come from the system's cryptographic generator instead, so reseeding the shared generator
 * doesn't make them repeatable.
 */
#include "framework/util/crypto/random_utils.h"

#include <unistd.h>

#include <array>
#include <limits>
#include <random>
#include <stdexcept>
#include <system_error>

#include "engine/math/random.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

namespace {

/// Bytes from the system's cryptographic generator.
template <std::size_t Size>
std::array<std::uint8_t, Size> SecureBytes() {
  std::array<std::uint8_t, Size> bytes;
  // getentropy either fills the whole buffer or fails, and it refuses more than 256 bytes per
  // call.
  if (getentropy(bytes.data(), Size) != 0) {
    throw std::system_error(errno, std::generic_category(), "The system gives no random bytes");
  }
  return bytes;
}

/// Every "d" stands for a digit.
std::string_view PatternOf(std::string_view format) {
  if (format.empty() || format == "D" || format == "d") return "dddddddd-dddd-dddd-dddd-dddddddddddd";
  if (format == "N" || format == "n") return "dddddddddddddddddddddddddddddddd";
  if (format == "B" || format == "b") return "{dddddddd-dddd-dddd-dddd-dddddddddddd}";
  if (format == "P" || format == "p") return "(dddddddd-dddd-dddd-dddd-dddddddddddd)";
  if (format == "X" || format == "x") return "{0xdddddddd,0xdddd,0xdddd,{0xdd,0xdd,0xdd,0xdd,0xdd,0xdd,0xdd,0xdd}}";
  throw std::invalid_argument("A UUID has the formats D, N, B, P and X");
}

int AnyInt() {
  return RandomUtils::Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
}

}  // namespace

std::int32_t QVEnjinUtilsGetRandomInt() {
  static std::mt19937 generator(std::random_device("/dev/urandom")());
  return static_cast<std::int32_t>(generator());
}

void RandomUtils::Init() {
  // A static's initializer runs on the first call alone, so later calls leave a seed that a test
  // has set in place.
  static const bool seeded = (Engine::Random::Shared().Seed(static_cast<std::uint32_t>(GetRandomSeed())), true);
  (void)seeded;
}

int RandomUtils::Range(int minInclusive, int maxExclusive) {
  Init();
  return Engine::Random::Shared().Range(minInclusive, maxExclusive);
}

float RandomUtils::Range(float minInclusive, float maxInclusive) {
  Init();
  return Engine::Random::Shared().Range(minInclusive, maxInclusive);
}

std::uint32_t RandomUtils::GenerateUint() {
  return static_cast<std::uint32_t>(AnyInt());
}

std::uint64_t RandomUtils::GenerateUserId() {
  constexpr std::uint32_t low31 = 0x7FFFFFFF;
  // The seconds start at bit 31, above the random part, so an id from a later second is always
  // larger: timestamp 1 gives ids from 2147483648 to 4294967295.
  return static_cast<std::uint64_t>(TimeUtils::Timestamp()) << 31 | (GenerateUint() & low31);
}

std::string RandomUtils::GetUuid(std::string_view format) {
  Init();
  std::string text(PatternOf(format));
  auto bytes = SecureBytes<16>();
  // Replaces the high half and keeps the low one: 0xAB becomes 0x4B. In byte 8 below, only the top
  // two bits are fixed, so 0xFF becomes 0xBF.
  bytes[6] = 0x40 | (bytes[6] & 0x0F);  // version 4
  bytes[8] = 0x80 | (bytes[8] & 0x3F);  // variant 1
  std::size_t digit = 0;
  for (char& letter : text) {
    if (letter != 'd') continue;
    // Even digits take the high half of a byte and odd ones the low half. Each pattern has 32
    // places, which use up the 16 bytes exactly.
    letter = "0123456789abcdef"[digit % 2 ? bytes[digit / 2] & 0x0F : bytes[digit / 2] >> 4];
    ++digit;
  }
  return text;
}

std::string RandomUtils::GenerateSecurityToken() {
  return GetUuid();
}

}  // namespace Veltrane
