/*
 * Registers the installer of the screen manager's services as an engine class.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/screens/setup/ui_screen_manager_installer.h"

namespace Veltrane {

void RegisterUiScreensSetupTypes() {
  Engine::ListClasses<UIScreenManagerInstaller>();
}

}  // namespace Veltrane
