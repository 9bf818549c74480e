#pragma once

#include <string_view>

#include "engine/scene/transform.h"

namespace Veltrane {

/// Helpers for transforms. Angles are in degrees.
class TransformExtension {
 public:
  /// Rotates about the local up axis.
  static void RotateY(Engine::Transform& transform, float deltaAngle);
  /// The yaw needed to face a direction, from -180 to 180; positive is to the right.
  static float GetYAngleToDir(const Engine::Transform& transform, Engine::Vec3 dir);
  static float GetYAngleToPoint(const Engine::Transform& transform, Engine::Vec3 point);
  /// `stepSize` is the fraction of that angle to turn.
  static void RotateYToDir(Engine::Transform& transform, Engine::Vec3 dir, float stepSize);
  static void RotateYToPoint(Engine::Transform& transform, Engine::Vec3 point, float stepSize);

  /// Resets the local position, rotation and scale.
  static void ResetLocalTransform(Engine::Transform& transform);

  /// Searches this transform and its descendants by name, inactive ones too. Transform::Find takes a path instead.
  static Engine::Transform* GetChildRecursive(Engine::Transform& transform, std::string_view name);
  /// The world position of that child; false, with `res` unchanged, when it is missing.
  static bool FindPosition(Engine::Transform& transform, std::string_view name, Engine::Vec3& res);

  // Single-component setters
  static void SetPositionX(Engine::Transform& t, float x) { t.SetPosition(With<&Vec3::X>(t.Position(), x)); }
  static void SetPositionY(Engine::Transform& t, float y) { t.SetPosition(With<&Vec3::Y>(t.Position(), y)); }
  static void SetPositionZ(Engine::Transform& t, float z) { t.SetPosition(With<&Vec3::Z>(t.Position(), z)); }
  static void SetLocalPositionX(Engine::Transform& t, float x) {
    t.SetLocalPosition(With<&Vec3::X>(t.LocalPosition(), x));
  }
  static void SetLocalPositionY(Engine::Transform& t, float y) {
    t.SetLocalPosition(With<&Vec3::Y>(t.LocalPosition(), y));
  }
  static void SetLocalPositionZ(Engine::Transform& t, float z) {
    t.SetLocalPosition(With<&Vec3::Z>(t.LocalPosition(), z));
  }
  static void SetLocalScaleX(Engine::Transform& t, float x) { t.SetLocalScale(With<&Vec3::X>(t.LocalScale(), x)); }
  static void SetLocalScaleY(Engine::Transform& t, float y) { t.SetLocalScale(With<&Vec3::Y>(t.LocalScale(), y)); }
  static void SetLocalScaleZ(Engine::Transform& t, float z) { t.SetLocalScale(With<&Vec3::Z>(t.LocalScale(), z)); }
  static void SetRotationX(Engine::Transform& t, float x) { t.SetAngles(With<&Vec3::X>(t.Angles(), x)); }
  static void SetRotationY(Engine::Transform& t, float y) { t.SetAngles(With<&Vec3::Y>(t.Angles(), y)); }
  static void SetRotationZ(Engine::Transform& t, float z) { t.SetAngles(With<&Vec3::Z>(t.Angles(), z)); }
  static void SetLocalRotationX(Engine::Transform& t, float x) { t.SetLocalAngles(With<&Vec3::X>(t.LocalAngles(), x)); }
  static void SetLocalRotationY(Engine::Transform& t, float y) { t.SetLocalAngles(With<&Vec3::Y>(t.LocalAngles(), y)); }
  static void SetLocalRotationZ(Engine::Transform& t, float z) { t.SetLocalAngles(With<&Vec3::Z>(t.LocalAngles(), z)); }

 private:
  using Vec3 = Engine::Vec3;
  template <float Vec3::*Axis>
  static Vec3 With(Vec3 vector, float value) {
    vector.*Axis = value;
    return vector;
  }
};

}  // namespace Veltrane
