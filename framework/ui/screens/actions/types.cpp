#include "engine/scene/class_list.h"
#include "framework/ui/screens/actions/ui_interaction_blocker.h"
#include "framework/ui/screens/actions/ui_screen_action.h"
#include "framework/ui/screens/actions/ui_screen_listener.h"

namespace Veltrane {

void RegisterUiScreensActionsTypes() {
  Engine::ListClasses<UIInteractionBlockerInstaller, UIInteractionBlockerAction, UIScreenAction, UIScreenListener>();
}

}  // namespace Veltrane
