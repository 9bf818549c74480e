/*
 * Applies an optional cap to an amount of one currency. Cap() is the single source: it looks the
 * configuration up through the reference at each call, and the checks, the clamp and the text all
 * build on it. No cap is stored with the value, so answers follow the configuration that resolves
 * at that moment.
 */
#include "framework/economy/currency/currency_value.h"

#include <algorithm>

#include "framework/economy/currency/currency_set.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<CurrencyOperationBehaviour>& values) {
  using enum CurrencyOperationBehaviour;
  values.Values<AllowOverflow, CapAndDiscardOverflow, PreventOverflow>();
}

void CurrencyValue::Describe(Engine::TypeBuilder<CurrencyValue>& type) {
  type.Field("Amount", &CurrencyValue::Amount).Field("Currency", &CurrencyValue::Currency);
}

std::optional<CurrencyCap> CurrencyValue::Cap() const {
  const ICurrencyConfig* config = Currency.Get();
  // The null check comes first, since a reference may resolve to nothing.
  return config && config->HasCap() ? config->Cap() : std::nullopt;
}

bool CurrencyValue::IsFull() const {
  const auto cap = Cap();
  return cap && Amount >= cap->Value();
}

bool CurrencyValue::IsOverflowing() const {
  const auto cap = Cap();
  // Strictly above: with a cap of 100, an amount of 100 is full but not overflowing, and 120 is
  // both.
  return cap && Amount > cap->Value();
}

void CurrencyValue::CapAmount() {
  // Only ever lowers the amount: 120 under a cap of 100 becomes 100, while 90 stays.
  if (const auto cap = Cap()) Amount = std::min(Amount, cap->Value());
}

CurrencySet CurrencyValue::ToSet() const {
  return CurrencySet(*this);
}

std::string CurrencyValue::ToString() const {
  const auto cap = Cap();
  return Engine::Format("{0}={1}{2}", Currency.Id(), Amount, cap ? "/" + cap->ToString() : "");
}

void CurrencyRangeValue::Describe(Engine::TypeBuilder<CurrencyRangeValue>& type) {
  type.Field("MinValue", &CurrencyRangeValue::MinValue)
      .Field("MaxValue", &CurrencyRangeValue::MaxValue)
      .Field("Currency", &CurrencyRangeValue::Currency);
}

}  // namespace Veltrane
