#include "engine/scene/class_list.h"
#include "framework/core/services/base_installer.h"
#include "framework/core/services/services.h"

namespace Veltrane {

void RegisterCoreServicesTypes() {
  Engine::ListClasses<BaseInstaller, DependencyConfigurer, GlobalDependencyConfigurer, Installer>();
}

}  // namespace Veltrane
