#include "engine/scene/class_list.h"
#include "game/wordstack/data/ws_level_model.h"

namespace Zelkin {

void RegisterWordstackDataTypes() {
  Engine::ListClasses<WSLevelModel, WSCrossedLevelModel, StackLevelsConfigTabular, StackCrossedLevelsConfigTabular>();
}

}  // namespace Zelkin
