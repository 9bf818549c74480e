/*
 * Formats floating-point numbers with a fixed number of significant digits and prepares number
 * texts for parsing. General lays out the digits that std::to_chars gives; Exact reads that result
 * back and calls General again with more digits if the value differs. The remaining methods deal
 * with special words, signs and group commas before the actual parsing.
 */
#include "framework/data/attr/numbers/number_text.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Veltrane {

std::string NumberText::General(double number, int digits) {
  if (!std::isfinite(number)) return Engine::ToText(number);
  if (number == 0) return "0";

  char text[40];
  const char* end =
      std::to_chars(text, text + sizeof text, std::abs(number), std::chars_format::scientific, digits - 1).ptr;
  const std::string_view scientific(text, static_cast<std::size_t>(end - text));
  const std::size_t mark = scientific.find('e');
  // The exponent is taken after rounding, so 9.99999999 with 7 digits is already 1.000000e+01 and
  // comes out as "10".
  const int exponent = *Engine::ParseNumber<int>(scientific.substr(mark + 1));
  std::string shown(1, text[0]);
  if (mark > 2) shown += scientific.substr(2, mark - 2);
  shown.erase(shown.find_last_not_of('0') + 1);

  if (exponent < -5 || exponent >= digits) {
    if (shown.size() > 1) shown.insert(1, 1, '.');
    const std::string power = Engine::ToText(std::abs(exponent));
    shown += (exponent < 0 ? "E-" : "E+") + std::string(power.size() < 2 ? "0" : "") + power;
  } else if (exponent < 0) {
    shown.insert(0, "0." + std::string(static_cast<std::size_t>(-exponent - 1), '0'));
  } else {
    const auto whole = static_cast<std::size_t>(exponent) + 1;
    if (shown.size() > whole) {
      shown.insert(whole, 1, '.');
    } else {
      shown.append(whole - shown.size(), '0');
    }
  }
  return number < 0 ? "-" + shown : shown;
}

std::string NumberText::Exact(float number) {
  std::string text = General(number, 7);
  // NaN never equals itself, so it is let through before the comparison. 16777216 becomes
  // "1.677722E+07" with 7 digits, reads back as 16777220 and is therefore printed with 9.
  return std::isnan(number) || Read<float>(text) == number ? text : General(number, 9);
}

std::string NumberText::Exact(double number) {
  std::string text = General(number, 15);
  return std::isnan(number) || Read<double>(text) == number ? text : General(number, 17);
}

std::optional<double> NumberText::Special(std::string_view text) {
  constexpr double infinity = std::numeric_limits<double>::infinity();
  if (text == "NaN") return std::numeric_limits<double>::quiet_NaN();
  if (text == "Infinity") return infinity;
  if (text == "-Infinity") return -infinity;
  return std::nullopt;
}

bool NumberText::HasDigitFirst(std::string_view text) {
  if (text.starts_with('-') || text.starts_with('+')) text.remove_prefix(1);
  return !text.empty() && (text[0] == '.' || (text[0] >= '0' && text[0] <= '9'));
}

std::string NumberText::WithoutGroups(std::string_view text) {
  std::string plain(text);
  const std::size_t first = std::min(plain.find_first_of("0123456789"), plain.size());
  const std::size_t whole = std::min(plain.find_first_of(".eE"), plain.size());
  // Only commas between the first digit and the point or exponent are removed, whatever their
  // spacing: "1,234.5" becomes "1234.5", while "1.2,3" keeps its comma and fails to parse.
  if (first < whole) plain.erase(std::remove(plain.begin() + first, plain.begin() + whole, ','), plain.begin() + whole);
  return plain;
}

template <>
std::optional<Decimal> NumberText::ReadGrouped(std::string_view text) {
  std::string plain = WithoutGroups(Engine::Trim(text));
  if (plain.find_first_of("eE") != std::string::npos) return std::nullopt;
  // "1,234.5-" arrives here as "1234.5-" and becomes "-1234.5". With a sign at both ends, two
  // signs lead the text and Parse rejects it.
  if (plain.ends_with('-') || plain.ends_with('+')) std::rotate(plain.begin(), plain.end() - 1, plain.end());
  return Decimal::Parse(plain);
}

}  // namespace Veltrane
