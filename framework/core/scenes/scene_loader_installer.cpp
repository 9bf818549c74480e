/*
 * Registers the scene loader with the container under its interface, so other services ask for
 * ISceneLoader and do not depend on the class that implements it.
 */
#include "framework/core/scenes/scene_loader_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/core/scenes/scene_loader.h"

namespace Veltrane {

void SceneLoaderInstaller::Describe(Engine::TypeBuilder<SceneLoaderInstaller>& type) {
  type.Base<Installer>().Mark(InstallerUsage{InstallerOptions::GlobalByDefault}).Mark(InstallerCategory{"Core"});
}

void SceneLoaderInstaller::InstallBindings(IBindingContainer& container) {
  Bind<ISceneLoader>(container).ToSingle<SceneLoader>();
}

}  // namespace Veltrane
