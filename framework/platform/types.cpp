/*
 * Registers the hardware installer's class in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/platform/hardware_installer.h"

namespace Veltrane {

void RegisterPlatformTypes() {
  Engine::ListClasses<HardwareInstaller>();
}

}  // namespace Veltrane
