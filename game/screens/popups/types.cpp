/*
 * Hands the three popup controllers to the engine's class list in one call, made when
 * RegisterScreensPopupsTypes runs.
 */
#include "engine/scene/class_list.h"
#include "game/screens/popups/coming_soon_popup_controller.h"
#include "game/screens/popups/confirmation_popup_controller.h"
#include "game/screens/popups/support_confirmation_popup_controller.h"

namespace Zelkin {

void RegisterScreensPopupsTypes() {
  Engine::ListClasses<ComingSoonPopupController, ConfirmationPopupController, SupportConfirmationPopupController>();
}

}  // namespace Zelkin
