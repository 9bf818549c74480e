#include "engine/scene/class_list.h"
#include "framework/ui/input/event_systems_installer.h"
#include "framework/ui/input/input_modules.h"
#include "framework/ui/input/physics_raycaster_custom_sort.h"
#include "framework/ui/input/propagating_event_trigger.h"
#include "framework/ui/input/single_button_event_handler.h"

namespace Veltrane {

void RegisterUiInputTypes() {
  Engine::ListClasses<EnjinCopyStandaloneInputModule, EventSystemsInstaller, PhysicsRaycasterCustomSort,
                      PixelDragThresholdCorrector, PropagatingEventTrigger, QVStandaloneInputModule,
                      SingleButtonEventHandler>();
}

}  // namespace Veltrane
