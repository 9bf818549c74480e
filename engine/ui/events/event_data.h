#pragma once

#include <climits>
#include <vector>

#include "engine/math/vector.h"
#include "engine/scene/scene_object.h"

namespace Engine {

class Raycaster;

/// What the handlers of an event are told.
class EventData {
 public:
  virtual ~EventData() = default;
  /// Set by a handler that has dealt with it, so that nothing else is made of the same key.
  bool IsUsed = false;
};

/// The arrow keys, for the selected object.
class AxisData : public EventData {
 public:
  Vec2 Move;
};

/// Something that lies under a pointer.
struct RaycastHit {
  Ref<SceneObject> Object;
  Ref<Raycaster> Source;
  Vec3 WorldPosition;  // zero when nothing was hit
  Vec3 WorldNormal;
  Vec2 ScreenPosition;
  float Distance = 0;

  // What decides which of several hits is the topmost, the first difference counts: higher ones, then the nearer one
  int Layer = 0;  // the depth of the camera that shows it; overlays are above all cameras
  int SortingLayer = 0;
  int SortingOrder = 0;
  int Depth = 0;  // what is drawn later has more
  int Index = 0;  // place among all that were found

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
  RaycastHit PressHit;  // and what was when it was pressed

  Ref<SceneObject> Entered;
  Ref<SceneObject> Pressed;               // what took the press; none once a drag has taken over
  Ref<SceneObject> RawPressed;            // what was hit by it, whoever took it
  Ref<SceneObject> Dragged;               // what will be told of a drag
  std::vector<Ref<SceneObject>> Hovered;  // Entered and all above it

  bool IsDragging = false;
  /// A handler of the potential drag may switch it off: the drag then begins with the first movement.
  bool UsesDragThreshold = true;
  /// Cleared by whoever made something else of the press.
  bool CanClick = false;
  int ClickCount = 0;  // 2 for the second of two quick presses on the same object
  double ClickTime = 0;
  Ref<SceneObject> LastPressed;
};

}  // namespace Engine
