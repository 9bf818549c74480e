/*
 * Classifies the end of a drag by its average velocity and reports it as a swipe or a snap.
 * OnBeginDrag records pointer, place and time, and OnEndDrag measures against them. Moving to a
 * page is left to the listeners.
 */
#include "framework/extras/menu/snapping_scroll_rect.h"

#include "engine/frame/loop.h"
#include "engine/input/input.h"

namespace Veltrane {

void SnappingScrollRect::Describe(Engine::TypeBuilder<SnappingScrollRect>& type) {
  type.Base<ScrollRect>()
      .Field("swipeDetectionLimit", &SnappingScrollRect::_swipeDetectionLimit)
      .Field("onSwipeLeft", &SnappingScrollRect::_onSwipeLeft)
      .Field("onSwipeRight", &SnappingScrollRect::_onSwipeRight)
      .Field("normalizedPageCenters", &SnappingScrollRect::_normalizedPageCenters);
}

SnappingScrollRect::SnappingScrollRect() {
  ScrollsVertically = false;
  HasInertia = false;
}

void SnappingScrollRect::SetAllowDrag(bool allow) {
  _allowDrag = allow;
  // A running drag is ended on behalf of its pointer and always snaps, however fast it was.
  if (allow || !IsDragging()) return;
  Engine::PointerData lifted(_dragPointer);
  ScrollRect::OnEndDrag(lifted);
  Snap();
}

int SnappingScrollRect::FindClosestCenterIndex(float position) const {
  if (_normalizedPageCenters.empty()) return -1;
  const auto closest =
      std::ranges::min_element(_normalizedPageCenters, {}, [&](float center) { return std::abs(center - position); });
  return static_cast<int>(closest - _normalizedPageCenters.begin());
}

void SnappingScrollRect::OnBeginDrag(Engine::PointerData& event) {
  if (!_allowDrag || IsDragging()) return;
  ScrollRect::OnBeginDrag(event);
  // The base class may have declined the drag; then nothing is recorded or raised.
  if (!IsDragging()) return;
  _dragPointer = event.Id;
  // A frame ago, for in a slow frame the whole swipe comes at once
  _dragStartPosition = event.Position - event.Delta;
  _dragStartTime = Engine::Time::UnscaledNow() - static_cast<double>(Engine::Input::Get().Span());
  DragStarted.Raise();
}

void SnappingScrollRect::OnEndDrag(Engine::PointerData& event) {
  if (!IsDragging() || event.Id != _dragPointer) return;
  ScrollRect::OnEndDrag(event);
  // The lower bound avoids dividing by zero. A move of 300 pixels in 0.2 seconds gives 1500 pixels
  // a second, a swipe if the horizontal limit is below that.
  const float seconds = std::max(static_cast<float>(Engine::Time::UnscaledNow() - _dragStartTime), 0.001f);
  const Engine::Vec2 velocity = (event.Position - _dragStartPosition) / seconds;
  if (!IsSwipe(velocity)) return Snap();
  (velocity.X > 0 ? _onSwipeRight : _onSwipeLeft).Raise();
  Swiped.Raise();
}

}  // namespace Veltrane
