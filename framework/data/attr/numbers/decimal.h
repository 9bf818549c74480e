#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Veltrane {

/// A decimal number of up to 28 digits that preserves its scale: 1.50 stays 1.50, and equals 1.5.
class Decimal {
 public:
  Decimal() = default;
  template <std::integral Whole>
  explicit Decimal(Whole number) : Decimal(FromWhole(static_cast<std::int64_t>(number))) {}
  template <std::unsigned_integral Whole>
  explicit Decimal(Whole number) : _low(number) {}
  /// Rounds to 7 (float) or 15 (double) significant digits. Throws std::overflow_error for NaN or out-of-range values.
  explicit Decimal(float number);
  explicit Decimal(double number);

  /// Digits with an optional sign, point and exponent; surrounding white space is allowed. Empty for any other text and
  /// on overflow.
  static std::optional<Decimal> Parse(std::string_view text);

  /// Prints all decimals, never an exponent.
  std::string ToString() const;
  float ToFloat() const;
  double ToDouble() const;
  /// Truncates. Throws std::overflow_error if out of range.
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
