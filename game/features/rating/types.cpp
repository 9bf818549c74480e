/*
 * Lists the component of the rating popup with the engine's classes.
 */
#include "engine/scene/class_list.h"
#include "game/features/rating/game_app_rater_popup_controller.h"

namespace Zelkin {

void RegisterFeaturesRatingTypes() {
  Engine::ListClasses<GameAppRaterPopupController>();
}

}  // namespace Zelkin
