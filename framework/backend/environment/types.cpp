/*
 * Enters the installer of the backend environments and its settings class into the engine's class
 * list with one call.
 */
#include "engine/scene/class_list.h"
#include "framework/backend/environment/backend_environments_installer.h"
#include "framework/backend/environment/environment_settings.h"

namespace Veltrane {

void RegisterBackendEnvironmentTypes() {
  Engine::ListClasses<BackendEnvironmentsInstaller, EnvironmentSettings>();
}

}  // namespace Veltrane
