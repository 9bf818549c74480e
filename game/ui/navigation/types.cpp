/*
 * Hands the two navigation components to the engine's class list; BackButtonManager is not a
 * component and is not listed here.
 */
#include "engine/scene/class_list.h"
#include "game/ui/navigation/coming_soon_popup_controller.h"
#include "game/ui/navigation/home_screen_loader.h"

namespace Zelkin {

void RegisterUiNavigationTypes() {
  Engine::ListClasses<ComingSoonPopupController, HomeScreenLoader>();
}

}  // namespace Zelkin
