/*
 * Hands the loading blocker and the padlock to the engine's list of component classes.
 */
#include "engine/scene/class_list.h"
#include "game/ui/overlays/loading_blocker_controller.h"
#include "game/ui/overlays/lock_controller.h"

namespace Zelkin {

void RegisterUiOverlaysTypes() {
  Engine::ListClasses<LoadingBlockerController, LockController>();
}

}  // namespace Zelkin
