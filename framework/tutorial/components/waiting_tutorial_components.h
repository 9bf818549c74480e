/*
 * Declares components that differ in how they learn that a wait is over. The timer adds up its
 * updates, the block never ends, and the other two need no updates: they set the inherited flag
 * from an event that they hear between Start and Reset.
 */
#pragma once

#include "framework/core/scenes/scene_group.h"
#include "framework/core/services/services.h"
#include "framework/tutorial/components/base_tutorial_component.h"
#include "framework/tutorial/tutorial_config.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Never completes.
class BlockTutorialComponent final : public Engine::Object, public IUpdateableTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<BlockTutorialComponent>& type);
  void Start() override {}
  void Update(float) override {}
  bool Completed() const override { return false; }
  void Reset() override {}
};

/// As a trigger it counts only while no tutorial is active.
class WaitTutorialComponent final : public Engine::Object, public IUpdateableTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<WaitTutorialComponent>& type);
  void Start() override { Reset(); }
  // With a time of 1 and updates of 0.4, the counter goes 0.4, 0.8, 1.2 and the third update
  // completes the wait.
  void Update(float elapsed) override { _counter += elapsed; }
  // A time of zero or less is over as soon as it starts.
  bool Completed() const override { return _counter >= _time; }
  void Reset() override { _counter = 0; }

 private:
  float _time = 1, _counter = 0;  // seconds
};

/// Waits for a change of the active scene. A scene without a name stands for any.
class SceneChangedTutorialComponent final : public BaseTutorialComponent, public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<SceneChangedTutorialComponent>& type);
  void Start() override;
  void Reset() override;
  void Dispose() override;

 private:
  void OnSceneChanged(const std::string& oldScene, const std::string& newScene);

  bool _checkNewSceneWhenStart = false;  // until it has matched once
  SceneField _newScene;
  // Has no effect while the old scene has no name.
  bool _checkOldScene = true;
  SceneField _oldScene;
};

// Completes at its start if the other tutorial is already recorded as completed. It needs no
// Dispose, as the manager holds its observers weakly.
class WhenOtherTutorialCompletesComponent final : public BaseTutorialComponent, public ITutorialObserver {
 public:
  static void Describe(Engine::TypeBuilder<WhenOtherTutorialCompletesComponent>& type);
  void Start() override;
  void Reset() override;
  void OnCompleted(ITutorial& tutorial) override;

 private:
  // Its Id() is compared with the name of the tutorial that completes.
  ITutorialConfigReference _otherTutorial;
  // Resolved anew at each start, and kept so that Reset can stop observing.
  Engine::Ref<ITutorialManager> _tutorialManager;
};

}  // namespace Veltrane
