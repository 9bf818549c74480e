#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/asset.h"

namespace Veltrane {

/// Refers to a scene. In a file it is just the name: "main".
class SceneField {
 public:
  static void Describe(Engine::TypeBuilder<SceneField>& type);
  SceneField() = default;
  explicit SceneField(std::string sceneName) : _sceneName(std::move(sceneName)) {}

  const std::string& SceneName() const { return _sceneName; }
  operator const std::string&() const { return _sceneName; }

 private:
  std::string _sceneName;
};

/// What ISceneLoader loads.
class SceneGroupBase : public Engine::Asset {
 public:
  static void Describe(Engine::TypeBuilder<SceneGroupBase>& type);
  ~SceneGroupBase() override = 0;  // an asset must name its class
};

/// Scenes loaded together: the main one replaces all loaded scenes, then the others are added in order.
class SceneGroup : public SceneGroupBase {
 public:
  static void Describe(Engine::TypeBuilder<SceneGroup>& type);
  SceneGroup() = default;
  SceneGroup(SceneField mainScene, std::vector<SceneField> sceneNames)
      : SceneNames(std::move(sceneNames)), _mainScene(std::move(mainScene)) {}

  virtual SceneField MainScene() const { return _mainScene; }
  virtual void SetMainScene(SceneField scene) { _mainScene = std::move(scene); }

  std::vector<SceneField> SceneNames;
  bool LoadAsync = false;

 private:
  SceneField _mainScene;
};

/// A group, and a loading scene shown during the transition to it.
class LoadingSceneGroup : public SceneGroupBase {
 public:
  static void Describe(Engine::TypeBuilder<LoadingSceneGroup>& type);
  LoadingSceneGroup() = default;
  LoadingSceneGroup(SceneField loadingScene, std::shared_ptr<SceneGroup> scenesToLoad)
      : _loadingScene(std::move(loadingScene)), _scenesToLoad(std::move(scenesToLoad)) {}

  const SceneField& LoadingScene() const { return _loadingScene; }
  const std::vector<SceneField>& ScenesToKeep() const { return _scenesToKeep; }
  const std::shared_ptr<SceneGroup>& ScenesToLoad() const { return _scenesToLoad; }

 private:
  SceneField _loadingScene;
  std::vector<SceneField> _scenesToKeep;
  std::shared_ptr<SceneGroup> _scenesToLoad;
};

}  // namespace Veltrane
