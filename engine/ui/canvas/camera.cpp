/*
 * Converts between world and screen space and keeps the list of enabled cameras. A Camera builds a
 * new Projection from its transform and the current screen size on each call, so nothing has to be
 * updated when either changes. The conversions rest on HeightAt: the screen's height divided by
 * the visible height gives the pixels per world unit. The camera list lives in a part of the
 * current Loop; All sorts it and Main searches it.
 */
#include "engine/ui/canvas/camera.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/loop.h"
#include "engine/input/screen.h"
#include "engine/scene/scene_object.h"

namespace Engine {

// The normal need not have unit length, since it appears in both the numerator and the denominator
// and cancels out.
std::optional<Vec3> Ray::Meet(const Transform& plane) const {
  const Matrix& world = plane.WorldMatrix();
  const Vec3 normal = Cross(world.Right, world.Up);
  const float along = Dot(normal, Direction);
  if (along == 0) return std::nullopt;
  return At(Dot(normal, world.Origin - Origin) / along);
}

// ---------------------------------------------------------------- Projection

float Projection::HeightAt(float distance) const {
  // Pi / 360 halves the angle and turns it into radians in one step. At 60 degrees and a distance
  // of 10, the visible height is 2 * 10 * tan(30°), about 11.5.
  constexpr float kHalfDegree = 3.14159265f / 360;
  return IsOrthographic ? OrthographicSize * 2 : 2 * distance * std::tan(FieldOfView * kHalfDegree);
}

// With the default projection and a screen 2436 pixels high, the scale is 2436 / 10 = 243.6, so a
// point at y = 5 lands at 5 * 243.6 + 1218 = 2436, the upper edge. In perspective, a point level
// with the camera has height 0 and goes to the centre instead of dividing by zero.
Vec3 Projection::ToScreen(Vec3 world) const {
  const Vec3 seen = Turn.Inverse() * (world - Position);
  const float height = HeightAt(seen.Z);
  const float scale = height != 0 ? Screen.Y / height : 0;
  return {seen.X * scale + Screen.X / 2, seen.Y * scale + Screen.Y / 2, seen.Z};
}

Vec3 Projection::ToWorld(Vec3 screen) const {
  const float scale = HeightAt(screen.Z) / Screen.Y;
  return Position + Turn * Vec3((screen.X - Screen.X / 2) * scale, (screen.Y - Screen.Y / 2) * scale, screen.Z);
}

// Orthographic rays are parallel and start in the camera's own plane. Perspective rays all start
// at the camera and pass through the point at distance 1; they are normalised so that distances
// along them are in world units.
Ray Projection::Through(Vec2 screen) const {
  if (IsOrthographic) return {ToWorld({screen, 0}), Turn * Vec3(0, 0, 1)};
  const Vec3 direction = ToWorld({screen, 1}) - Position;
  return {Position, direction / direction.Length()};
}

// In perspective the scale depends on the distance, so one matrix fits only points at that
// distance.
Matrix Projection::ToPixels(float distance) const {
  const float height = HeightAt(distance);
  const float scale = height != 0 ? Screen.Y / height : 0;
  Matrix pixels = Matrix::Of({}, Turn.Inverse(), {1, 1, 1});
  const auto spread = [&](Vec3 seen) { return Vec3(seen.X * scale, seen.Y * scale, seen.Z); };
  pixels.Right = spread(pixels.Right);
  pixels.Up = spread(pixels.Up);
  pixels.Forward = spread(pixels.Forward);
  // This origin makes the camera's position map to the centre of the screen.
  pixels.Origin = Vec3(Screen / 2) - pixels.Turn(Position);
  return pixels;
}

// ---------------------------------------------------------------- Camera

namespace {
struct Cameras : Object {
  std::vector<Camera*> Active;
};
}  // namespace

void Camera::Describe(TypeBuilder<Camera>& type) {
  type.Base<Component>()
      .Field("orthographic", &Camera::IsOrthographic)
      .Field("orthographicSize", &Camera::OrthographicSize)
      .Field("fieldOfView", &Camera::FieldOfView)
      .Field("nearClip", &Camera::NearClip)
      .Field("farClip", &Camera::FarClip)
      .Field("cullingMask", &Camera::CullingMask)
      .Field("depth", &Camera::Depth)
      .Field("background", &Camera::Background);
}

Projection Camera::Projection() const {
  return {Transform().Position(), Transform().WorldRotation(), IsOrthographic, OrthographicSize, FieldOfView,
          Screen::Get().Size()};
}

// Depth is a public field that can change at any time, so the order is checked on each call. The
// stable sort leaves cameras of equal depth in the order they were enabled. The result is the live
// list: enabling or disabling a camera while looping over it invalidates the loop.
const std::vector<Camera*>& Camera::All() {
  auto& all = Loop::Current().Part<Cameras>().Active;
  const auto byDepth = [](const Camera* left, const Camera* right) { return left->Depth < right->Depth; };
  if (!std::is_sorted(all.begin(), all.end(), byDepth)) std::stable_sort(all.begin(), all.end(), byDepth);
  return all;
}

// If several cameras have the tag, the one with the lowest depth wins.
Camera* Camera::Main() {
  for (Camera* camera : All()) {
    if (camera->Host().Tag == "MainCamera") return camera;
  }
  return nullptr;
}

void Camera::OnEnable() {
  Loop::Current().Part<Cameras>().Active.push_back(this);
}
void Camera::OnDisable() {
  std::erase(Loop::Current().Part<Cameras>().Active, this);
}

}  // namespace Engine
