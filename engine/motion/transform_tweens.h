#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/transform.h"

namespace Engine {

// What moves, turns and scales an object. To a place in the world; "Local" means the place seen from its parent.
Tween MoveTo(Transform& transform, Vec3 position, float duration);
Tween MoveXTo(Transform& transform, float x, float duration);
Tween MoveYTo(Transform& transform, float y, float duration);
Tween LocalMoveTo(Transform& transform, Vec3 position, float duration);
Tween LocalMoveYTo(Transform& transform, float y, float duration);
Tween ScaleTo(Transform& transform, Vec3 scale, float duration);
Tween ScaleTo(Transform& transform, float scale, float duration);
/// The shorter way around.
Tween RotateTo(Transform& transform, Rotation rotation, float duration);  // seen from its parent
Tween WorldRotateTo(Transform& transform, Rotation rotation, float duration);
/// The angle about z itself, in degrees: 0 to 720 turns twice.
Tween SpinTo(Transform& transform, float degrees, float duration);

/// A knock: out by its strength, then back and forth, less each time, until it rests where it was.
struct PunchStyle {
  float Vibrato = 10;    // swings a second; there is always one
  float Elasticity = 1;  // how far it swings to the other side: 0 not at all, 1 as far
};
Tween PunchScale(Transform& transform, Vec3 strength, float duration, PunchStyle style = {});
Tween PunchPosition(Transform& transform, Vec3 strength, float duration, PunchStyle style = {});  // local
Tween PunchRotation(Transform& transform, Vec3 degrees, float duration, PunchStyle style = {});   // local

/// Jerks to random sides, ending where it was. The strength is the farthest it goes along each axis.
struct ShakeStyle {
  float Vibrato = 10;     // jerks a second
  float Randomness = 90;  // 0: to and fro along one line; 90: hardly ever the same way; at most 180
  bool FadesOut = true;
};
Tween ShakePosition(Transform& transform, Vec3 strength, float duration, ShakeStyle style = {});  // local

enum class PathType { Linear = 0, CatmullRom = 1 };
struct PathStyle {
  PathType Type = PathType::CatmullRom;
  int Resolution = 10;  // pieces that a bend between two points is cut into to measure it
  /// Turns the object along the path, to where it will be after this share of the way; at most 1.
  std::optional<float> LookAhead = std::nullopt;
  bool IsFlat = false;  // stays in its plane: z is kept, and it turns only about z, its right side ahead
  Callback<void(int)> OnPoint = nullptr;  // called with the index of each point that is reached
};
/// At an even pace from where it is through all points, in world places.
Tween MoveAlong(Transform& transform, std::vector<Vec3> points, float duration, PathStyle style = {});

}  // namespace Engine
