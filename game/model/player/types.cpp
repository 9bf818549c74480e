/*
 * Enters GameModel, the root of the player's data, in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

void RegisterModelPlayerTypes() {
  Engine::ListClasses<GameModel>();
}

}  // namespace Zelkin
