/*
 * Turns bytes into Base64 text and back through one digit table, where a digit's index is its
 * six-bit value.
 */
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

namespace Veltrane {

inline constexpr std::string_view kBase64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

/// The standard alphabet, padded with "=".
inline std::string ToBase64(std::string_view bytes) {
  std::string text;
  for (std::size_t at = 0; at < bytes.size(); at += 3) {
    const std::string_view group = bytes.substr(at, 3);
    unsigned bits = 0;
    for (std::size_t byte = 0; byte < group.size(); ++byte) {
      bits |= static_cast<unsigned char>(group[byte]) << (16 - 8 * byte);
    }
    for (std::size_t digit = 0; digit < 4; ++digit) {
      // A group of n bytes fills n + 1 digits, and the rest is padding: "M" (77) gives 19 and 16,
      // so "TQ==".
      text += digit <= group.size() ? kBase64Digits[(bits >> (18 - 6 * digit)) & 63] : '=';
    }
  }
  return text;
}

/// Throws std::invalid_argument for invalid Base64.
inline std::string FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) throw std::invalid_argument("The text is not Base64: it is cut off.");
  text.remove_suffix(text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0);
  std::string bytes;
  unsigned bits = 0;
  int count = 0;
  for (const char digit : text) {
    const std::size_t value = kBase64Digits.find(digit);
    if (value == std::string_view::npos) throw std::invalid_argument("The text is not Base64.");
    bits = bits << 6 | static_cast<unsigned>(value);
    // Holds bits until a byte is full; count runs 6, 4, 2, 0 over four digits. Older bits stay
    // above count, and the cast to char drops them.
    if ((count += 6) >= 8) bytes += static_cast<char>(bits >> (count -= 8));
  }
  return bytes;
}

}  // namespace Veltrane
