#pragma once

#include "framework/economy/currency/currency_config.h"
#include "framework/gamedata/config/base_config.h"

namespace Veltrane {

/// The catalogue of currencies. A game derives its own, over a record that implements ICurrencyConfig.
template <class T>
class BaseEconomyConfig : public BaseConfig, public ICurrencyConfigProvider {
 public:
  static void Describe(Engine::TypeBuilder<BaseEconomyConfig>& type) {
    type.template Base<BaseConfig>().Field("_currencies", &BaseEconomyConfig::_currencies);
  }

  /// The records as their own class.
  std::vector<T>& Records() { return _currencies; }
  std::vector<ICurrencyConfig*> Currencies() override {
    std::vector<ICurrencyConfig*> currencies;
    for (T& currency : _currencies) currencies.push_back(&currency);
    return currencies;
  }

 private:
  std::vector<T> _currencies;
};

class EconomyConfig final : public BaseEconomyConfig<CurrencyConfig> {
 public:
  static void Describe(Engine::TypeBuilder<EconomyConfig>& type) { type.Base<BaseEconomyConfig>(); }
};

}  // namespace Veltrane
