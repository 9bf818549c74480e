/*
 * Adds the pinch detector and its installer to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/gestures/gesture_detector.h"

namespace Veltrane {

void RegisterUiGesturesTypes() {
  Engine::ListClasses<EnjinGestureDetector, GestureDetectorInstaller>();
}

}  // namespace Veltrane
