/*
 * Hands the input component classes to the engine's class list in a single call, so a class added
 * later needs both its header above and its name among the template arguments.
 */
#include "engine/scene/class_list.h"
#include "framework/extras/input/physics_raycaster_custom_sort.h"
#include "framework/extras/input/pinchable_scroll_rect.h"
#include "framework/extras/input/propagating_event_trigger.h"
#include "framework/extras/input/rotate_dragging_controller.h"
#include "framework/extras/input/scroll_helpers.h"
#include "framework/extras/input/single_button_event_handler.h"

namespace Veltrane {

void RegisterExtrasInputTypes() {
  Engine::ListClasses<InteractiveScrollableEventTrigger, PhysicsRaycasterCustomSort, PinchableScrollRect,
                      PropagatingEventTrigger, RotateDraggingController, ScrollRectElasticityDisablerBasedOnContent,
                      SingleButtonEventHandler>();
}

}  // namespace Veltrane
