/*
 * Hands the economy and energy configurations and the new player's tables to the engine's class
 * list in one call.
 */
#include "engine/scene/class_list.h"
#include "game/model/economy/game_economy_config.h"
#include "game/model/economy/game_energy_config.h"
#include "game/model/economy/new_player_data.h"

namespace Zelkin {

void RegisterModelEconomyTypes() {
  Engine::ListClasses<GameEconomyConfig, GameEnergyConfig, NewPlayerCurrency, NewPlayerData>();
}

}  // namespace Zelkin
