/*
 * Enters both word stack level classes and their two config tables in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/model/wordstack/ws_level_model.h"

namespace Zelkin {

void RegisterModelWordstackTypes() {
  Engine::ListClasses<StackCrossedLevelsConfigTabular, StackLevelsConfigTabular, WSCrossedLevelModel, WSLevelModel>();
}

}  // namespace Zelkin
