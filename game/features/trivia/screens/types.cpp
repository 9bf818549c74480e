/*
 * Passes the controllers of the trivia main screen and of two trivia popups to the engine's class
 * list in one call.
 */
#include "engine/scene/class_list.h"
#include "game/features/trivia/screens/trivia_end_level_popup_controller.h"
#include "game/features/trivia/screens/trivia_main_screen_controller.h"
#include "game/features/trivia/screens/trivia_pay_or_video_popup_controller.h"

namespace Zelkin {

void RegisterFeaturesTriviaScreensTypes() {
  Engine::ListClasses<TriviaEndLevelPopupController, TriviaMainScreenController, TriviaPayOrVideoPopupController>();
}

}  // namespace Zelkin
