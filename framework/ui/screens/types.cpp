#include "engine/scene/class_list.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"

namespace Veltrane {

void RegisterUiScreensTypes() {
  Engine::ListClasses<UIScreen, UIScreenManager, UIScreenManagerHandler>();
}

}  // namespace Veltrane
