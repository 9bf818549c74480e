/*
 * Adds the uncross level model to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/model/levels/uncross_level_model.h"

namespace Zelkin {

void RegisterModelLevelsTypes() {
  Engine::ListClasses<UncrossLevelModel>();
}

}  // namespace Zelkin
