/*
 * Takes one tutorial through its states: stopped, waiting for its trigger, running its steps,
 * completed. Update polls the trigger while waiting and the active step while running, and
 * GoToStep makes each move and tells the observers. Steps and observers may call back in the
 * middle of a move, so each move and each stop raises _moves; code that finds the number changed
 * gives up and leaves the newer state alone.
 */
#include "framework/tutorial/tutorial.h"

#include "framework/util/log/log.h"

namespace Veltrane {

// _updateableTrigger is derived from _trigger, so _trigger must be declared before it in the
// class. A tutorial created as completed restarts at its first update if it is repeatable.
Tutorial::Tutorial(const TutorialConfig& config, bool completed)
    : Enabled(config.Enabled),
      _name(config.TutorialName),
      _repeatable(config.Repeatable),
      _trigger(config.Trigger),
      _updateableTrigger(TutorialComponents::Updateable(_trigger.get())),
      _state(completed ? StateType::Completed : StateType::Stopped) {
  LogI("[Tutorial] Adding: " + _name);
  if (!config.Steps.empty()) LogI("===> Amount steps: " + Engine::ToText(config.Steps.size()));
  for (const TutorialStepConfig& step : config.Steps) {
    LogI("========> Adding step: " + step.StepsListName());
    _steps.push_back(std::make_shared<TutorialStep>(step));
  }
  for (const TutorialObserverConfig& observer : config.Observers) AdoptObserver(observer.Observer);
}

void Tutorial::AdoptObserver(std::shared_ptr<ITutorialObserver> observer) {
  // The observer list gets a raw pointer; the shared one in _adopted keeps the observer alive.
  AddObserver(observer.get());
  _adopted.push_back(std::move(observer));
}

void Tutorial::Load(ITutorialManager* manager) {
  _manager = manager;
  TutorialComponents::Load(_trigger.get(), *this, manager);
  for (const auto& step : _steps) step->Load(*this, manager);
}

void Tutorial::Start() {
  if (!Enabled) return;
  if (_state != StateType::Waiting) {
    Stop();
    _state = StateType::Waiting;
    if (_trigger) _trigger->Start();
  }
  // TriggerAllowed may refuse this; the tutorial then stays waiting, and UpdateTrigger tries again
  // at each update.
  if (!_trigger) GoToStep(0);
}

void Tutorial::Update(float elapsed) {
  if (!Enabled) return;
  if (_state == StateType::Completed && _repeatable) {
    Start();
  } else if (_state == StateType::Waiting) {
    UpdateTrigger(elapsed);
  } else if (_state == StateType::Running) {
    UpdateStep(elapsed);
  }
}

void Tutorial::UpdateTrigger(float elapsed) {
  if (_trigger) {
    if (_updateableTrigger && TriggerAllowed() && !_trigger->Completed()) _updateableTrigger->Update(elapsed);
    // The state is checked again because the trigger's update may have started or stopped the
    // tutorial.
    if (_state != StateType::Waiting || !TriggerAllowed() || !_trigger->Completed()) return;
    _trigger->Reset();
  }
  GoToStep(0);
}

void Tutorial::UpdateStep(float elapsed) {
  const int moves = _moves;
  const std::shared_ptr<TutorialStep> step = _activeStep;
  if (step) step->Update(elapsed);
  // If the step's own update has moved the tutorial, say to index 3, going on from here could skip
  // to 4.
  if (moves == _moves && (!step || step->Completed())) GoToStep(_activeStepIndex + 1);
}

bool Tutorial::Run(const std::string& stepName) {
  const auto found =
      std::ranges::find_if(_steps, [&](auto& step) { return stepName.empty() || step->Name() == stepName; });
  if (found == _steps.end()) return false;
  const int index = static_cast<int>(found - _steps.begin());
  if (index == _activeStepIndex) return true;
  // Going back, or running again after completion, needs a repeatable tutorial. From index 2 a
  // non-repeatable one can go to 3 but not to 1.
  if ((index < _activeStepIndex || Completed()) && !_repeatable) return false;
  if (_state != StateType::Running && !TriggerAllowed()) return false;
  if (!_activeStep && _trigger) _trigger->Reset();
  return GoToStep(index);
}

// Observers hear of a move in this order: OnStepCompleted for the old step, then OnCompleted past
// the last step, or else OnTriggered if the tutorial was not running, OnCheckpointReached and
// OnStepStarted.
bool Tutorial::GoToStep(int index) {
  if (index < StepCount() && _state != StateType::Running && !TriggerAllowed()) return false;
  const int moves = ++_moves;
  EndActiveStep();
  if (moves != _moves) return false;
  _activeStepIndex = index;
  if (index >= StepCount()) {
    _state = StateType::Completed;
    _observers.Notify(&ITutorialObserver::OnCompleted, *this);
    // False means that no step has begun, not that the move failed.
    return false;
  }
  if (_state != StateType::Running) _observers.Notify(&ITutorialObserver::OnTriggered, *this);
  if (moves != _moves) return false;
  _state = StateType::Running;
  ReportCheckpoint();
  if (moves != _moves) return false;
  const std::shared_ptr<TutorialStep> step = _activeStep = _steps[static_cast<std::size_t>(index)];
  step->Start();
  if (moves == _moves) _observers.Notify(&ITutorialObserver::OnStepStarted, *this, *step);
  return true;
}

void Tutorial::EndActiveStep() {
  // Taken out before notifying, so that a nested move cannot end the same step twice. A step left
  // early is reset without OnStepCompleted.
  const std::shared_ptr<TutorialStep> step = std::exchange(_activeStep, nullptr);
  if (!step) return;
  if (step->Completed()) _observers.Notify(&ITutorialObserver::OnStepCompleted, *this, *step);
  step->Reset();
}

void Tutorial::ReportCheckpoint() {
  // Searches backwards and reports only the latest new checkpoint. With checkpoints at 1 and 3 and
  // none reported, a jump to 4 reports 3; the move to 5 then looks at 5 and 4 and reports nothing.
  for (int index = _activeStepIndex; index > _checkpointIndex; --index) {
    const std::shared_ptr<TutorialStep> step = _steps[static_cast<std::size_t>(index)];
    if (!step->IsCheckpoint()) continue;
    _checkpointIndex = index;
    return _observers.Notify(&ITutorialObserver::OnCheckpointReached, *this, step->Name());
  }
}

void Tutorial::Stop() {
  ++_moves;
  const StateType former = std::exchange(_state, StateType::Stopped);
  _activeStepIndex = _checkpointIndex = -1;
  if (const auto step = std::exchange(_activeStep, nullptr)) step->Reset();
  // Only a waiting tutorial still has its trigger started; the ways into a step reset it
  // beforehand.
  if (former == StateType::Waiting && _trigger) _trigger->Reset();
}

void Tutorial::Reset() {
  // Observers are told while state and active step are still in place; Stop itself notifies
  // nobody.
  _observers.Notify(&ITutorialObserver::OnReset, *this);
  Stop();
}

void Tutorial::Dispose() {
  Stop();
  TutorialComponents::Dispose(_trigger.get());
  for (const auto& step : std::exchange(_steps, {})) step->Dispose();
  _observers.Clear();
}

}  // namespace Veltrane
