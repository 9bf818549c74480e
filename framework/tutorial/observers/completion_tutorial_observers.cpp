/*
 * Reactions to the end of a tutorial: one observer completes another tutorial through the manager,
 * one raises an application event. Both look up their service when the event arrives and keep no
 * reference to it.
 */
#include "framework/tutorial/observers/completion_tutorial_observers.h"

#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

void ForceCompleteOtherTutorialObserver::Describe(Engine::TypeBuilder<ForceCompleteOtherTutorialObserver>& type) {
  type.Field("otherTutorial", &ForceCompleteOtherTutorialObserver::_otherTutorial);
}

void ForceCompleteOtherTutorialObserver::OnCompleted(ITutorial&) {
  // Sets and tests the flag in one step: a nested call finds true and leaves, and the outer call
  // clears it.
  if (std::exchange(_isForcing, true)) return;
  RunGuarded([this] { Services::Get().Resolve<ITutorialManager>()->ForceComplete(_otherTutorial.Id()); });
  _isForcing = false;
}

void TriggerMainTutorialFinishedObserver::OnCompleted(ITutorial&) {
  Services::Get().Resolve<IAppEventsInternal>()->TriggerMainTutorialFinished();
}

void LoggingTutorialObserver::Describe(Engine::TypeBuilder<LoggingTutorialObserver>& type) {
  type.Field("name", &LoggingTutorialObserver::Name);
}

}  // namespace Veltrane
