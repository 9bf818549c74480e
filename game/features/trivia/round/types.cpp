/*
 * Passes the controller of the trivia questions panel to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/features/trivia/round/trivia_questions_panel_controller.h"

namespace Zelkin {

void RegisterFeaturesTriviaRoundTypes() {
  Engine::ListClasses<TriviaQuestionsPanelController>();
}

}  // namespace Zelkin
