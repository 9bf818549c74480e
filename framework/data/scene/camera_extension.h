#pragma once

#include <optional>

#include "engine/ui/canvas/camera.h"

namespace Veltrane {

/// Projects screen points onto the ground, the plane at height 0.
class CameraExtension {
 public:
  struct GroundPoint {
    Engine::Vec3 Position;
    float Distance = 0;  // along the ray
  };
  /// Empty when the ray misses the ground.
  static std::optional<GroundPoint> WorldPosDistanceFromScreenPos(const Engine::Camera& camera, Engine::Vec2 screenPos);
  /// For the centre of the screen.
  static std::optional<GroundPoint> WorldPosDistance(const Engine::Camera& camera);
  /// The world origin if the ray misses the ground.
  static Engine::Vec3 WorldPosFromScreenPos(const Engine::Camera& camera, Engine::Vec2 screenPos);
  /// Coordinates run from -1 to 1, with 0 at the centre of the screen.
  static Engine::Vec3 WorldPosFromScreenNormalized(const Engine::Camera& camera, Engine::Vec2 screenPos);

  /// The first enabled camera that shows a layer.
  static Engine::Camera* GetRenderingCameraByLayer(int layer);
};

}  // namespace Veltrane
