/*
 * Places UI rectangles and measures them in world space, on screen and against other rectangles.
 * The corner setters share Put, which turns a wanted corner position into a pivot position. The
 * measurements start from the world corners or the local rectangle, and the bounds checks rest on
 * one count of corners.
 */
#include "framework/data/scene/ui_rect_extensions.h"

#include "engine/ui/canvas/canvas.h"
#include "framework/data/scene/transform_extension.h"

namespace Veltrane {

using Engine::Rect;
using Engine::RectTransform;
using Engine::Vec2;
using Engine::Vec3;

void UiRectExtensions::Clone(RectTransform& trans, const RectTransform& copyFrom) {
  // Anchors go first: changing them can shift the local position, so the copied one is set
  // afterwards.
  trans.SetAnchors(copyFrom.AnchorMin(), copyFrom.AnchorMax());
  trans.SetLocalPosition(copyFrom.LocalPosition());
  trans.SetLocalRotation(copyFrom.LocalRotation());
  trans.SetLocalScale(copyFrom.LocalScale());
}

void UiRectExtensions::SetPivotAndAnchors(RectTransform& trans, Vec2 point) {
  trans.SetPivot(point);
  trans.SetAnchors(point, point);
}

void UiRectExtensions::Stretch(RectTransform& trans) {
  // The reset zeroes the local position, so it runs first and can't undo where Place puts the
  // rectangle.
  TransformExtension::ResetLocalTransform(trans);
  trans.Place("fill pivot center");
}

void UiRectExtensions::Put(RectTransform& trans, Vec2 point, Vec2 newPos) {
  // The local position is that of the pivot, so the distance from the point to the pivot is added.
  // With size (100, 40), a centred pivot and the lower left corner wanted at (10, 10), the pivot
  // goes to (60, 30). Z is kept.
  trans.SetLocalPosition({newPos + (trans.Pivot() - point) * trans.Size(), trans.LocalPosition().Z});
}

Vec3 UiRectExtensions::GetWorldCenterPoint(const RectTransform& trans) {
  return trans.ToWorld(trans.Rect().Center());
}

Rect UiRectExtensions::GetWorldRect(const RectTransform& trans, Vec2 scale) {
  const Vec2 corner = trans.WorldCorners().LowerLeft.Flat(), size = trans.Size() * scale;
  return {corner.X, corner.Y, size.X, size.Y};
}

Vec3 UiRectExtensions::OutOfBoundsOffset(const RectTransform& trans, const RectTransform& bounds) {
  const RectTransform::Corners inner = trans.WorldCorners(), outer = bounds.WorldCorners();
  const auto offset = [](float low, float high, float lowest, float highest) {
    // The low edge is tested first, which is why it wins when both stick out: -5 to 30 within 0 to
    // 20 gives 5, while 15 to 30 gives -10.
    return low < lowest ? lowest - low : highest < high ? highest - high : 0;
  };
  return {offset(inner.LowerLeft.X, inner.UpperRight.X, outer.LowerLeft.X, outer.UpperRight.X),
          offset(inner.LowerLeft.Y, inner.UpperRight.Y, outer.LowerLeft.Y, outer.UpperRight.Y)};
}

Rect UiRectExtensions::GetScreenRect(const RectTransform& trans, const Engine::Camera* camera) {
  const Engine::Projection view = Engine::ViewOf(trans.Host(), camera);
  const RectTransform::Corners corners = trans.WorldCorners();
  const Vec2 corner = view.ToScreen(corners.LowerLeft).Flat();
  return {corner.X, corner.Y, view.ToScreen(corners.LowerRight).X - corner.X,
          view.ToScreen(corners.UpperLeft).Y - corner.Y};
}

int UiRectExtensions::CountCornersOutOfBounds(const RectTransform& trans, const RectTransform& bounds) {
  constexpr float kRounding = 0.01f;  // a corner on the edge is inside
  const Engine::Projection view = Engine::ViewOf(trans.Host());
  const Rect inside = bounds.Rect();
  const RectTransform::Corners corners = trans.WorldCorners();
  int count = 0;
  for (const Vec3 corner : {corners.LowerLeft, corners.UpperLeft, corners.UpperRight, corners.LowerRight}) {
    const auto seen = Engine::ScreenToLocal(bounds, view.ToScreen(corner).Flat());
    // A corner that can't be mapped onto the bounds gets their full size as its offset. For a
    // width of 100 that is 100 against a limit of 50.01, so it counts as outside.
    const Vec2 off = seen ? *seen - inside.Center() : inside.Size();
    if (std::abs(off.X) > inside.Width / 2 + kRounding || std::abs(off.Y) > inside.Height / 2 + kRounding) ++count;
  }
  return count;
}

}  // namespace Veltrane
