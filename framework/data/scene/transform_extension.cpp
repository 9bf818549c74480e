/*
 * Measures how far a transform must turn about its own up axis to face a target, turns it by a
 * fraction of that, and looks up descendants by name. The angle is taken in the transform's own
 * space, so it can be passed straight to the turn, and the point variants reduce to the direction.
 */
#include "framework/data/scene/transform_extension.h"

#include <numbers>

#include "engine/scene/scene_object.h"

namespace Veltrane {

using Engine::Rotation;
using Engine::Transform;
using Engine::Vec3;

void TransformExtension::RotateY(Transform& transform, float deltaAngle) {
  // Multiplying on the right turns about the transform's own axis; on the left it would be the
  // parent's.
  transform.SetLocalRotation(transform.LocalRotation() * Rotation::FromAngles({0, deltaAngle, 0}));
}

float TransformExtension::GetYAngleToDir(const Transform& transform, Vec3 dir) {
  const Vec3 seen = transform.WorldRotation().Inverse() * dir;
  // Height is ignored and straight ahead is 0: a seen direction of (1, 5, 1) gives 45, and (-1, 0,
  // 0) gives -90.
  return std::atan2(seen.X, seen.Z) * 180 / std::numbers::pi_v<float>;
}

float TransformExtension::GetYAngleToPoint(const Transform& transform, Vec3 point) {
  return GetYAngleToDir(transform, point - transform.Position());
}

void TransformExtension::RotateYToDir(Transform& transform, Vec3 dir, float stepSize) {
  RotateY(transform, GetYAngleToDir(transform, dir) * stepSize);
}

void TransformExtension::RotateYToPoint(Transform& transform, Vec3 point, float stepSize) {
  RotateY(transform, GetYAngleToPoint(transform, point) * stepSize);
}

void TransformExtension::ResetLocalTransform(Transform& transform) {
  transform.SetLocalPosition({});
  transform.SetLocalRotation({});
  transform.SetLocalScale({1, 1, 1});
}

Transform* TransformExtension::GetChildRecursive(Transform& transform, std::string_view name) {
  // Tested before the children, depth first, so the first match in that order wins among duplicate
  // names.
  if (transform.Host().Name == name) return &transform;
  for (const auto& child : transform.Children()) {
    if (Transform* found = GetChildRecursive(*child, name)) return found;
  }
  return nullptr;
}

bool TransformExtension::FindPosition(Transform& transform, std::string_view name, Vec3& res) {
  const Transform* found = GetChildRecursive(transform, name);
  if (found) res = found->Position();
  return found != nullptr;
}

}  // namespace Veltrane
