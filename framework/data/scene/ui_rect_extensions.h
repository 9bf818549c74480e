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

  /// Copies anchors, position, rotation and scale, but not size or pivot.
  static void Clone(Engine::RectTransform& trans, const Engine::RectTransform& copyFrom);
  /// Sets the pivot and both anchors to `point`, keeping the size delta and anchored position.
  static void SetPivotAndAnchors(Engine::RectTransform& trans, Engine::Vec2 point);
  /// Fills the parent, and resets rotation and scale.
  static void Stretch(Engine::RectTransform& trans);

  // These move the pivot or a corner to a point relative to the parent's pivot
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
  /// Starts at the lower left world corner; the size is the local size times `scale`.
  static Engine::Rect GetWorldRect(const Engine::RectTransform& trans, Engine::Vec2 scale);

  /// The world offset that moves it inside the bounds. If it is too large to fit, the left and lower edges win.
  static Engine::Vec3 OutOfBoundsOffset(const Engine::RectTransform& trans, const Engine::RectTransform& bounds);

  /// In pixels from the lower left of the screen. Without a camera, uses its canvas's projection.
  static Engine::Rect GetScreenRect(const Engine::RectTransform& trans, const Engine::Camera* camera = nullptr);
  /// The number of corners that appear outside `bounds` on screen.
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
