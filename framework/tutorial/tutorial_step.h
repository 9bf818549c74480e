#pragma once

#include "framework/tutorial/tutorial_config.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// What the owner of a component does for it, where the component has the interface for it. Null is ignored.
class TutorialComponents {
 public:
  static void Load(ITutorialComponent* component, ITutorial& tutorial, ITutorialManager* manager);
  /// Null if it needs no updates. Owners ask once, not in every frame.
  static IDeltaUpdateable<>* Updateable(ITutorialComponent* component);
  static void Dispose(ITutorialComponent* component);
};

/// Runs one action. A disabled step, or one without an action, counts as completed.
class TutorialStep final : public Engine::Object, public ITutorialStep, public ITutorialAware, public IDisposable {
 public:
  explicit TutorialStep(TutorialStepConfig config)
      : _config(std::move(config)), _updateable(TutorialComponents::Updateable(Action())) {}

  const std::string& Name() const override { return _config.Name; }
  bool IsCheckpoint() const override { return _config.IsCheckpoint; }
  ITutorialComponent* Action() const override { return _config.Action.get(); }
  bool Completed() const override { return !Action() || !_config.Enabled || Action()->Completed(); }

  void Load(ITutorial& tutorial, ITutorialManager* manager) override;
  void Start() override;
  void Reset() override;
  void Update(float elapsed) override;
  void Dispose() override { TutorialComponents::Dispose(Action()); }

 private:
  TutorialStepConfig _config;
  IDeltaUpdateable<>* _updateable;  // the action, if it needs updates
  bool _running = false;
};

}  // namespace Veltrane
