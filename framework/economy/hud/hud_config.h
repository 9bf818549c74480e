#pragma once

#include "framework/economy/currency/currency_config.h"
#include "framework/gamedata/config/base_config.h"

namespace Engine {
class Sprite;
}

namespace Veltrane {

class RewardFeedback;

class IHudConfig {
 public:
  using Feedbacks = Engine::OrderedMap<CurrencyReference, Engine::Ref<RewardFeedback>>;
  virtual ~IHudConfig() = default;
  /// An effect template for each currency, for a HUD that builds its counters itself.
  virtual const Feedbacks& CurrencyRewardFeedbacks() const = 0;
};

class IHudConfigProvider {
 public:
  virtual ~IHudConfigProvider() = default;
  /// Null while no configuration is loaded.
  virtual IHudConfig* Hud() = 0;
};

class IHudCurrencyConfig : public virtual IIdentifiedItem {
 public:
  virtual std::shared_ptr<Engine::Sprite> Icon() const = 0;
};

class IHudCurrencyConfigProvider {
 public:
  virtual ~IHudCurrencyConfigProvider() = default;
  /// Named apart from ICurrencyConfigProvider::Currencies, so that one class can implement both.
  virtual std::vector<IHudCurrencyConfig*> HudCurrencies() = 0;
};

class HudCurrencyConfigProviderExtensions {
 public:
  static IHudCurrencyConfig* Load(IHudCurrencyConfigProvider& provider, const CurrencyReference& currency) {
    return FindById(provider.HudCurrencies(), currency.Id());
  }
};

class HudConfig final : public BaseConfig, public IHudConfig {
 public:
  static void Describe(Engine::TypeBuilder<HudConfig>& type);
  const Feedbacks& CurrencyRewardFeedbacks() const override { return _currencyRewardFeedbacks; }

 private:
  Feedbacks _currencyRewardFeedbacks;
};

}  // namespace Veltrane
