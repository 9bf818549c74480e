/*
 * Hands the tutorial observers, and the StringAdditionalDataSource that is declared with them, to
 * the engine's class list in one call.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/tutorial/observers/completion_tutorial_observers.h"
#include "framework/ui/tutorial/observers/event_tracker_tutorial_observer.h"

namespace Veltrane {

void RegisterUiTutorialObserversTypes() {
  Engine::ListClasses<EventTrackerTutorialObserver, ForceCompleteOtherTutorialObserver, LoggingTutorialObserver,
                      StringAdditionalDataSource, TriggerMainTutorialFinishedObserver>();
}

}  // namespace Veltrane
