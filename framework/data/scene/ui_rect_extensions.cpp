#include "framework/data/scene/ui_rect_extensions.h"

#include "framework/data/scene/transform_extension.h"

namespace Veltrane {

using Engine::Rect;
using Engine::RectTransform;
using Engine::Vec2;
using Engine::Vec3;

void UiRectExtensions::Clone(RectTransform& trans, const RectTransform& copyFrom) {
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
  TransformExtension::ResetLocalTransform(trans);
  trans.Place("fill pivot center");
}

void UiRectExtensions::Put(RectTransform& trans, Vec2 point, Vec2 newPos) {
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
    return low < lowest ? lowest - low : highest < high ? highest - high : 0;
  };
  return {offset(inner.LowerLeft.X, inner.UpperRight.X, outer.LowerLeft.X, outer.UpperRight.X),
          offset(inner.LowerLeft.Y, inner.UpperRight.Y, outer.LowerLeft.Y, outer.UpperRight.Y)};
}

}  // namespace Veltrane
