#pragma once

#include "framework/economy/currency/currency_config.h"

namespace Veltrane {

class CurrencySet;

/// How an addition treats a currency's cap. Negative amounts are never limited.
enum class CurrencyOperationBehaviour {
  AllowOverflow,          // the cap is ignored
  CapAndDiscardOverflow,  // the addition stops at the cap
  PreventOverflow         // an addition that would pass the cap is not made
};
void Describe(Engine::EnumBuilder<CurrencyOperationBehaviour>& values);

/// An amount of one currency. Designers write [200, "gold"].
struct CurrencyValue {
  static void Describe(Engine::TypeBuilder<CurrencyValue>& type);
  CurrencyValue() = default;
  CurrencyValue(CurrencyReference currency, std::int64_t amount) : Amount(amount), Currency(std::move(currency)) {}

  std::int64_t Amount = 0;
  CurrencyReference Currency;

  bool IsEmpty() const { return Amount == 0 || Currency.IsEmpty(); }
  static bool IsNullOrEmpty(const CurrencyValue& value) { return value.IsEmpty(); }

  // A currency without a configuration has no cap.
  bool HasCap() const { return Cap().has_value(); }
  std::optional<CurrencyCap> Cap() const;
  bool IsFull() const;
  bool IsOverflowing() const;
  void CapAmount();

  CurrencySet ToSet() const;
  /// "gold=90", or "gold=90/100" with a cap.
  std::string ToString() const;
  bool operator==(const CurrencyValue&) const = default;
};

struct CurrencyRangeValue {
  static void Describe(Engine::TypeBuilder<CurrencyRangeValue>& type);
  int MinValue = 0, MaxValue = 0;
  CurrencyReference Currency;
};

}  // namespace Veltrane
