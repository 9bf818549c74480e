#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/scene/transform.h"

namespace Engine {

// Tweens that move, rotate and scale an object. Positions are in world space; "Local" is relative to the parent.
Tween MoveTo(Transform& transform, Vec3 position, float duration);
Tween MoveXTo(Transform& transform, float x, float duration);
Tween MoveYTo(Transform& transform, float y, float duration);
Tween LocalMoveTo(Transform& transform, Vec3 position, float duration);
Tween LocalMoveYTo(Transform& transform, float y, float duration);
Tween ScaleTo(Transform& transform, Vec3 scale, float duration);
Tween ScaleTo(Transform& transform, float scale, float duration);
/// Takes the shortest arc.
Tween RotateTo(Transform& transform, Rotation rotation, float duration);  // local
Tween WorldRotateTo(Transform& transform, Rotation rotation, float duration);

/// A punch: moves out by its strength, then oscillates with decay back to where it started.
struct PunchStyle {
  float Vibrato = 10;    // swings per second; at least one in total
  float Elasticity = 1;  // how far it swings to the other side: 0 not at all, 1 as far
};
Tween PunchScale(Transform& transform, Vec3 strength, float duration, PunchStyle style = {});
Tween PunchPosition(Transform& transform, Vec3 strength, float duration, PunchStyle style = {});  // local
Tween PunchRotation(Transform& transform, Vec3 degrees, float duration, PunchStyle style = {});   // local

/// Shakes in random directions and ends where it started. The strength is the largest offset along each axis.
struct ShakeStyle {
  float Vibrato = 10;     // shakes per second
  float Randomness = 90;  // 0: to and fro along one line; 90: hardly ever the same way; at most 180
  bool FadesOut = true;
};
Tween ShakePosition(Transform& transform, Vec3 strength, float duration, ShakeStyle style = {});  // local

enum class PathType { Linear = 0, CatmullRom = 1 };
struct PathStyle {
  PathType Type = PathType::CatmullRom;
  int Resolution = 10;  // segments between two points, for measuring the length
  /// Faces the object towards the point this fraction of the path ahead; at most 1.
  std::optional<float> LookAhead = std::nullopt;
  bool IsFlat = false;                    // 2D: keeps z and rotates only about z, with its x axis forward
  Callback<void(int)> OnPoint = nullptr;  // called with the index of each point that is reached
};
/// Moves at constant speed from its position through all points, in world space.
Tween MoveAlong(Transform& transform, std::vector<Vec3> points, float duration, PathStyle style = {});

}  // namespace Engine
