#pragma once

#include <algorithm>
#include <charconv>
#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace Engine {

/// Text is UTF-8. Where letters are counted, indexed or hashed, they are UTF-16 units.
/// Bytes that are no UTF-8, and lone surrogates, become U+FFFD.
std::u16string ToUtf16(std::string_view text);
/// The letter that begins at an index, which moves behind it.
char32_t NextLetter(std::string_view text, std::size_t& at);
std::string ToUtf8(std::u16string_view text);
std::string ToUtf8(char16_t unit);
bool IsUtf8(std::string_view text);
/// The text with its invalid bytes replaced by U+FFFD.
std::string RepairUtf8(std::string text);
/// Decodes UTF-16 that is stored as bytes. An odd last byte is ignored.
std::string FromUtf16Bytes(std::string_view bytes, bool isBigEndian = false);
/// Decodes the bytes of a file: UTF-8, or UTF-16 if a byte-order mark says so. The mark is dropped.
std::string DecodeText(std::string bytes);
/// How many UTF-16 units a text has.
std::size_t Length16(std::string_view text);

/// Letters of the languages the game is made for; the same on every machine, whatever its locale.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
char16_t ToLower(char16_t unit);
char16_t ToUpper(char16_t unit);

/// Numbers in their invariant form: a decimal point, no grouping, the shortest digits that read back the same.
std::string ToText(double number);
std::string ToText(float number);
template <std::integral T>
requires(!std::is_same_v<T, bool> && !std::is_same_v<T, char>) std::string ToText(T number) {
  char digits[24];
  return std::string(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
}
/// "True" or "False", as texts of the game and its events show them.
std::string ToText(std::same_as<bool> auto value) {
  return value ? "True" : "False";
}

/// The whole text as a number, or null. A plus sign is allowed, white space is not.
template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  Number number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || text.empty()) return std::nullopt;
  return number;
}

/// One value for Format: a text, a whole number or a fraction.
class FormatValue {
 public:
  FormatValue(std::string_view text) : _text(text) {}
  FormatValue(const std::string& text) : _text(text) {}
  FormatValue(const char* text) : _text(text ? text : "") {}
  FormatValue(std::same_as<bool> auto value) : _text(value ? "True" : "False") {}
  template <std::integral T>
  requires(!std::is_same_v<T, bool>) FormatValue(T number)
      : _kind(Kind::Whole), _whole(static_cast<std::int64_t>(number)), _unsigned(!std::is_signed_v<T>) {}
  FormatValue(double number) : _kind(Kind::Fraction), _fraction(number) {}
  FormatValue(float number) : _kind(Kind::Fraction), _fraction(number), _single(true) {}

  /// The value as a pattern such as "00", "0.##", "N0" or "X8" shows it; as it is without one.
  std::string ToString(std::string_view pattern = {}) const;

 private:
  enum class Kind { Text, Whole, Fraction };
  Kind _kind = Kind::Text;
  std::string_view _text;
  std::int64_t _whole = 0;
  bool _unsigned = false;
  double _fraction = 0;
  bool _single = false;
};

/// Puts values into a text: {0}, {1:00}, {0,5}; {{ and }} are braces. Texts come from designers and downloads, so a
/// placeholder that is broken or has no value stays in the text as it stands. `flawless`, when given, tells of it.
std::string FormatList(std::string_view format, std::span<const FormatValue> values, bool* flawless = nullptr);

template <class... Values>
std::string Format(std::string_view format, const Values&... values) {
  const FormatValue list[] = {FormatValue(values)..., FormatValue("")};
  return FormatList(format, std::span(list, sizeof...(Values)));
}

/// A text as a part of a URL: all but letters, digits and "-._~" as "%" and two digits a byte; and back. What decodes
/// to no UTF-8, or is no such code, stays as written; "+" is a plus sign.
std::string EscapeUrl(std::string_view text);
std::string UnescapeUrl(std::string_view text);

std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);
/// Equal but for the case of A to Z.
bool EqualsIgnoringCase(std::string_view left, std::string_view right);

}  // namespace Engine
