/*
 * Watches the number of touches on each update and reports a pinch as a start, moves and an end;
 * the installer binds the interface to the component that does this.
 */
#include "framework/ui/gestures/gesture_detector.h"

#include "engine/input/input.h"
#include "framework/core/services/engine_bindings.h"

namespace Veltrane {

void EnjinGestureDetector::OnAwake() {
  Engine::Input::Get().IsMultiTouch = true;
}

void EnjinGestureDetector::OnUpdate() {
  if (OnPinch.IsEmpty()) return;
  const std::vector<Engine::Touch>& touches = Engine::Input::Get().Touches();
  // Exactly two touches count, so a third finger ends the pinch and lifting it starts a new one.
  const bool wasPinching = std::exchange(_isPinching, touches.size() == 2);
  if (_isPinching) {
    if (!wasPinching) OnPinchStart.Raise(touches[0].Position, touches[1].Position);
    OnPinch.Raise(touches[0].Position, touches[1].Position);
  } else if (wasPinching) {
    OnPinchEnd.Raise();
  }
}

void GestureDetectorInstaller::InstallBindings(IBindingContainer& container) {
  BindEnjinComponent<EnjinGestureDetector>(container).ToRootSceneObject();
  Bind<IGestureDetector>(container).ToLookup<EnjinGestureDetector>();
}

}  // namespace Veltrane
