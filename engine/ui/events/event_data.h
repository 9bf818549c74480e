#pragma once

#include <climits>
#include <vector>

#include "engine/math/vector.h"
#include "engine/scene/scene_object.h"

namespace Engine {

class Raycaster;

/// Base class of event arguments.
class EventData {
 public:
  virtual ~EventData() = default;
  /// Set by a handler that consumed the event, so that the same key triggers nothing else.
  bool IsUsed = false;
};

/// The arrow keys, for the selected object.
class AxisData : public EventData {
 public:
  Vec2 Move;
};

/// Something under a pointer.
struct RaycastHit {
  Ref<SceneObject> Object;
  Ref<Raycaster> Source;
  Vec3 WorldPosition;  // zero when nothing was hit
  Vec3 WorldNormal;
  Vec2 ScreenPosition;
  float Distance = 0;

  // Sort keys for the topmost hit, in order of priority: higher wins, then nearer
  int Layer = 0;  // the depth of the camera that shows it; overlays are above all cameras
  int SortingLayer = 0;
  int SortingOrder = 0;
  int Depth = 0;  // higher if drawn later
  int Index = 0;  // index among all hits

  static constexpr int kOverlay = INT_MAX;
};

enum class PointerButton { Left, Right, Middle };

/// A finger, or a button of the mouse, and what it is doing.
class PointerData : public EventData {
 public:
  explicit PointerData(int id) : Id(id) {}

  int Id;  // a finger's number; -1, -2 and -3 are the mouse's left, right and middle button
  PointerButton Button = PointerButton::Left;

  // In pixels of the screen, from its lower left corner
  Vec2 Position;
  Vec2 Delta;  // since the last frame
  Vec2 PressPosition;
  Vec2 ScrollDelta;

  RaycastHit Hit;       // what is under it now
  RaycastHit PressHit;  // what was under it at the press

  Ref<SceneObject> Entered;
  Ref<SceneObject> Pressed;               // the press's handler; null once a drag has taken over
  Ref<SceneObject> RawPressed;            // the object hit by the press, whichever handled it
  Ref<SceneObject> Dragged;               // receives the drag events
  std::vector<Ref<SceneObject>> Hovered;  // Entered and its ancestors

  bool IsDown = false;  // also after a press that hit nothing
  bool IsDragging = false;
  /// If a potential-drag handler clears it, the drag begins with the first movement.
  bool UsesDragThreshold = true;
  /// Clear it to keep the press from becoming a click.
  bool CanClick = false;
  int ClickCount = 0;  // 2 for the second of two quick presses of the mouse on the same object; always 1 for a finger
  double ClickTime = 0;
  Ref<SceneObject> LastPressed;
};

}  // namespace Engine
