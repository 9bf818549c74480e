/*
 * Registers the combo classes with the engine, in one call: the run's controller, its colours,
 * effects and messages, and the gauge.
 */
#include "engine/scene/class_list.h"
#include "game/board/combo/combo_controller.h"
#include "game/board/combo/combo_messages_controller.h"
#include "game/board/combo/combo_score_controller.h"

namespace Zelkin {

void RegisterBoardComboTypes() {
  Engine::ListClasses<ComboController, ComboColorController, ComboFxController, ComboMessagesController,
                      ComboScoreAnimator, ComboScoreController>();
}

}  // namespace Zelkin
