#pragma once

#include "engine/scene/designer_event.h"
#include "engine/ui/widgets/selectable.h"

namespace Engine {

enum class SlideDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
void Describe(EnumBuilder<SlideDirection>& values);

/// A value from 0 to 1 that the player drags along a line. The base of Slider and Scrollbar.
class SlidingControl : public Selectable, public IInitializePotentialDragHandler, public IDragHandler {
 public:
  static void Describe(TypeBuilder<SlidingControl>& type);
  SlidingControl() { _turnsGrey = false; }  // a progress bar is one that nobody drags

  float Value() const { return _value; }
  /// Also raises the event, when that is a change.
  void SetValue(float value);
  void SetValueQuietly(float value);
  DesignerEvent<float> Changed;

  void OnPointerDown(PointerData& event) override;
  void OnInitializePotentialDrag(PointerData& event) override { event.UsesDragThreshold = false; }
  void OnDrag(PointerData& event) override;

 protected:
  void OnEnable() override;
  /// Brings the moving parts to their places.
  virtual void Refresh() = 0;
  /// How much of the line the handle covers.
  virtual float HandleSize() const { return 0; }
  /// Lets a part cover the line from one share to another, counted in the direction of the control.
  void Cover(Engine::RectTransform& part, float begin, float end) const;

  Ref<Engine::RectTransform> _handle;
  SlideDirection _direction = SlideDirection::LeftToRight;

 private:
  bool IsVertical() const { return _direction >= SlideDirection::BottomToTop; }
  bool IsReversed() const {
    return _direction == SlideDirection::RightToLeft || _direction == SlideDirection::TopToBottom;
  }
  void AfterRead();
  /// Where a pointer is along the line, from 0 to 1.
  float PlaceOf(const PointerData& event) const;
  void Follow(const PointerData& event);

  float _value = 0;
  float _grip = 0;  // where on the handle it was taken, seen from its middle
};

/// "Slider": { "value": 0.5, "fill": "@Track/Fill", "handle": "@Track/Handle", "changed": "@/Settings.SetVolume" }
///
/// The fill and the handle are children of the line: the fill covers it up to the value, or fills up where it is an
/// image that fills; the handle keeps its length and stands at the value. Both may be left out: a progress bar has no
/// handle.
class Slider : public SlidingControl {
 public:
  static void Describe(TypeBuilder<Slider>& type);

 protected:
  void Refresh() override;

 private:
  Ref<Engine::RectTransform> _fill;
};

/// Shows where a view stands in its content, and moves it. The handle is as long as the share that is seen.
class Scrollbar : public SlidingControl {
 public:
  static void Describe(TypeBuilder<Scrollbar>& type);

  float Size() const { return _size; }
  void SetSize(float size);

 protected:
  void Refresh() override;
  float HandleSize() const override { return _size; }

 private:
  float _size = 0.2f;
};

}  // namespace Engine
