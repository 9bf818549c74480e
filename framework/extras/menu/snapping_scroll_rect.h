#pragma once

#include "engine/ui/widgets/scroll_rect.h"

namespace Veltrane {

/// A row of pages. A drag ends as a swipe or as a snap to the nearest page; whoever listens does the moving.
/// It has no inertia and ignores the mouse wheel: both would leave it between two pages.
class SnappingScrollRect final : public Engine::ScrollRect {
 public:
  static void Describe(Engine::TypeBuilder<SnappingScrollRect>& type);

  SnappingScrollRect();

  Engine::Event<> DragStarted;
  Engine::Event<int> SnapStarted;  // with the index of the page
  Engine::Event<> Swiped;          // after the template's handlers of the swipe

  bool AllowDrag() const { return _allowDrag; }
  /// Switched off, it ends a running drag with a snap.
  void SetAllowDrag(bool allow);

  /// Of two equally near ones the lower; -1 without pages.
  int FindClosestCenterIndex(float position) const;
  bool IsSwipe(Engine::Vec2 velocity) const { return std::abs(velocity.X) > _swipeDetectionLimit.X; }

  void OnBeginDrag(Engine::PointerData& event) override;
  void OnEndDrag(Engine::PointerData& event) override;
  void OnScroll(Engine::PointerData&) override {}

 private:
  void Snap() { SnapStarted.Raise(FindClosestCenterIndex(NormalizedPosition().X)); }

  Engine::Vec2 _swipeDetectionLimit;  // pixels a second
  Engine::DesignerEvent<> _onSwipeLeft, _onSwipeRight;
  std::vector<float> _normalizedPageCenters;
  bool _allowDrag = true;
  int _dragPointer = 0;
  Engine::Vec2 _dragStartPosition;
  double _dragStartTime = 0;
};

}  // namespace Veltrane
