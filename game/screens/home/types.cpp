/*
 * Adds the home screen's controller to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/screens/home/home_screen_controller.h"

namespace Zelkin {

void RegisterScreensHomeTypes() {
  Engine::ListClasses<HomeScreenController>();
}

}  // namespace Zelkin
