/*
 * Registers UICameraInstaller as an engine class; UICameraHandler is not listed.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/screens/camera/ui_camera_installer.h"

namespace Veltrane {

void RegisterUiScreensCameraTypes() {
  Engine::ListClasses<UICameraInstaller>();
}

}  // namespace Veltrane
