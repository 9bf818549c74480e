#include "engine/scene/class_list.h"
#include "framework/ui/screens/setup/canvas_extruder.h"
#include "framework/ui/screens/setup/ui_camera_installer.h"
#include "framework/ui/screens/setup/ui_screen_manager_canvas.h"
#include "framework/ui/screens/setup/ui_screen_manager_installer.h"

namespace Veltrane {

void RegisterUiScreensSetupTypes() {
  Engine::ListClasses<UI3DTag, UICameraInstaller, UIScreenManagerCanvas, UIScreenManagerInstaller>();
}

}  // namespace Veltrane
