/*
 * Paints particles and motion trails as UI graphics, in the coordinates of their own object.
 * ParticleGraphic stores nothing of the simulation and reads the ParticleSystem beside it at each
 * paint. Trail records its world position during the layout phase while it is enabled, and OnPaint
 * turns the recorded points into a tapering path.
 */
#include "engine/ui/motion/particle_graphic.h"

#include "engine/draw/render/painter.h"
#include "engine/frame/loop.h"
#include "engine/motion/particles/particle_system.h"

namespace Engine {

void ParticleGraphic::Describe(TypeBuilder<ParticleGraphic>& type) {
  type.Base<Graphic>().Field("sprite", &ParticleGraphic::Sprite);
}

void ParticleGraphic::OnPaint(Painter& painter) {
  const auto* system = Host().GetComponent<ParticleSystem>();
  if (!system) return;
  // Particles of a local system are drawn where they say; others are in world coordinates and have
  // to be converted.
  const Matrix world = system->IsLocal ? Matrix() : Transform().WorldMatrix(), toLocal = world.Inverse();
  // Cancels the object's scale: at a world scale of 2, sizes are halved here. The lower bound
  // prevents a division by zero.
  const float scale = 1 / std::max(world.Right.Length(), 1e-6f);
  for (const Particle& particle : system->Particles()) {
    const Vec2 center = (toLocal * particle.Position).Flat();
    const float size = system->SizeOf(particle) * scale;
    const Paint paint = PaintWith(system->ColorOf(particle) * Color);
    if (size <= 0) continue;
    if (Sprite) {
      painter.Draw(*Sprite, center, {size, size}, particle.Angle, paint);
    } else {
      painter.DrawDot(center, size, paint);
    }
  }
}

void Trail::Describe(TypeBuilder<Trail>& type) {
  type.Base<Graphic>()
      .Field("time", &Trail::Time)
      .Field("width", &Trail::Width)
      .Field("endWidth", &Trail::EndWidth)
      .Field("colors", &Trail::Colors);
}

void Trail::OnEnable() {
  Graphic::OnEnable();
  Loop::Current().During(Phase::Layout) += Method<&Trail::Follow>(this);  // once everything has moved
}

void Trail::OnDisable() {
  Loop::Current().During(Phase::Layout) -= Method<&Trail::Follow>(this);
  // Otherwise a trail enabled again elsewhere could start from its old place.
  Clear();
  Graphic::OnDisable();
}

void Trail::Follow() {
  const double now = Engine::Time::Now();
  std::erase_if(_points, [&](const Point& point) { return now - point.At > static_cast<double>(Time); });
  const Vec3 place = Transform().Position();
  if (_points.empty() || _points.back().Place != place) {
    _points.push_back({place, now});
  } else if (_points.size() == 1) {
    // Keeps a resting object's only point fresh, so that the trail starts with an age near zero
    // when it moves off.
    _points.back().At = now;  // at rest
  }
}

void Trail::OnPaint(Painter& painter) {
  const Matrix toLocal = Transform().WorldMatrix().Inverse();
  _path.Clear();
  _path.SetColors(Colors);
  const double now = Engine::Time::Now();
  // Newest first, so that widths and colors run from the head to the end.
  for (auto point = _points.rbegin(); point != _points.rend(); ++point) {
    const float age = static_cast<float>(now - point->At) / std::max(Time, 1e-3f);
    _path.Add((toLocal * point->Place).Flat(), Lerp(Width, EndWidth, age));
  }
  _path.Paint(painter, Color * Tint);
}

}  // namespace Engine
