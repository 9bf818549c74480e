/*
 * Lists the two controllers of the trivia screens with the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/trivia/screens/trivia_end_level_popup_controller.h"
#include "game/trivia/screens/trivia_main_screen_controller.h"

namespace Zelkin {

void RegisterTriviaScreensTypes() {
  Engine::ListClasses<TriviaEndLevelPopupController, TriviaMainScreenController>();
}

}  // namespace Zelkin
