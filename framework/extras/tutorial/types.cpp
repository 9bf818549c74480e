/*
 * Lists the two tutorial step classes of the extras with the engine in one call.
 */
#include "engine/scene/class_list.h"
#include "framework/extras/tutorial/alert_tutorial_component.h"
#include "framework/extras/tutorial/tracking_data_tutorial_component.h"

namespace Veltrane {

void RegisterExtrasTutorialTypes() {
  Engine::ListClasses<AlertTutorialComponent, TrackingDataTutorialComponent>();
}

}  // namespace Veltrane
