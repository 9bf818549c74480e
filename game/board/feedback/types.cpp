/*
 * Lists the component classes for board feedback with the engine, all in one call that takes them
 * as template arguments.
 */
#include "engine/scene/class_list.h"
#include "game/board/feedback/board_text_feedback_controller.h"
#include "game/board/feedback/message_system_controller.h"
#include "game/board/feedback/text_feedback_controller.h"

namespace Zelkin {

void RegisterBoardFeedbackTypes() {
  Engine::ListClasses<TextFeedbackAnimator, TextFeedbackController, BoardTextFeedbackController,
                      MessageSystemController>();
}

}  // namespace Zelkin
