#pragma once

#include "framework/tutorial/tutorial_observers.h"
#include "framework/tutorial/tutorial_step.h"

namespace Veltrane {

/// Waits for its trigger, then runs its steps in order, at most one change of step a frame.
/// Components and observers may reset it while they are called.
class Tutorial final : public Engine::Object, public ITutorial, public ITutorialManagerAware, public IDisposable {
 public:
  enum class StateType { Stopped, Waiting, Running, Completed };

  Tutorial(const TutorialConfig& config, bool completed);

  bool Enabled;

  const std::string& Name() const override { return _name; }
  bool Repeatable() const override { return _repeatable; }
  bool Completed() const override { return _state == StateType::Completed; }
  StateType State() const { return _state; }
  bool TriggerAllowed() const { return !_manager || !_manager->HasActive(); }

  void AddObserver(ITutorialObserver* observer) override { _observers.Add(observer); }
  void RemoveObserver(ITutorialObserver* observer) override { _observers.Remove(observer); }
  /// An observer that lives as long as the tutorial.
  void AdoptObserver(std::shared_ptr<ITutorialObserver> observer);

  void Load(ITutorialManager* manager) override;
  void Start() override;
  void Update(float elapsed) override;
  bool Run(const std::string& stepName) override;
  void Reset() override;
  void Dispose() override;

 private:
  void Stop();
  void UpdateTrigger(float elapsed);
  void UpdateStep(float elapsed);
  /// Ends the active step and starts the one at that index, or completes beyond the last. True when a step started.
  bool GoToStep(int index);
  void EndActiveStep();
  void ReportCheckpoint();
  int StepCount() const { return static_cast<int>(_steps.size()); }

  std::string _name;
  bool _repeatable;
  std::shared_ptr<ITutorialComponent> _trigger;
  IDeltaUpdateable<>* _updateableTrigger;  // the trigger, if it needs updates
  std::vector<std::shared_ptr<TutorialStep>> _steps;
  TutorialObservers _observers;
  std::vector<std::shared_ptr<ITutorialObserver>> _adopted;
  Engine::Ref<ITutorialManager> _manager;

  StateType _state;
  std::shared_ptr<TutorialStep> _activeStep;
  int _activeStepIndex = -1;
  int _checkpointIndex = -1;  // the last one reached in this run
  int _moves = 0;             // counts stops and changes of step, so that a caller sees that a callee made one
};

}  // namespace Veltrane
