/*
 * Hands the engine's class list four concrete scene classes in one call; the singleton template is
 * not among them.
 */
#include "engine/scene/class_list.h"
#include "framework/extras/scene/enjin_object_pool.h"
#include "framework/extras/scene/game_event_raiser.h"
#include "framework/extras/scene/object_mover.h"
#include "framework/extras/scene/scene_group_action.h"

namespace Veltrane {

void RegisterExtrasSceneTypes() {
  Engine::ListClasses<EnjinObjectPool, GameEventRaiser, ObjectMover, SceneGroupAction>();
}

}  // namespace Veltrane
