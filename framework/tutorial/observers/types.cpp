/*
 * Lists the observers and the data source that have a Describe; the two syncing observers are
 * absent, as TutorialFactory creates them in code from a tutorial's flags.
 */
#include "engine/scene/class_list.h"
#include "framework/tutorial/observers/completion_tutorial_observers.h"
#include "framework/tutorial/observers/event_tracker_tutorial_observer.h"

namespace Veltrane {

void RegisterTutorialObserversTypes() {
  Engine::ListClasses<ForceCompleteOtherTutorialObserver, TriggerMainTutorialFinishedObserver, LoggingTutorialObserver,
                      StringAdditionalDataSource, EventTrackerTutorialObserver>();
}

}  // namespace Veltrane
