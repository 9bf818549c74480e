#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Veltrane {

class CryptographyUtils {
 public:
  /// The digest of the bytes, as 64 lower-case hex digits.
  static std::string SHA256(std::string_view data);
  /// The digest of the text as UTF-16LE, in eight groups of eight hex digits: "e3b0c442-98fc1c14-...".
  static std::string GetHashSha256(std::string_view text);

  /// Mixes another hash into a running value. Overflow wraps.
  static constexpr std::int32_t HashCombine(std::int32_t combined, std::int32_t hash) {
    const auto bits = static_cast<std::uint32_t>(combined);
    const std::uint32_t sum =
        static_cast<std::uint32_t>(hash) + (bits << 6) + static_cast<std::uint32_t>(combined >> 2) + 486187739u;
    return static_cast<std::int32_t>(bits ^ sum);
  }
};

}  // namespace Veltrane
