/*
 * Hands the scene helper ParentSwaper to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/ui/scene/parent_swaper.h"

namespace Zelkin {

void RegisterUiSceneTypes() {
  Engine::ListClasses<ParentSwaper>();
}

}  // namespace Zelkin
