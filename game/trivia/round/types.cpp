/*
 * Adds the round's component classes to the engine's class list; a new component of the round
 * belongs in this call too.
 */
#include "engine/scene/class_list.h"
#include "game/trivia/round/related_word_controller.h"
#include "game/trivia/round/trivia_pay_or_video_popup_controller.h"
#include "game/trivia/round/trivia_questions_panel_controller.h"

namespace Zelkin {

void RegisterTriviaRoundTypes() {
  Engine::ListClasses<RelatedWordController, TriviaPayOrVideoPopupController, TriviaQuestionsPanelController>();
}

}  // namespace Zelkin
