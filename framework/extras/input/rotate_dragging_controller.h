#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/designer_event.h"
#include "engine/ui/events/event_handlers.h"

namespace Veltrane {

/// Turns an object while the player drags over this one, and may turn it back afterwards.
class RotateDraggingController final : public Engine::Component,
                                       public Engine::IPointerDownHandler,
                                       public Engine::IPointerUpHandler,
                                       public Engine::IPointerClickHandler,
                                       public Engine::IBeginDragHandler,
                                       public Engine::IDragHandler,
                                       public Engine::IEndDragHandler {
 public:
  static void Describe(Engine::TypeBuilder<RotateDraggingController>& type);

  Engine::DesignerEvent<> Clicked;

  /// Its rotation now is the one that it returns to.
  void SetObjectToRotate(Engine::Transform* object);
  void StartResettingDefaultOrientation();
  void StopResettingDefaultOrientation() { std::exchange(_resetRotationSequence, nullptr).Kill(); }

  void OnPointerDown(Engine::PointerData& event) override;
  void OnPointerUp(Engine::PointerData& event) override;
  void OnPointerClick(Engine::PointerData& event) override;
  void OnBeginDrag(Engine::PointerData& event) override;
  void OnDrag(Engine::PointerData& event) override;
  void OnEndDrag(Engine::PointerData& event) override;

 protected:
  void OnAwake() override { SetObjectToRotate(_objectToRotate.Get()); }

 private:
  Engine::Ref<Engine::Transform> _objectToRotate;
  bool _rotateHorizontally = true, _rotateVertically = false;
  float _sensitivity = 1;             // degrees a pixel
  bool _propagateDragEvents = false;  // a drag that begins within the threshold is the parent's
  float _dragThreshold = 0.05f;       // seconds
  bool _automaticallyResetRotation = false;
  float _resetWaitTime = 2, _resetRotationAnimDuration = 1;

  double _dragStartTime = 0;
  bool _dragAllowed = false;
  Engine::Tween _resetRotationSequence;
  Engine::Rotation _originalRotation;
};

}  // namespace Veltrane
