/*
 * Passes the life of a tutorial on to its components and runs one action per step. A component
 * takes part in loading, updating or disposal if a cast finds the matching interface. In a step,
 * _running records that the action was started and still needs a reset.
 */
#include "framework/tutorial/tutorial_step.h"

namespace Veltrane {

void TutorialComponents::Load(ITutorialComponent* component, ITutorial& tutorial, ITutorialManager* manager) {
  if (auto* aware = dynamic_cast<ITutorialAware*>(component)) aware->Load(tutorial, manager);
  if (auto* aware = dynamic_cast<ITutorialManagerAware*>(component)) aware->Load(manager);
}

IDeltaUpdateable<>* TutorialComponents::Updateable(ITutorialComponent* component) {
  return dynamic_cast<IDeltaUpdateable<>*>(component);
}

void TutorialComponents::Dispose(ITutorialComponent* component) {
  if (auto* disposable = dynamic_cast<IDisposable*>(component)) disposable->Dispose();
}

void TutorialStep::Load(ITutorial& tutorial, ITutorialManager* manager) {
  TutorialComponents::Load(Action(), tutorial, manager);
}

void TutorialStep::Start() {
  if (!_config.Enabled) return;
  // Starting a running step again resets its action first, so the action is not started twice in a
  // row.
  Reset();
  _running = true;  // first: the action's start may end the tutorial, which then has to reset it
  if (Action()) Action()->Start();
}

void TutorialStep::Reset() {
  // The flag is cleared before the call, so a reset that comes back here from the action does
  // nothing.
  if (std::exchange(_running, false) && Action()) Action()->Reset();
}

void TutorialStep::Update(float elapsed) {
  if (Completed()) return;
  // Starts a step that was never started, or was reset, on its next update.
  if (!_running) Start();
  if (_updateable) _updateable->Update(elapsed);
}

}  // namespace Veltrane
