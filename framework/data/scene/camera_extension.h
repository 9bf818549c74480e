#pragma once

#include <optional>

#include "engine/ui/canvas/camera.h"

namespace Veltrane {

/// Where the ground is that a camera shows at a point of the screen. The ground is the plane at height 0.
class CameraExtension {
 public:
  struct GroundPoint {
    Engine::Vec3 Position;
    float Distance = 0;  // along the line of sight
  };
  /// Empty when the ray misses the ground.
  static std::optional<GroundPoint> WorldPosDistanceFromScreenPos(const Engine::Camera& camera, Engine::Vec2 screenPos);
  /// In the middle of the screen.
  static std::optional<GroundPoint> WorldPosDistance(const Engine::Camera& camera);
  /// The world's origin where no ground is seen.
  static Engine::Vec3 WorldPosFromScreenPos(const Engine::Camera& camera, Engine::Vec2 screenPos);
  /// For a point from -1 to 1, counted from the middle of the screen.
  static Engine::Vec3 WorldPosFromScreenNormalized(const Engine::Camera& camera, Engine::Vec2 screenPos);

  /// The first enabled camera that shows a layer.
  static Engine::Camera* GetRenderingCameraByLayer(int layer);
};

}  // namespace Veltrane
