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
  SlidingControl() { _turnsGrey = false; }  // progress bars are non-interactable sliders

  float Value() const { return _value; }
  /// Raises Changed if the value changes.
  void SetValue(float value);
  void SetValueQuietly(float value);
  DesignerEvent<float> Changed;

  void OnPointerDown(PointerData& event) override;
  void OnInitializePotentialDrag(PointerData& event) override { event.UsesDragThreshold = false; }
  void OnDrag(PointerData& event) override;

 protected:
  void OnEnable() override;
  /// Positions the moving parts.
  virtual void Refresh() = 0;
  /// The fraction of the track that the handle covers.
  virtual float HandleSize() const { return 0; }
  /// Makes a part span the track between two fractions, in the control's direction.
  void Cover(Engine::RectTransform& part, float begin, float end) const;

  Ref<Engine::RectTransform> _handle;
  SlideDirection _direction = SlideDirection::LeftToRight;

 private:
  bool IsVertical() const { return _direction >= SlideDirection::BottomToTop; }
  bool IsReversed() const {
    return _direction == SlideDirection::RightToLeft || _direction == SlideDirection::TopToBottom;
  }
  void AfterRead();
  /// A pointer's position along the track, from 0 to 1.
  float PlaceOf(const PointerData& event) const;
  void Follow(const PointerData& event);

  float _value = 0;
  float _grip = 0;  // where the handle was grabbed, relative to its centre
};

/// "Slider": { "value": 0.5, "fill": "@Track/Fill", "handle": "@Track/Handle", "changed": "@/Settings.SetVolume" }
///
/// The fill and the handle are children of the track. The fill spans it up to the value, or has its fill amount set if
/// it is a filled image; the handle keeps its length and sits at the value. Both are optional: a progress bar has no
/// handle.
class Slider : public SlidingControl {
 public:
  static void Describe(TypeBuilder<Slider>& type);

 protected:
  void Refresh() override;

 private:
  Ref<Engine::RectTransform> _fill;
};

/// Shows and sets a view's position in its content. The handle's length is the visible fraction.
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
