/*
 * Adds the scene group classes and the scene loader's installer to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/core/scenes/scene_group.h"
#include "framework/core/scenes/scene_loader_installer.h"

namespace Veltrane {

void RegisterCoreScenesTypes() {
  Engine::ListClasses<SceneGroup, LoadingSceneGroup, SceneLoaderInstaller>();
}

}  // namespace Veltrane
