#include "engine/scene/class_list.h"
#include "framework/core/services/services.h"

namespace Veltrane {

void RegisterCoreServicesTypes() {
  Engine::ListClasses<Installer, GlobalDependencyConfigurer, DependencyConfigurer>();
}

}  // namespace Veltrane
