/*
 * Turns an object while the pointer drags, and can ease it back after the release. Pointer down,
 * up and click are handed on to an object above in every case. A drag is either handed on or used
 * for turning; OnBeginDrag decides this once from how long the pointer was held, and OnDrag and
 * OnEndDrag keep to it.
 */
#include "framework/extras/input/rotate_dragging_controller.h"

#include "engine/frame/loop.h"
#include "engine/motion/transform_tweens.h"
#include "framework/extras/input/propagating_event_trigger.h"

namespace Veltrane {

using Engine::PointerData;

void RotateDraggingController::Describe(Engine::TypeBuilder<RotateDraggingController>& type) {
  type.Base<Engine::Component>()
      .Field("objectToRotate", &RotateDraggingController::_objectToRotate)
      .Field("rotateHorizontally", &RotateDraggingController::_rotateHorizontally)
      .Field("rotateVertically", &RotateDraggingController::_rotateVertically)
      .Field("sensitivity", &RotateDraggingController::_sensitivity)
      .Field("propagateDragEvents", &RotateDraggingController::_propagateDragEvents)
      .Field("dragThreshold", &RotateDraggingController::_dragThreshold)
      .Field("clicked", &RotateDraggingController::Clicked)
      .Field("automaticallyResetRotation", &RotateDraggingController::_automaticallyResetRotation)
      .Field("resetWaitTime", &RotateDraggingController::_resetWaitTime)
      .Field("resetRotationAnimDuration", &RotateDraggingController::_resetRotationAnimDuration)
      .Operation("StartResettingDefaultOrientation", &RotateDraggingController::StartResettingDefaultOrientation)
      .Operation("StopResettingDefaultOrientation", &RotateDraggingController::StopResettingDefaultOrientation);
}

void RotateDraggingController::SetObjectToRotate(Engine::Transform* object) {
  _objectToRotate = object;
  // This is the rotation that a reset returns to, so call this while the object is in its resting
  // position. Null keeps the rotation recorded last.
  if (object) _originalRotation = object->WorldRotation();
}

void RotateDraggingController::StartResettingDefaultOrientation() {
  // A reset that is still waiting or running ends first, so that two tweens do not drive the same
  // object. An object must be set by now, which OnPointerUp checks before it calls.
  StopResettingDefaultOrientation();
  _resetRotationSequence = WorldRotateTo(*_objectToRotate, _originalRotation, _resetRotationAnimDuration)
                               .SetDelay(_resetWaitTime)
                               .SetEase(Engine::Ease::OutSine);
}

void RotateDraggingController::OnPointerDown(PointerData& event) {
  PropagateEvent(*this, event, Engine::kPointerDown);
  _dragStartTime = Engine::Time::Now();
}

void RotateDraggingController::OnPointerUp(PointerData& event) {
  PropagateEvent(*this, event, Engine::kPointerUp);
  if (!_automaticallyResetRotation || !_objectToRotate) return;
  constexpr float kStraight = 0.162f;  // degrees
  // A smaller difference counts as already straight, so a mere tap starts no tween. The reset
  // waits for its delay first, and a new drag that turns the object stops it.
  if (Distance(_objectToRotate->WorldRotation(), _originalRotation) > kStraight) StartResettingDefaultOrientation();
}

void RotateDraggingController::OnPointerClick(PointerData& event) {
  PropagateEvent(*this, event, Engine::kPointerClick);
  // A release that ends a drag is no click for the listeners, though the event was handed on
  // above.
  if (!event.IsDragging) Clicked.Raise();
}

void RotateDraggingController::OnBeginDrag(PointerData& event) {
  // With propagation on, only a drag after a long enough hold turns the object: for a threshold of
  // 0.2, a hold of 0.3 seconds does, while a swipe after 0.1 goes to the object above. With
  // propagation off, each drag turns it.
  _dragAllowed = !_propagateDragEvents || Engine::Time::Now() - _dragStartTime > static_cast<double>(_dragThreshold);
  if (!_dragAllowed) PropagateEvent(*this, event, Engine::kBeginDrag);
}

void RotateDraggingController::OnDrag(PointerData& event) {
  if (!_dragAllowed) return PropagateEvent(*this, event, Engine::kDrag);
  StopResettingDefaultOrientation();
  if (!_objectToRotate) return;
  // The sign is reversed: a movement of 10 to the right at sensitivity 0.5 gives -5 degrees. A
  // direction that is switched off adds an angle of 0 below.
  const Engine::Vec2 degrees = event.Delta * -_sensitivity;
  _objectToRotate->SetLocalRotation(_objectToRotate->LocalRotation() *
                                    Engine::Rotation::FromAngles({0, _rotateHorizontally ? degrees.X : 0, 0}) *
                                    Engine::Rotation::FromAngles({_rotateVertically ? degrees.Y : 0, 0, 0}));
}

void RotateDraggingController::OnEndDrag(PointerData& event) {
  // The end goes above only if the beginning did, so the object there sees a complete drag. The
  // exchange also clears the permission for the next one.
  if (!std::exchange(_dragAllowed, false)) PropagateEvent(*this, event, Engine::kEndDrag);
  _dragStartTime = 0;
}

}  // namespace Veltrane
