#include "engine/scene/class_list.h"
#include "framework/platform/hardware/app_store_settings.h"
#include "framework/platform/hardware/hardware_installer.h"

namespace Veltrane {

void RegisterPlatformHardwareTypes() {
  Engine::ListClasses<HardwareInstaller, AppStoreSettings>();
}

}  // namespace Veltrane
