/*
 * Answers the framework's questions about energy and looks from the player's model and the game's
 * configuration. Both providers ask GameDataProxy anew on each call and keep no copy, so a
 * replaced model or configuration is seen at once. Without either, they give null or an empty
 * list.
 */
#include "game/model/inventory/economy_providers.h"

#include "framework/util/log/log.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/economy/game_economy_config.h"
#include "game/model/economy/game_energy_config.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

void EnergyProvider::Describe(Engine::TypeBuilder<EnergyProvider>& type) {
  type.Required(&EnergyProvider::_gameDataProxy);
}

Veltrane::EnergySet* EnergyProvider::Energy() {
  GameModel* model = _gameDataProxy->Model();
  // Points into the model itself, so it must not outlive the model.
  return model ? &model->Energy : nullptr;
}

std::vector<Veltrane::IEnergyConfig*> EnergyProvider::Energies() {
  const GameConfig* config = _gameDataProxy->Config();
  if (!config || !config->Energies) return {};
  return config->Energies->Energies();
}

void EconomyItemViewConfigProvider::Describe(Engine::TypeBuilder<EconomyItemViewConfigProvider>& type) {
  type.Required(&EconomyItemViewConfigProvider::_config);
}

Veltrane::IEconomyItemViewConfig* EconomyItemViewConfigProvider::GetViewConfig(const std::string& id) {
  const GameConfig* config = _config->Config();
  if (!config) {
    LogW("Trying to access GameConfig provider but it's null");
    return nullptr;
  }
  // Currencies come first: one that shared its id with the energy would hide the energy's look.
  if (GameCurrencyConfig* currency = config->Economy->TryGetCurrencyReward(id)) return currency;
  if (config->Energies && config->Energies->MainEnergy.Id() == id) return &config->Energies->MainEnergy;
  LogW("EconomyItemView not found for given resource " + id +
       ". Make sure your Resource implements IEconomyItemViewConfig");
  return nullptr;
}

}  // namespace Zelkin
