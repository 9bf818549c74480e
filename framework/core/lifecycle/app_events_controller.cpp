/*
 * Describes the base controller and passes the engine's pause and quit notifications on to Events,
 * which must be set by then.
 */
#include "framework/core/lifecycle/app_events_controller.h"

#include "framework/core/appevents/app_events.h"

namespace Veltrane {

void AppEventsController::Describe(Engine::TypeBuilder<AppEventsController>& type) {
  type.Base<Engine::Component>();
}

void EnjinAppEventsController::Describe(Engine::TypeBuilder<EnjinAppEventsController>& type) {
  type.Base<AppEventsController>();
}

void EnjinAppEventsController::OnPause(bool paused) {
  // No state is kept: every false counts as a return from the background.
  paused ? Events->TriggerWillGoBackground() : Events->TriggerWasOnBackground();
}

void EnjinAppEventsController::OnQuit() {
  Events->TriggerApplicationQuit();
}

}  // namespace Veltrane
