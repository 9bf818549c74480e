/*
 * Intersects a camera's ray through a screen point with the plane at height 0, and picks a camera
 * by layer. The ground lookups all end in WorldPosDistanceFromScreenPos, which decides whether
 * there is a hit.
 */
#include "framework/data/scene/camera_extension.h"

#include "engine/input/screen.h"

namespace Veltrane {

using Engine::Camera;
using Engine::Vec2;
using Engine::Vec3;

std::optional<CameraExtension::GroundPoint> CameraExtension::WorldPosDistanceFromScreenPos(const Camera& camera,
                                                                                           Vec2 screenPos) {
  const Engine::Ray ray = camera.ScreenRay(screenPos);
  // Solves Origin.Y + distance * Direction.Y = 0: from height 10 with Direction.Y -0.5 the
  // distance is 20. A level ray divides by zero; the check below rejects that infinity or NaN, and
  // also a negative distance, where the plane lies behind the ray.
  const float distance = -ray.Origin.Y / ray.Direction.Y;
  if (!std::isfinite(distance) || distance < 0) return std::nullopt;
  return GroundPoint{ray.At(distance), distance};
}

std::optional<CameraExtension::GroundPoint> CameraExtension::WorldPosDistance(const Camera& camera) {
  return WorldPosDistanceFromScreenPos(camera, Engine::Screen::Get().Size() / 2);
}

Vec3 CameraExtension::WorldPosFromScreenPos(const Camera& camera, Vec2 screenPos) {
  return WorldPosDistanceFromScreenPos(camera, screenPos).value_or(GroundPoint{}).Position;
}

Vec3 CameraExtension::WorldPosFromScreenNormalized(const Camera& camera, Vec2 screenPos) {
  // Maps -1..1 to screen coordinates: on a width of 800, -1 gives 0, 0 gives 400 and 1 gives 800.
  return WorldPosFromScreenPos(camera, (screenPos + Vec2{1, 1}) * Engine::Screen::Get().Size() / 2);
}

Camera* CameraExtension::GetRenderingCameraByLayer(int layer) {
  for (Camera* camera : Camera::All()) {
    if (camera->Shows(layer)) return camera;
  }
  return nullptr;
}

}  // namespace Veltrane
