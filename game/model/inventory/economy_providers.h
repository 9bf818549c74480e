#pragma once

#include "framework/economy/energy/energy_config.h"
#include "framework/economy/energy/energy_set.h"
#include "framework/economy/views/economy_item_view_config.h"

namespace Zelkin {

class GameDataProxy;

/// Gives the framework's energy service the player's energy and its rules.
class EnergyProvider final : public Engine::Object,
                             public Veltrane::IEnergySetProvider,
                             public Veltrane::IEnergyConfigProvider {
 public:
  static void Describe(Engine::TypeBuilder<EnergyProvider>& type);

  Veltrane::EnergySet* Energy() override;
  std::vector<Veltrane::IEnergyConfig*> Energies() override;

 private:
  GameDataProxy* _gameDataProxy = nullptr;
};

/// Finds the look of a currency, else of the energy; an unknown id is logged.
class EconomyItemViewConfigProvider final : public Engine::Object, public Veltrane::IEconomyItemViewConfigProvider {
 public:
  static void Describe(Engine::TypeBuilder<EconomyItemViewConfigProvider>& type);

  Veltrane::IEconomyItemViewConfig* GetViewConfig(const std::string& id) override;

 private:
  GameDataProxy* _config = nullptr;
};

}  // namespace Zelkin
