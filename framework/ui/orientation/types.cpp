#include "engine/scene/class_list.h"
#include "framework/ui/orientation/device_orientation_handler.h"

namespace Veltrane {

void RegisterUiOrientationTypes() {
  Engine::ListClasses<DeviceOrientationHandlerInstaller>();
}

}  // namespace Veltrane
