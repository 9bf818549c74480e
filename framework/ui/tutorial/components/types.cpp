/*
 * Hands the tutorial components declared in the included headers to the engine's class list in one
 * call.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/tutorial/components/alert_tutorial_component.h"
#include "framework/ui/tutorial/components/composite_tutorial_components.h"
#include "framework/ui/tutorial/components/tracking_data_tutorial_component.h"
#include "framework/ui/tutorial/components/waiting_tutorial_components.h"

namespace Veltrane {

void RegisterUiTutorialComponentsTypes() {
  // The names are in alphabetical order, so a new component has one place to go, and it needs its
  // header included above.
  Engine::ListClasses<AlertTutorialComponent, AllTutorialComponent, AnyTutorialComponent, BlockTutorialComponent,
                      ListTutorialComponent, RunTutorialTutorialComponent, SceneChangedTutorialComponent,
                      SequenceTutorialComponent, TrackingDataTutorialComponent, WaitTutorialComponent,
                      WhenOtherTutorialCompletesComponent>();
}

}  // namespace Veltrane
