/*
 * Registers the four concrete screen components with the engine's class list in one call.
 */
#include "engine/scene/class_list.h"
#include "game/extras/simple_screens.h"

namespace Zelkin {

void RegisterExtrasTypes() {
  Engine::ListClasses<PallomarScreenController, ScreenToLoadOnStart, SplashScreenController, WSShopController>();
}

}  // namespace Zelkin
