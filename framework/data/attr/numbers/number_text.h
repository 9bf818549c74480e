#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/object/text.h"
#include "framework/data/attr/numbers/decimal.h"

namespace Veltrane {

/// Number formatting and parsing for data trees, identical on every device. Saved games, payloads and level hashes
/// depend on it, so the precision is fixed, unlike the shortest form of Engine::ToText.
class NumberText {
 public:
  /// 7 digits for a float, 15 for a double, an exponent only where it saves many zeros: 0.1, 2, 1.5E-07, 1E+16.
  static std::string General(float number) { return General(number, 7); }
  static std::string General(double number) { return General(number, 15); }
  /// Like General, but with 9 or 17 digits where needed to round-trip.
  static std::string Exact(float number);
  static std::string Exact(double number);

  /// Parses a whole text, ignoring surrounding white space; empty when it is not a number or out of range.
  template <class Number>
  static std::optional<Number> Read(std::string_view text) {
    text = Engine::Trim(text);
    if constexpr (std::is_same_v<Number, Decimal>) {
      return Decimal::Parse(text);
    } else if constexpr (std::is_integral_v<Number>) {
      return Engine::ParseNumber<Number>(text);
    } else {
      if (auto special = Special(text)) return static_cast<Number>(*special);
      return HasDigitFirst(text) ? Engine::ParseNumber<Number>(text) : std::nullopt;
    }
  }
  /// Like Read, but non-integer types may have commas as thousands separators.
  template <class Number>
  static std::optional<Number> ReadGrouped(std::string_view text) {
    return std::is_integral_v<Number> ? Read<Number>(text) : Read<Number>(WithoutGroups(text));
  }

 private:
  static std::string General(double number, int digits);
  static std::optional<double> Special(std::string_view text);
  static bool HasDigitFirst(std::string_view text);
  static std::string WithoutGroups(std::string_view text);
};
/// The sign may also stand at the end, and there is no exponent.
template <>
std::optional<Decimal> NumberText::ReadGrouped(std::string_view text);

}  // namespace Veltrane
