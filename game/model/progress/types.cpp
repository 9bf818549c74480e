/*
 * Registers the saved level type with the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/model/progress/saved_level_model.h"

namespace Zelkin {

void RegisterModelProgressTypes() {
  Engine::ListClasses<SavedLevelModel>();
}

}  // namespace Zelkin
