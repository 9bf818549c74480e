#pragma once

#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/transform.h"

namespace Engine {

struct Ray {
  Vec3 Origin, Direction;
  Vec3 At(float distance) const { return Origin + Direction * distance; }
  /// Where it meets the plane in which an object lies flat; none when that is seen from its edge.
  std::optional<Vec3> Meet(const Transform& plane) const;
};

/// How the world falls onto the screen, seen from one place. As it comes, it is what overlays are seen with: 10 units
/// of the world fill the screen's height, and the world's centre is in its middle.
struct Projection {
  Vec3 Position{0, 0, -10};
  Rotation Turn;
  bool IsOrthographic = true;
  float OrthographicSize = 5;  // half the height that is seen, in units of the world
  float FieldOfView = 60;      // or its angle, from top to bottom
  Vec2 Screen;                 // in pixels

  /// How much of the world's height is seen so far away.
  float HeightAt(float distance) const;
  /// Pixels from the lower left corner; z is how far away the point is.
  Vec3 ToScreen(Vec3 world) const;
  Vec3 ToWorld(Vec3 screen) const;
  Ray Through(Vec2 screen) const;
  /// Turns places of the world that are so far away into pixels.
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
  int Depth = 0;                 // those with more draw over the others
  Color Background{0, 0, 0, 0};  // fills the screen before it draws; clear: what is there stays

  bool Shows(int layer) const { return (CullingMask >> (layer & 31) & 1) != 0; }
  Engine::Projection Projection() const;
  Vec3 WorldToScreen(Vec3 world) const { return Projection().ToScreen(world); }
  /// z: how far from the camera.
  Vec3 ScreenToWorld(Vec3 screen) const { return Projection().ToWorld(screen); }
  Ray ScreenRay(Vec2 screen) const { return Projection().Through(screen); }

  /// The first enabled one that is tagged "MainCamera"; none without one.
  static Camera* Main();
  /// The enabled ones, by depth.
  static const std::vector<Camera*>& All();

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace Engine
