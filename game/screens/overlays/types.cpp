/*
 * Names the two overlay components, the loading blocker and the lock, to the engine.
 */
#include "engine/scene/class_list.h"
#include "game/screens/overlays/loading_blocker_controller.h"
#include "game/screens/overlays/lock_controller.h"

namespace Zelkin {

void RegisterScreensOverlaysTypes() {
  Engine::ListClasses<LoadingBlockerController, LockController>();
}

}  // namespace Zelkin
