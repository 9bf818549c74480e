#include "engine/scene/class_list.h"
#include "game/features/themes/screens/theme_background_screen_controller.h"
#include "game/features/themes/screens/theme_unlock_screen_controller.h"
#include "game/features/themes/screens/tile_reward_popup_controller.h"
#include "game/features/themes/screens/unlock_progress_controller.h"

namespace Zelkin {

void RegisterFeaturesThemesScreensTypes() {
  Engine::ListClasses<ThemeBackgroundScreenController, ThemeProgressController, ThemeUnlockScreenController,
                      TileRewardPopupController, TileRewardProgressController>();
}

}  // namespace Zelkin
