/*
 * Asks the scene loader service to load the configured group, from OnStart if the flag is set or
 * through the Run operation. When no loader resolves, Run returns without loading.
 */
#include "framework/extras/scene/scene_group_action.h"

#include "framework/core/scenes/scene_loader.h"
#include "framework/core/services/services.h"

namespace Veltrane {

void SceneGroupAction::Describe(Engine::TypeBuilder<SceneGroupAction>& type) {
  type.Base<Engine::Component>()
      .Field("sceneGroup", &SceneGroupAction::_sceneGroup)
      .Field("runOnStart", &SceneGroupAction::_runOnStart)
      .Operation("Run", &SceneGroupAction::Run);
}

void SceneGroupAction::OnStart() {
  if (_runOnStart) Run();
}

void SceneGroupAction::Run() {
  if (ISceneLoader* loader = Services::Get().Resolve<ISceneLoader>()) loader->Load(_sceneGroup);
}

}  // namespace Veltrane
