/*
 * Puts the config of the uncross levels on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/modes/entries/uncross_levels_config.h"

namespace Zelkin {

void RegisterModesEntriesTypes() {
  Engine::ListClasses<UncrossLevelsConfig>();
}

}  // namespace Zelkin
