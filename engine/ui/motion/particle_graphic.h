#pragma once

#include "engine/draw/sprite.h"
#include "engine/ui/graphics/line.h"

namespace Engine {

/// Draws the particles of the ParticleSystem on the same object: as a sprite, or as soft dots without one.
class ParticleGraphic : public Graphic {
 public:
  static void Describe(TypeBuilder<ParticleGraphic>& type);

  std::shared_ptr<Engine::Sprite> Sprite;

  void OnPaint(Painter& painter) override;
  bool Contains(Vec2) const override { return false; }
};

/// A trail drawn behind its object while it moves.
///
///   "Trail": { "time": 0.3, "width": 24, "colors": ["#FFFFFF", "#FFFFFF00"] }      // both from its head to its end
class Trail : public Graphic {
 public:
  static void Describe(TypeBuilder<Trail>& type);

  float Time = 0.3f;  // seconds that the end lags behind the head
  float Width = 10, EndWidth = 0;
  std::vector<Engine::Color> Colors;

  /// Restarts at the object's position.
  void Clear() { _points.clear(); }

  void OnPaint(Painter& painter) override;
  bool Contains(Vec2) const override { return false; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  struct Point {
    Vec3 Place;  // in the world
    double At;
  };
  void Follow();

  std::vector<Point> _points;  // the newest last
  LinePath _path;
};

}  // namespace Engine
