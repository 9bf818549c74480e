#pragma once

#include "framework/economy/currency/currency_set.h"

namespace Veltrane {

/// What a feature takes. Plain data, handed to ICostSpender. Its classes are Objects, so that designers can name them:
/// {"class": "CurrencyCost", "Value": [100, "gold"]}.
class ICost {
 public:
  virtual ~ICost() = default;
};

class CurrencyCost final : public Engine::Object, public ICost {
 public:
  static void Describe(Engine::TypeBuilder<CurrencyCost>& type);
  explicit CurrencyCost(CurrencyValue value = {}) : Value(std::move(value)) {}

  CurrencyValue Value;
};

class CurrencySetCost final : public Engine::Object, public ICost {
 public:
  static void Describe(Engine::TypeBuilder<CurrencySetCost>& type);
  explicit CurrencySetCost(CurrencySet currency = {}) : Currency(std::move(currency)) {}

  CurrencySet Currency;
};

}  // namespace Veltrane
