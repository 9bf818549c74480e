/*
 * Lists the theme background's component class for the engine.
 */
#include "engine/scene/class_list.h"
#include "game/features/themes/screens/theme_background_screen_controller.h"

namespace Zelkin {

void RegisterFeaturesThemesScreensTypes() {
  Engine::ListClasses<ThemeBackgroundScreenController>();
}

}  // namespace Zelkin
