#include "engine/scene/class_list.h"
#include "game/screens/levelend/chapter_controllers.h"
#include "game/screens/levelend/generic_level_end_screen_controller.h"
#include "game/screens/levelend/level_end_screen_controller.h"

namespace Zelkin {

void RegisterScreensLevelendTypes() {
  Engine::ListClasses<ChapterEndScreenController, ChapterProgressController, GenericLevelEndScreenController,
                      LevelEndPlayButtonController, LevelEndScreenController>();
}

}  // namespace Zelkin
