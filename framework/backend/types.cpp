#include "engine/scene/class_list.h"
#include "framework/backend/local_backend_installer.h"

namespace Veltrane {

void RegisterBackendTypes() {
  Engine::ListClasses<LocalBackendInstaller>();
}

}  // namespace Veltrane
