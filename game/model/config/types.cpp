#include "engine/scene/class_list.h"
#include "game/model/config/game_config.h"

namespace Zelkin {

void RegisterModelConfigTypes() {
  Engine::ListClasses<GameConfig>();
}

}  // namespace Zelkin
