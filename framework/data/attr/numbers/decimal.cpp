#include "framework/data/attr/numbers/decimal.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/object/text.h"

namespace Veltrane {

namespace {

using Coefficient = unsigned __int128;
// This is 79228162514264337593543950335, which has 29 digits. Some 29-digit numbers are larger, so
// Parse checks the digit count first and then the value.
constexpr Coefficient kLargest = (Coefficient(1) << 96) - 1;
constexpr std::size_t kMostDigits = 29;
constexpr std::int64_t kMostDecimals = 28;

Coefficient Join(std::uint32_t high, std::uint64_t low) {
  return Coefficient(high) << 64 | low;
}

/// The value of the digits without their last `count`, rounded half to even.
Coefficient WithoutLast(std::string_view digits, std::size_t count) {
  // The first dropped digit decides, and for a 5 also whether anything but zeros follows. "1250"
  // without 2 digits is an exact half and stays at the even 12, "1350" goes up to 14, and "1251"
  // goes up to 13. If more digits are to go than there are, the result is 0.
  const std::size_t kept = digits.size() - std::min(count, digits.size());
  Coefficient number = 0;
  for (char digit : digits.substr(0, kept)) number = number * 10 + static_cast<unsigned>(digit - '0');
  if (count > digits.size() || count == 0 || digits[kept] < '5') return number;
  const bool isHalf = digits[kept] == '5' && digits.find_first_not_of('0', kept + 1) == std::string_view::npos;
  return number + (isHalf ? number % 2 : 1);
}

template <class Whole>
Whole ToWhole(Coefficient coefficient, int scale, bool isNegative) {
  while (scale-- > 0) coefficient /= 10;
  // A negative number may be one larger in magnitude: 2147483648 fits std::int32_t only with a
  // minus sign. The negation below is unsigned so that this value cannot overflow.
  if (coefficient > Coefficient(std::numeric_limits<Whole>::max()) + isNegative) {
    throw std::overflow_error("The decimal number is too large");
  }
  const auto whole = static_cast<std::uint64_t>(coefficient);
  return static_cast<Whole>(isNegative ? 0 - whole : whole);
}

}  // namespace

Decimal Decimal::FromWhole(std::int64_t number) {
  Decimal decimal;
  decimal._isNegative = number < 0;
  decimal._low = number < 0 ? 0 - static_cast<std::uint64_t>(number) : static_cast<std::uint64_t>(number);
  return decimal;
}

Decimal::Decimal(float number) : Decimal(Rounded(number, 7)) {}
Decimal::Decimal(double number) : Decimal(Rounded(number, 15)) {}

Decimal Decimal::Rounded(double number, int digits) {
  char text[40];
  const auto end = std::to_chars(text, text + sizeof text, number, std::chars_format::scientific, digits - 1).ptr;
  std::string shown(text, end);
  if (std::isfinite(number)) {
    const std::size_t exponent = shown.find('e'), last = shown.find_last_not_of('0', exponent - 1);
    // Zeros that only come from the fixed precision would count as decimals: 1.5f is printed as
    // "1.500000e+00" and must get scale 1, not 6. The search stops at the point, so 2 becomes
    // "2.e+00", which Parse accepts.
    shown.erase(last + 1, exponent - last - 1);
  }
  const auto decimal = Parse(shown);
  if (!decimal) throw std::overflow_error("The number has no decimal form");
  return decimal->IsZero() ? Decimal() : *decimal;
}

std::optional<Decimal> Decimal::Parse(std::string_view text) {
  text = Engine::Trim(text);
  const bool isNegative = text.starts_with('-');
  if (isNegative || text.starts_with('+')) text.remove_prefix(1);

  std::int64_t scale = 0;
  if (const std::size_t exponent = text.find_first_of("eE"); exponent != std::string_view::npos) {
    const auto power = Engine::ParseNumber<std::int32_t>(text.substr(exponent + 1));
    if (!power) return std::nullopt;
    scale -= *power;
    text = text.substr(0, exponent);
  }
  std::string digits(text);
  if (const std::size_t point = digits.find('.'); point != std::string::npos) {
    digits.erase(point, 1);
    scale += static_cast<std::int64_t>(digits.size() - point);
  }
  if (digits.empty() || digits.find_first_not_of("0123456789") != std::string::npos) return std::nullopt;
  // A zero of any length is left without digits but keeps its scale, so "0.00" still prints as
  // "0.00".
  digits.erase(0, digits.find_first_not_of('0'));

  if (scale < 0) {
    if (!digits.empty() && static_cast<std::int64_t>(digits.size()) - scale > static_cast<std::int64_t>(kMostDigits)) {
      return std::nullopt;
    }
    if (!digits.empty()) digits.append(static_cast<std::size_t>(-scale), '0');
    scale = 0;
  }
  // Drop decimals until the number fits.
  for (std::int64_t dropped = std::max<std::int64_t>(0, scale - kMostDecimals); dropped <= scale; ++dropped) {
    const auto count = static_cast<std::size_t>(dropped);
    if (digits.size() > count + kMostDigits) continue;
    // Each attempt rounds the full digits again, because rounding a rounded number could be off by
    // one. In "79228162514264337593543950335.5" the decimal has to go, the half rounds up past
    // kLargest, and with no decimals left to drop the result is empty.
    const Coefficient coefficient = WithoutLast(digits, count);
    if (coefficient > kLargest) continue;
    Decimal decimal;
    decimal._low = static_cast<std::uint64_t>(coefficient);
    decimal._high = static_cast<std::uint32_t>(coefficient >> 64);
    decimal._scale = static_cast<std::uint8_t>(scale - dropped);
    decimal._isNegative = isNegative;
    return decimal;
  }
  return std::nullopt;
}

std::string Decimal::ToString() const {
  std::string text;
  // Zeros are added until one digit stands before the point: coefficient 5 with scale 2 grows to
  // "005" and then becomes "0.05".
  for (Coefficient rest = Join(_high, _low); rest || text.size() <= _scale; rest /= 10) {
    text.insert(text.begin(), static_cast<char>('0' + static_cast<int>(rest % 10)));
  }
  if (_scale) text.insert(text.size() - _scale, 1, '.');
  if (_isNegative && !IsZero()) text.insert(text.begin(), '-');
  return text;
}

float Decimal::ToFloat() const {
  return Engine::ParseNumber<float>(ToString()).value_or(0);
}
double Decimal::ToDouble() const {
  return Engine::ParseNumber<double>(ToString()).value_or(0);
}
std::int32_t Decimal::ToInt() const {
  return ToWhole<std::int32_t>(Join(_high, _low), _scale, _isNegative);
}
std::int64_t Decimal::ToLong() const {
  return ToWhole<std::int64_t>(Join(_high, _low), _scale, _isNegative);
}

bool Decimal::operator==(const Decimal& other) const {
  if (IsZero() || other.IsZero()) return IsZero() && other.IsZero();
  // The one with more decimals must end in zeros where the other has none.
  const Decimal& longer = _scale >= other._scale ? *this : other;
  const Decimal& shorter = _scale >= other._scale ? other : *this;
  Coefficient coefficient = Join(longer._high, longer._low);
  // Dividing the longer coefficient cannot overflow, whereas multiplying the shorter by up to
  // 10^28 could exceed 128 bits. 1.50 is 150 with scale 2 and becomes 15, the coefficient of 1.5.
  for (int extra = longer._scale - shorter._scale; extra > 0; --extra) {
    if (coefficient % 10) return false;
    coefficient /= 10;
  }
  return _isNegative == other._isNegative && coefficient == Join(shorter._high, shorter._low);
}

}  // namespace Veltrane
