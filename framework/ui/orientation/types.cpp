#include "engine/scene/class_list.h"
#include "framework/ui/orientation/orientation_components.h"

namespace Veltrane {

void RegisterUiOrientationTypes() {
  Engine::ListClasses<DeviceOrientationHandlerInstaller, DeviceOrientationSceneGroup, OrientationSpriteSetter,
                      OrientationToggle, OrientationVisibilitySetter>();
}

}  // namespace Veltrane
