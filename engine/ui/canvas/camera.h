#pragma once

#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/transform.h"

namespace Engine {

struct Ray {
  Vec3 Origin, Direction;
  Vec3 At(float distance) const { return Origin + Direction * distance; }
  /// The intersection with the transform's xy plane; nullopt if the ray is parallel to it.
  std::optional<Vec3> Meet(const Transform& plane) const;
};

/// Maps between world and screen space. The default is the overlay projection: 10 world units fill the screen's height,
/// with the origin at its centre.
struct Projection {
  Vec3 Position{0, 0, -10};
  Rotation Turn;
  bool IsOrthographic = true;
  float OrthographicSize = 5;  // half the visible height, in world units
  float FieldOfView = 60;      // vertical, in degrees; perspective only
  Vec2 Screen;                 // in pixels

  /// The visible world height at a distance.
  float HeightAt(float distance) const;
  /// Pixels from the lower left corner; z is the distance from the camera.
  Vec3 ToScreen(Vec3 world) const;
  Vec3 ToWorld(Vec3 screen) const;
  Ray Through(Vec2 screen) const;
  /// The world-to-pixel transform for points at that distance.
  Matrix ToPixels(float distance) const;
};

/// Shows the world. It looks along its z axis; what has a smaller z is nearer.
class Camera : public Component {
 public:
  static void Describe(TypeBuilder<Camera>& type);

  bool IsOrthographic = true;
  float OrthographicSize = 5;
  float FieldOfView = 60;
  float NearClip = 0.3f, FarClip = 1000;
  unsigned CullingMask = ~0u;    // a bit for each layer that it shows
  int Depth = 0;                 // higher depths draw on top
  Color Background{0, 0, 0, 0};  // fills the screen first; transparent keeps what is there

  bool Shows(int layer) const { return (CullingMask >> (layer & 31) & 1) != 0; }
  Engine::Projection Projection() const;
  Vec3 WorldToScreen(Vec3 world) const { return Projection().ToScreen(world); }
  /// z: how far from the camera.
  Vec3 ScreenToWorld(Vec3 screen) const { return Projection().ToWorld(screen); }
  Ray ScreenRay(Vec2 screen) const { return Projection().Through(screen); }

  /// The first enabled camera tagged "MainCamera", or null.
  static Camera* Main();
  /// The enabled cameras, sorted by depth.
  static const std::vector<Camera*>& All();

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace Engine
