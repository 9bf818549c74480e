/*
 * Lists the bonus word button and popup with the engine in a single call.
 */
#include "engine/scene/class_list.h"
#include "game/features/bonuswords/bonus_word_button_controller.h"
#include "game/features/bonuswords/bonus_word_popup_controller.h"

namespace Zelkin {

void RegisterFeaturesBonuswordsTypes() {
  Engine::ListClasses<BonusWordButtonController, BonusWordPopupController>();
}

}  // namespace Zelkin
