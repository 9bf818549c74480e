#pragma once

#include <memory>
#include <string>

#include "framework/economy/currency/economy_config.h"
#include "framework/economy/hud/hud_config.h"
#include "framework/economy/models/reward.h"
#include "framework/economy/views/economy_item_view_config.h"

namespace Zelkin {

/// A currency of the game, with its look. None has a cap.
class GameCurrencyConfig final : public Veltrane::EconomyItemViewConfig,
                                 public Veltrane::ICurrencyConfig,
                                 public Veltrane::IHudCurrencyConfig {
 public:
  static void Describe(Engine::TypeBuilder<GameCurrencyConfig>& type);

  std::string GetId() const override { return Id(); }
  std::string Name() const override { return EconomyItemViewConfig::Name(); }
  std::string TrackName() const override { return EconomyItemViewConfig::TrackName(); }
  std::shared_ptr<Engine::Sprite> Icon() const override { return EconomyItemViewConfig::Icon(); }
  bool HasCap() const override { return false; }
  std::optional<Veltrane::CurrencyCap> Cap() const override { return std::nullopt; }
};

class GameEconomyConfig final : public Veltrane::BaseEconomyConfig<GameCurrencyConfig> {
 public:
  static void Describe(Engine::TypeBuilder<GameEconomyConfig>& type);

  /// Rewards that features ask for by name.
  Engine::OrderedMap<std::string, std::shared_ptr<Veltrane::CurrencyReward>> GlobalRewards;

  /// The record of a currency, or null.
  GameCurrencyConfig* TryGetCurrencyReward(std::string_view currencyId);
};

}  // namespace Zelkin
