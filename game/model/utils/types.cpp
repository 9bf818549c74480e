/*
 * Registers ParentSwaper with the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/model/utils/parent_swaper.h"

namespace Zelkin {

void RegisterModelUtilsTypes() {
  Engine::ListClasses<ParentSwaper>();
}

}  // namespace Zelkin
