#pragma once

#include <cstdint>
#include <cstring>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/object/text.h"

namespace Veltrane {

template <class... T>
class Obfuscated;

/// The mask that all masked numbers share.
template <>
class Obfuscated<> {
 protected:
  /// Masks a word, or unmasks it. The mask is drawn once a process, from the system.
  static std::uint64_t DoObfuscate(std::uint64_t word);
};

/// Whether a calculation with a plain operand is wider than the masked number's own. `coins * 1.5` is a plain double.
template <class T, class Operand>
constexpr bool kWidens = sizeof(T() + Operand()) > sizeof(T() + T()) ||
                         (std::is_integral_v<T> && std::is_floating_point_v<Operand>);

template <class Operand, class T>
concept ObfuscatedPlain = std::is_arithmetic_v<Operand> && !kWidens<T, Operand>;
template <class Operand, class T>
concept ObfuscatedOperand = ObfuscatedPlain<Operand, T> || std::is_base_of_v<Obfuscated<T>, Operand>;

/// A number that lies in memory only in masked form, so that a search for its value does not find it. It does not
/// detect tampering.
///
///   ObfuscatedInt coins = 100;
///   coins -= 30;
///   int shown = coins;
///
/// It is a handle: copies share one value, which only ++ and -- change. Integer arithmetic wraps, and dividing an
/// integer by zero throws std::domain_error.
template <class T>
class Obfuscated<T> : public Obfuscated<> {
 public:
  Obfuscated(T value) : _obfuscatedValue(std::make_shared<std::uint64_t>(Obfuscate(value))) {}
  Obfuscated(const Obfuscated&) = default;  // no move: a handle is never null
  Obfuscated& operator=(const Obfuscated&) = default;

  T Value() const { return Unobfuscate(*_obfuscatedValue); }
  operator T() const { return Value(); }
  std::uint64_t ObfuscatedValue() const { return *_obfuscatedValue; }
  std::string ToString() const {
    if constexpr (std::is_same_v<T, char16_t>) {
      return Engine::ToUtf8(Value());
    } else {
      return Engine::Format("{0}", Value());
    }
  }

  /// Two handles are equal when they share their value. Compare Value() for the numbers.
  template <std::same_as<Obfuscated> Other>
  bool operator==(const Other& other) const {
    return _obfuscatedValue == other._obfuscatedValue;
  }

  template <ObfuscatedOperand<T> Other>
  Obfuscated operator+(const Other& other) const {
    return Apply<std::plus<>>(Value(), static_cast<T>(other));
  }
  template <ObfuscatedPlain<T> Plain>
  friend Obfuscated operator+(Plain plain, const Obfuscated& masked) {
    return Apply<std::plus<>>(static_cast<T>(plain), masked.Value());
  }
  template <ObfuscatedOperand<T> Other>
  Obfuscated operator-(const Other& other) const {
    return Apply<std::minus<>>(Value(), static_cast<T>(other));
  }
  template <ObfuscatedPlain<T> Plain>
  friend Obfuscated operator-(Plain plain, const Obfuscated& masked) {
    return Apply<std::minus<>>(static_cast<T>(plain), masked.Value());
  }
  template <ObfuscatedOperand<T> Other>
  Obfuscated operator*(const Other& other) const {
    return Apply<std::multiplies<>>(Value(), static_cast<T>(other));
  }
  template <ObfuscatedPlain<T> Plain>
  friend Obfuscated operator*(Plain plain, const Obfuscated& masked) {
    return Apply<std::multiplies<>>(static_cast<T>(plain), masked.Value());
  }
  template <ObfuscatedOperand<T> Other>
  Obfuscated operator/(const Other& other) const {
    return Divide(Value(), static_cast<Wide>(other));
  }
  template <ObfuscatedPlain<T> Plain>
  friend Obfuscated operator/(Plain plain, const Obfuscated& masked) {
    return Divide(static_cast<Wide>(plain), masked.Value());
  }

  // As in coins = coins + 30: other copies keep their value.
  Obfuscated& operator+=(const auto& other) { return *this = static_cast<T>(*this + other); }
  Obfuscated& operator-=(const auto& other) { return *this = static_cast<T>(*this - other); }
  Obfuscated& operator*=(const auto& other) { return *this = static_cast<T>(*this * other); }
  Obfuscated& operator/=(const auto& other) { return *this = static_cast<T>(*this / other); }

  // The postfix forms return the same handle, already changed.
  Obfuscated& operator++() { return Set(Apply<std::plus<>>(Value(), 1)); }
  Obfuscated& operator--() { return Set(Apply<std::minus<>>(Value(), 1)); }
  Obfuscated& operator++(int) { return ++*this; }
  Obfuscated& operator--(int) { return --*this; }

 protected:
  Obfuscated& Set(T value) {
    *_obfuscatedValue = Obfuscate(value);
    return *this;
  }

 private:
  static std::uint64_t Obfuscate(T value) {
    std::uint64_t word = 0;
    std::memcpy(&word, &value, sizeof value);
    return DoObfuscate(word);
  }
  static T Unobfuscate(std::uint64_t word) {
    word = DoObfuscate(word);
    T value;
    std::memcpy(&value, &word, sizeof value);
    return value;
  }

  template <class Operation>
  static T Apply(T a, T b) {
    if constexpr (std::is_floating_point_v<T>) {
      return Operation()(a, b);
    } else {
      return static_cast<T>(Operation()(static_cast<std::uint64_t>(a), static_cast<std::uint64_t>(b)));
    }
  }

  /// A plain operand may be one that T cannot hold; only the quotient is cut.
  using Wide = std::conditional_t<std::is_floating_point_v<T>, T, __int128>;
  static T Divide(Wide a, Wide b) {
    if (std::is_integral_v<T> && b == 0) throw std::domain_error("Attempted to divide by zero.");
    return static_cast<T>(a / b);
  }

  std::shared_ptr<std::uint64_t> _obfuscatedValue;
};

using ObfuscatedByte = Obfuscated<std::uint8_t>;
using ObfuscatedSByte = Obfuscated<std::int8_t>;
using ObfuscatedChar = Obfuscated<char16_t>;
using ObfuscatedShort = Obfuscated<std::int16_t>;
using ObfuscatedUShort = Obfuscated<std::uint16_t>;
using ObfuscatedInt = Obfuscated<std::int32_t>;
using ObfuscatedUInt = Obfuscated<std::uint32_t>;
using ObfuscatedLong = Obfuscated<std::int64_t>;
using ObfuscatedULong = Obfuscated<std::uint64_t>;
using ObfuscatedFloat = Obfuscated<float>;
using ObfuscatedDouble = Obfuscated<double>;

}  // namespace Veltrane
