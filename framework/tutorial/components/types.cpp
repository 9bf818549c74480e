#include "engine/scene/class_list.h"
#include "framework/tutorial/components/alert_tutorial_component.h"
#include "framework/tutorial/components/composite_tutorial_components.h"
#include "framework/tutorial/components/tracking_data_tutorial_component.h"
#include "framework/tutorial/components/waiting_tutorial_components.h"

namespace Veltrane {

void RegisterTutorialComponentsTypes() {
  Engine::ListClasses<AlertTutorialComponent, SequenceTutorialComponent, AllTutorialComponent, AnyTutorialComponent,
                      ListTutorialComponent, RunTutorialTutorialComponent, TrackingDataTutorialComponent,
                      BlockTutorialComponent, WaitTutorialComponent, SceneChangedTutorialComponent,
                      WhenOtherTutorialCompletesComponent>();
}

}  // namespace Veltrane
