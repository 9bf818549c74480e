/*
 * Gives the engine's class list four types: two configurations, the new player's currency row and
 * its table.
 */
#include "engine/scene/class_list.h"
#include "game/model/inventory/game_economy_config.h"
#include "game/model/inventory/game_energy_config.h"
#include "game/model/inventory/new_player_data.h"

namespace Zelkin {

void RegisterModelInventoryTypes() {
  Engine::ListClasses<GameEconomyConfig, GameEnergyConfig, NewPlayerCurrency, NewPlayerData>();
}

}  // namespace Zelkin
