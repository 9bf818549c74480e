/*
 * Drags the particles of a system toward a movable end position by rewriting their positions once
 * a frame. OnStart keeps the system's starting Z for the flat mode, and each update passes the
 * frame time to Attract, which works in the system's own space, local or world. Arrived particles
 * are expired during the walk and reported only after it.
 */
#include "framework/economy/feedback/particle_attractor.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/loop.h"

namespace Veltrane {

void ParticleAttractor::Describe(Engine::TypeBuilder<ParticleAttractor>& type) {
  type.Base<Engine::Component>()
      .Field("particleSystem", &ParticleAttractor::_particleSystem)
      .Field("attractionSpeed", &ParticleAttractor::_attractionSpeed)
      .Field("minDistance", &ParticleAttractor::MinDistance)
      .Field("ignoreZAxis", &ParticleAttractor::_ignoreZAxis)
      .Field("onParticleReachedEnd", &ParticleAttractor::OnParticleReachedEnd)
      .Field("onEndPositionInvalid", &ParticleAttractor::OnEndPositionInvalid);
}

void ParticleAttractor::OnStart() {
  if (_particleSystem) _startZ = _particleSystem->Transform().Position().Z;
}

void ParticleAttractor::OnUpdate() {
  Attract(Engine::Time::Delta());
}

void ParticleAttractor::Attract(float seconds) {
  // This test comes first, so the event is raised even when no system is set.
  if (!EndPositionProvider || !EndPositionProvider->IsValid()) return OnEndPositionInvalid.Raise();
  if (!_particleSystem) return;
  Engine::ParticleSystem& system = *_particleSystem;
  Engine::Vec3 end = EndPositionProvider->Position();
  if (_ignoreZAxis) end.Z = _startZ;
  if (system.IsLocal) end = system.Transform().ToLocal(end);
  // World positions include the object's scale, so lengths must too: with a Right axis of length
  // 2, a MinDistance of 0.1 becomes 0.2.
  const float unit = system.IsLocal ? 1 : system.Transform().WorldMatrix().Right.Length();
  const float minDistanceSqr = MinDistance * unit * MinDistance * unit;

  int arrived = 0;
  float age = -1, step = 0;  // particles of one cycle are neighbours and of one age
  for (Engine::Particle& particle : system.Particles()) {
    const Engine::Vec3 way = end - particle.Position;
    const float distanceSqr = Dot(way, way);
    if (distanceSqr <= minDistanceSqr) {
      particle.Remaining = -1;
      ++arrived;
      continue;
    }
    if (const float own = particle.Lifetime - particle.Remaining; own != age) {
      age = own;
      step = _attractionSpeed.Evaluate(age) * unit * seconds;
    }
    // Never past the end: a fast particle would swing around it without arriving.
    particle.Position += way * std::min(step / std::sqrt(distanceSqr), 1.0f);
    // At distance 3 a step of 5 lands exactly on the end. Clearing the velocity keeps the
    // particle's own motion from carrying it off before the next call counts it as arrived.
    if (step * step >= distanceSqr) particle.Velocity = {};
  }
  for (; arrived > 0; --arrived) OnParticleReachedEnd.Raise();  // after the walk: a handler may clear the system
}

}  // namespace Veltrane
