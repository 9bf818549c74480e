/*
 * Hands both confirmation popups, the general one and the one for support, to the engine's class
 * list.
 */
#include "engine/scene/class_list.h"
#include "game/ui/popups/confirmation_popup_controller.h"
#include "game/ui/popups/support_confirmation_popup_controller.h"

namespace Zelkin {

void RegisterUiPopupsTypes() {
  Engine::ListClasses<ConfirmationPopupController, SupportConfirmationPopupController>();
}

}  // namespace Zelkin
