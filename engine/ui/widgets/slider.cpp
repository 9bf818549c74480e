/*
 * Keeps a value from 0 to 1 and converts between it, a pointer's place on the track and the
 * anchors of the moving parts. A press or drag goes through PlaceOf and Follow to SetValue, which
 * clamps, calls the subclass's Refresh and then raises Changed. Refresh places the parts with
 * Cover. Follow and Scrollbar::Refresh must agree on how value and handle size give the handle's
 * place.
 */
#include "engine/ui/widgets/slider.h"

#include <algorithm>

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"

namespace Engine {

void Describe(EnumBuilder<SlideDirection>& values) {
  using enum SlideDirection;
  values.Values<LeftToRight, RightToLeft, BottomToTop, TopToBottom>();
}

// ---------------------------------------------------------------- SlidingControl

void SlidingControl::Describe(TypeBuilder<SlidingControl>& type) {
  type.Base<Selectable>()
      .Field("value", &SlidingControl::_value)
      .Field("direction", &SlidingControl::_direction)
      .Field("handle", &SlidingControl::_handle)
      .Field("changed", &SlidingControl::Changed)
      .Operation("SetValue", &SlidingControl::SetValue)
      .AfterRead(&SlidingControl::AfterRead);
}

void SlidingControl::AfterRead() {
  // Clamps and shows the value that was read, without raising Changed.
  if (IsActiveAndEnabled()) SetValueQuietly(_value);  // set by an animation
}

void SlidingControl::OnEnable() {
  Selectable::OnEnable();
  SetValueQuietly(_value);
}

void SlidingControl::SetValueQuietly(float value) {
  _value = std::clamp(value, 0.0f, 1.0f);
  Refresh();
}

void SlidingControl::SetValue(float value) {
  const float former = _value;
  SetValueQuietly(value);
  // Compared after clamping, so setting 1.5 at a value of 1 raises nothing. Raised last, when the
  // parts already show the new value.
  if (_value != former) Changed.Raise(_value);
}

void SlidingControl::Cover(Engine::RectTransform& part, float begin, float end) const {
  // Mirrors the span and keeps begin below end: 0.2 to 0.5 becomes 0.5 to 0.8.
  if (IsReversed()) std::tie(begin, end) = std::pair(1 - end, 1 - begin);
  const Axis axis = IsVertical() ? Axis::Vertical : Axis::Horizontal;
  Vec2 min = part.AnchorMin(), max = part.AnchorMax();
  Along(min, axis) = begin;
  Along(max, axis) = end;
  if (min != part.AnchorMin() || max != part.AnchorMax()) part.SetAnchors(min, max);
  Vec2 position = part.AnchoredPosition();
  // An offset along the track would shift the part away from its anchors; the one across it is
  // left alone.
  if (std::exchange(Along(position, axis), 0.0f) != 0) part.SetAnchoredPosition(position);
}

// Measured on the handle's parent, whose anchors Cover uses, or on the control without one. The
// result is not clamped, so a pointer past an end gives less than 0 or more than 1. Without a
// usable point or length it falls back to the current value.
float SlidingControl::PlaceOf(const PointerData& event) const {
  const Engine::RectTransform* line = _handle ? _handle->ParentRect() : nullptr;
  if (!line) line = &RectTransform();
  const std::optional<Vec2> point = ScreenToLocal(*line, event.Position);
  const Axis axis = IsVertical() ? Axis::Vertical : Axis::Horizontal;
  const float length = Along(line->Size(), axis);
  if (!point || length <= 0) return _value;
  const float share = (Along(*point, axis) - Along(line->Rect().Low(), axis)) / length;
  return IsReversed() ? 1 - share : share;
}

void SlidingControl::Follow(const PointerData& event) {
  const float room = 1 - HandleSize();
  // The handle's centre runs only from half its size to 1 minus that. With size 0.2 and no grip,
  // place 0.3 gives (0.3 - 0.1) / 0.8 = 0.25. A handle that fills the track has no room to move.
  if (room > 0) SetValue((PlaceOf(event) - _grip - HandleSize() / 2) / room);
}

void SlidingControl::OnPointerDown(PointerData& event) {
  if (event.Button != PointerButton::Left || !IsInteractable()) return;
  Selectable::OnPointerDown(event);
  _grip = 0;
  if (_handle && ContainsScreenPoint(*_handle, event.Position)) {  // it does not jump to the finger
    // The distance from the handle's centre, which Follow subtracts again. At value 0.25 and size
    // 0.2 the centre is 0.3, so a press at 0.35 gives a grip of 0.05 and leaves the value as it
    // is.
    _grip = PlaceOf(event) - (_value * (1 - HandleSize()) + HandleSize() / 2);
  } else {
    Follow(event);
  }
}

void SlidingControl::OnDrag(PointerData& event) {
  if (event.Button == PointerButton::Left && IsInteractable()) Follow(event);
}

// ---------------------------------------------------------------- Slider

void Slider::Describe(TypeBuilder<Slider>& type) {
  type.Base<SlidingControl>().Field("fill", &Slider::_fill);
}

void Slider::Refresh() {
  // Equal anchors place the handle without stretching it.
  if (_handle) Cover(*_handle, Value(), Value());
  if (!_fill) return;
  auto* image = _fill->Host().GetComponent<Image>();
  if (image && image->Fill.Method != FillMethod::None) {
    image->Fill.Amount = Value();
  } else {
    Cover(*_fill, 0, Value());
  }
}

// ---------------------------------------------------------------- Scrollbar

void Scrollbar::Describe(TypeBuilder<Scrollbar>& type) {
  type.Base<SlidingControl>().Field("size", &Scrollbar::_size);
}

void Scrollbar::SetSize(float size) {
  _size = std::clamp(size, 0.0f, 1.0f);
  Refresh();
}

void Scrollbar::Refresh() {
  // The handle stays within the track: size 0.2 puts it at 0.4 to 0.6 for value 0.5, and at 0.8 to
  // 1 for value 1.
  const float begin = Value() * (1 - _size);
  if (_handle) Cover(*_handle, begin, begin + _size);
}

}  // namespace Engine
