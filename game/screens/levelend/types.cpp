/*
 * Names the level end's component classes to the engine in a single call, gathered in one place
 * instead of in the classes' own source files.
 */
#include "engine/scene/class_list.h"
#include "game/screens/levelend/background_reward_controller.h"
#include "game/screens/levelend/chapter_controllers.h"
#include "game/screens/levelend/generic_level_end_screen_controller.h"
#include "game/screens/levelend/level_end_screen_controller.h"
#include "game/screens/levelend/theme_unlock_screen_controller.h"
#include "game/screens/levelend/tile_reward_popup_controller.h"
#include "game/screens/levelend/unlock_progress_controller.h"

namespace Zelkin {

// The classes are passed as template arguments, so they are given as types, not objects; the order
// is alphabetical, which makes an entry easy to find.
void RegisterScreensLevelendTypes() {
  Engine::ListClasses<BackgroundRewardController, ChapterEndScreenController, ChapterProgressController,
                      ChapterRewardController, GenericLevelEndScreenController, LevelEndPlayButtonController,
                      LevelEndScreenController, ThemeProgressController, ThemeUnlockScreenController,
                      TileRewardPopupController, TileRewardProgressController>();
}

}  // namespace Zelkin
