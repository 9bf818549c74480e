#include "engine/scene/class_list.h"
#include "framework/ui/gestures/gesture_detector.h"
#include "framework/ui/gestures/pinchable_scroll_rect.h"
#include "framework/ui/gestures/rotate_dragging_controller.h"
#include "framework/ui/gestures/scroll_helpers.h"

namespace Veltrane {

void RegisterUiGesturesTypes() {
  Engine::ListClasses<EnjinGestureDetector, GestureDetectorInstaller, InteractiveScrollableEventTrigger,
                      PinchableScrollRect, RotateDraggingController, ScrollRectElasticityDisablerBasedOnContent>();
}

}  // namespace Veltrane
