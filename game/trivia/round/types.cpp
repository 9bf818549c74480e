#include "engine/scene/class_list.h"
#include "game/trivia/round/trivia_questions_panel_controller.h"

namespace Zelkin {

void RegisterTriviaRoundTypes() {
  Engine::ListClasses<TriviaQuestionsPanelController>();
}

}  // namespace Zelkin
