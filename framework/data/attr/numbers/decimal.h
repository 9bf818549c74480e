#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Veltrane {

/// A decimal number of up to 28 digits that keeps how many decimals it was given: 1.50 stays 1.50, and equals 1.5.
class Decimal {
 public:
  Decimal() = default;
  template <std::integral Whole>
  explicit Decimal(Whole number) : Decimal(FromWhole(static_cast<std::int64_t>(number))) {}
  /// Rounded to the 7 or 15 digits that the number is good for. Throws std::overflow_error for what is no number or
  /// too large.
  explicit Decimal(float number);
  explicit Decimal(double number);

  /// Digits with an optional sign, point and exponent; surrounding white space is allowed. Empty for any other text and
  /// on overflow.
  static std::optional<Decimal> Parse(std::string_view text);

  /// All its decimals, never an exponent.
  std::string ToString() const;
  float ToFloat() const;
  double ToDouble() const;
  /// Without the decimals. Throws std::overflow_error when that is too large.
  std::int32_t ToInt() const;
  std::int64_t ToLong() const;

  bool IsZero() const { return _low == 0 && _high == 0; }
  bool operator==(const Decimal& other) const;

 private:
  // The number is _high, _low (96 bits) divided by ten to the power of _scale.
  std::uint64_t _low = 0;
  std::uint32_t _high = 0;
  std::uint8_t _scale = 0;
  bool _isNegative = false;

  static Decimal FromWhole(std::int64_t number);
  static Decimal Rounded(double number, int digits);
};

}  // namespace Veltrane
