#pragma once

#include <optional>

#include "engine/scene/designer_event.h"
#include "engine/ui/events/event_handlers.h"
#include "engine/ui/layout/ui_component.h"
#include "engine/ui/widgets/slider.h"

namespace Engine {

enum class ScrollMovement {
  Unrestricted,
  Elastic,  // gives way beyond the ends, and springs back
  Clamped
};
void Describe(EnumBuilder<ScrollMovement>& values);

/// A viewport onto larger content, scrolled by dragging, flicking or the wheel.
///
///   "/List": { "rect": "fill", "Image": { "color": "#00000000" }, "Mask": {},
///     "ScrollRect": { "content": "@Rows", "horizontal": false },
///     "/Rows": { "rect": "top *x100 pivot top", "VerticalLayout": {}, "ContentSizeFitter": { "height": true } } }
///
/// It needs a raycast target inside to be dragged. A drag along an axis that it does not scroll goes to the nearest
/// ancestor that handles drags, so that lists can be nested in pages.
class ScrollRect : public UiComponent,
                   public IInitializePotentialDragHandler,
                   public IBeginDragHandler,
                   public IDragHandler,
                   public IEndDragHandler,
                   public IScrollHandler {
 public:
  static void Describe(TypeBuilder<ScrollRect>& type);

  Engine::RectTransform* Content() const { return _content.Get(); }
  void SetContent(Engine::RectTransform* content) { _content = content; }
  /// Its own rectangle, unless another is set.
  Engine::RectTransform& Viewport() const { return _viewport ? *_viewport : RectTransform(); }

  bool ScrollsHorizontally = true, ScrollsVertically = true;
  ScrollMovement Movement = ScrollMovement::Elastic;
  float Elasticity = 0.1f;  // approximate seconds to spring back
  bool HasInertia = true;
  float DecelerationRate = 0.135f;  // the fraction of speed left after a second
  float ScrollSensitivity = 80;     // units for a notch of the wheel

  /// 0 is the left or the lower end, 1 the right or the upper one.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  void SetHorizontalNormalizedPosition(float position) { SetNormalizedPosition({position, NormalizedPosition().Y}); }
  void SetVerticalNormalizedPosition(float position) { SetNormalizedPosition({NormalizedPosition().X, position}); }
  /// Raised with the normalized position when the content has moved, once a frame.
  DesignerEvent<Vec2> Scrolled;

  Vec2 Velocity() const { return _velocity; }
  void StopMovement() { _velocity = {}; }
  bool IsDragging() const { return _finger.has_value(); }

  void OnInitializePotentialDrag(PointerData& event) override;
  void OnBeginDrag(PointerData& event) override;
  void OnDrag(PointerData& event) override;
  void OnEndDrag(PointerData& event) override;
  void OnScroll(PointerData& event) override;

 protected:
  /// All movement comes through here.
  virtual void SetContentPosition(Vec2 position);
  /// The finger that drags is ignored until it is lifted.
  void StopDragging();
  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  /// The content's bounds in viewport space, enlarged to at least the viewport's size.
  Rect Bounds() const;
  /// How far the content would have to move so that it covers the viewport again.
  Vec2 Overshoot(Vec2 moved) const;
  /// Adjusts the velocity to how far the drag has moved the content since the last frame.
  void MeasureVelocity();
  void MoveFreely(float seconds);
  void OnHorizontalBar(float value) { SetHorizontalNormalizedPosition(value); }
  void OnVerticalBar(float value) { SetVerticalNormalizedPosition(value); }
  void ShowInBars();

  Ref<Engine::RectTransform> _content, _viewport;
  Ref<Scrollbar> _horizontalBar, _verticalBar;
  Vec2 _velocity;
  Vec2 _pointerStart, _contentStart;
  Vec2 _lastPosition, _shownPosition;  // of the content: last frame, and as last reported
  std::optional<int> _finger;          // the dragging pointer; others are ignored
  bool _isDragged = false;             // in this frame, perhaps by a finger that has been lifted since
  Vec2 _shownShare;                    // the visible fraction of the content, as the bars show it
};

}  // namespace Engine
