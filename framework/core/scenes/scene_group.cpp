/*
 * Describes the fields of the scene reference and the scene groups to the engine, so that they can
 * be read from files.
 */
#include "framework/core/scenes/scene_group.h"

#include "engine/object/record.h"

namespace Veltrane {

void SceneField::Describe(Engine::TypeBuilder<SceneField>& type) {
  type.Field("sceneName", &SceneField::_sceneName).Short("sceneName");
}

// The destructor is pure virtual but still needs a body, because derived destructors call it.
SceneGroupBase::~SceneGroupBase() = default;

void SceneGroupBase::Describe(Engine::TypeBuilder<SceneGroupBase>& type) {
  type.Base<Engine::Asset>();
}

void SceneGroup::Describe(Engine::TypeBuilder<SceneGroup>& type) {
  // The key MainScene leads to the same member as mainScene, so files with either spelling can be
  // read.
  type.Base<SceneGroupBase>()
      .Field("mainScene", &SceneGroup::_mainScene)
      .Field("sceneNames", &SceneGroup::SceneNames)
      .Field("loadAsync", &SceneGroup::LoadAsync)
      .Field("MainScene", &SceneGroup::_mainScene, Engine::FormerName());
}

void LoadingSceneGroup::Describe(Engine::TypeBuilder<LoadingSceneGroup>& type) {
  type.Base<SceneGroupBase>()
      .Field("loadingScene", &LoadingSceneGroup::_loadingScene)
      .Field("scenesToKeep", &LoadingSceneGroup::_scenesToKeep)
      .Field("scenesToLoad", &LoadingSceneGroup::_scenesToLoad);
}

}  // namespace Veltrane
