/*
 * Holds the rules of the game's single energy, its refresh time and cap, together with its look.
 * GameEnergyConfig embeds the one item and hands it out through the provider interface as a list
 * of one.
 */
#pragma once

#include "framework/economy/energy/energy_config.h"
#include "framework/economy/views/economy_item_view_config.h"
#include "framework/gamedata/config/base_config.h"

namespace Zelkin {

class GameEnergyItemConfig final : public Veltrane::EconomyItemViewConfig, public Veltrane::IEnergyConfig {
 public:
  static void Describe(Engine::TypeBuilder<GameEnergyItemConfig>& type) {
    type.Base<EconomyItemViewConfig>()
        .Field("_refreshTimeInSeconds", &GameEnergyItemConfig::_refreshTimeInSeconds)
        .Field("_cap", &GameEnergyItemConfig::_cap);
  }

  std::string GetId() const override { return Id(); }
  // The base's name must stay in the call: a plain Name() would call this override again without
  // end.
  std::string Name() const override { return EconomyItemViewConfig::Name(); }
  std::string TrackName() const override { return EconomyItemViewConfig::TrackName(); }
  std::shared_ptr<Engine::Sprite> Icon() const override { return EconomyItemViewConfig::Icon(); }
  std::int64_t RefreshTimeInSeconds() const override { return _refreshTimeInSeconds; }
  std::int64_t Cap() const override { return _cap; }

 private:
  // In seconds, so the default is one hour.
  std::int64_t _refreshTimeInSeconds = 3600;
  std::int64_t _cap = 5;
};

/// The game has one energy.
class GameEnergyConfig final : public Veltrane::BaseConfig, public Veltrane::IEnergyConfigProvider {
 public:
  static void Describe(Engine::TypeBuilder<GameEnergyConfig>& type) {
    type.Base<BaseConfig>().Field("MainEnergy", &GameEnergyConfig::MainEnergy);
  }

  GameEnergyItemConfig MainEnergy;
  // The pointer leads into this object, so it must not be used after the configuration is gone.
  std::vector<Veltrane::IEnergyConfig*> Energies() override { return {&MainEnergy}; }
};

}  // namespace Zelkin
