#pragma once

#include "engine/scene/component.h"
#include "framework/core/scenes/scene_group.h"

namespace Veltrane {

/// Loads a scene group, at its start or from a button.
class SceneGroupAction final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SceneGroupAction>& type);
  void Run();

 protected:
  void OnStart() override;

 private:
  std::shared_ptr<SceneGroupBase> _sceneGroup;
  bool _runOnStart = false;
};

}  // namespace Veltrane
