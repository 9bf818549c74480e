#pragma once

#include "engine/ui/layout/rect_transform.h"

namespace Engine {
class Camera;
}

namespace Veltrane {

/// Helpers for placing and measuring UI rectangles.
class UiRectExtensions {
 public:
  static constexpr Engine::Vec2 PivotTopLeft{0, 1}, PivotTopCenter{0.5f, 1}, PivotTopRight{1, 1};
  static constexpr Engine::Vec2 PivotMiddleLeft{0, 0.5f}, PivotMiddleCenter{0.5f, 0.5f}, PivotMiddleRight{1, 0.5f};
  static constexpr Engine::Vec2 PivotBottomLeft{0, 0}, PivotBottomCenter{0.5f, 0}, PivotBottomRight{1, 0};

  /// Takes over anchors, position, rotation and scale, but neither the size nor the pivot.
  static void Clone(Engine::RectTransform& trans, const Engine::RectTransform& copyFrom);
  /// Hangs it by one of its points on the same point of the parent; it keeps its size delta and its distance from
  /// there.
  static void SetPivotAndAnchors(Engine::RectTransform& trans, Engine::Vec2 point);
  /// Fills the parent, neither turned nor scaled.
  static void Stretch(Engine::RectTransform& trans);

  // Puts its pivot or a corner at a point, seen from the parent's pivot
  static void SetPositionOfPivot(Engine::RectTransform& trans, Engine::Vec2 newPos) {
    Put(trans, trans.Pivot(), newPos);
  }
  static void SetLeftBottomPosition(Engine::RectTransform& trans, Engine::Vec2 newPos) {
    Put(trans, PivotBottomLeft, newPos);
  }
  static void SetLeftTopPosition(Engine::RectTransform& trans, Engine::Vec2 newPos) {
    Put(trans, PivotTopLeft, newPos);
  }
  static void SetRightBottomPosition(Engine::RectTransform& trans, Engine::Vec2 newPos) {
    Put(trans, PivotBottomRight, newPos);
  }
  static void SetRightTopPosition(Engine::RectTransform& trans, Engine::Vec2 newPos) {
    Put(trans, PivotTopRight, newPos);
  }

  static Engine::Vec3 GetWorldCenterPoint(const Engine::RectTransform& trans);
  /// From its lower left corner in the world, as large as its size there times a scale.
  static Engine::Rect GetWorldRect(const Engine::RectTransform& trans, Engine::Vec2 scale);

  /// The world offset that moves it inside the bounds. If it is too large to fit, the left and lower edges win.
  static Engine::Vec3 OutOfBoundsOffset(const Engine::RectTransform& trans, const Engine::RectTransform& bounds);

  /// The pixels it covers, from the lower left corner of the screen. Without a camera, it is seen as its canvas is.
  static Engine::Rect GetScreenRect(const Engine::RectTransform& trans, const Engine::Camera* camera = nullptr);
  /// How many of its corners are seen outside another rectangle.
  static int CountCornersOutOfBounds(const Engine::RectTransform& trans, const Engine::RectTransform& bounds);
  static bool IsOutOfBounds(const Engine::RectTransform& trans, const Engine::RectTransform& bounds) {
    return CountCornersOutOfBounds(trans, bounds) > 0;
  }
  static bool IsTotallyOutOfBounds(const Engine::RectTransform& trans, const Engine::RectTransform& bounds) {
    return CountCornersOutOfBounds(trans, bounds) == 4;
  }

 private:
  static void Put(Engine::RectTransform& trans, Engine::Vec2 point, Engine::Vec2 newPos);
};

}  // namespace Veltrane
