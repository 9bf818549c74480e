/*
 * Adds the environment installer and the forced-host asset to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/core/environment/backend_environments_installer.h"
#include "framework/core/environment/environment_settings.h"

namespace Veltrane {

void RegisterCoreEnvironmentTypes() {
  Engine::ListClasses<BackendEnvironmentsInstaller, EnvironmentSettings>();
}

}  // namespace Veltrane
