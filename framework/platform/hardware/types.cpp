#include "engine/scene/class_list.h"
#include "framework/platform/hardware/app_store_settings.h"

namespace Veltrane {

void RegisterPlatformHardwareTypes() {
  Engine::ListClasses<AppStoreSettings>();
}

}  // namespace Veltrane
