#include "engine/scene/class_list.h"
#include "game/screens/home/home_screen_controller.h"
#include "game/screens/home/simple_screens.h"

namespace Zelkin {

void RegisterScreensHomeTypes() {
  Engine::ListClasses<HomeScreenController, PallomarScreenController, ScreenToLoadOnStart, SplashScreenController,
                      WSShopController>();
}

}  // namespace Zelkin
