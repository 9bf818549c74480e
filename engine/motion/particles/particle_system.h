#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/vector.h"
#include "engine/motion/motion_clock.h"
#include "engine/motion/particles/spread.h"
#include "engine/scene/component.h"

namespace Engine {

struct Particle {
  Vec3 Position;  // in world or local space: see ParticleSystem::IsLocal
  Vec3 Velocity;
  float Size = 1;             // initial size; the system scales it over its life
  float Angle = 0, Spin = 0;  // degrees, degrees per second
  Engine::Color Color;
  float Lifetime = 1;   // total
  float Remaining = 1;  // if negative, it is removed in the next step

  float Age() const { return Lifetime > 0 ? 1 - Remaining / Lifetime : 1; }  // from 0 to 1
};

/// Particles emitted all at once, optionally repeated.
struct ParticleBurst {
  float Time = 0;
  Spread Count = 10;
  int Cycles = 1;  // 0: until the system's duration ends
  float Interval = 0.01f;
};
void Describe(TypeBuilder<ParticleBurst>& type);

/// A colour at a fraction of a particle's lifetime.
struct ParticleColor {
  float Age = 0;
  Engine::Color Color;
};
void Describe(TypeBuilder<ParticleColor>& type);

enum class ParticleShape { Point, Circle, Box };
void Describe(EnumBuilder<ParticleShape>& values);

/// Emits and moves particles. A ParticleGraphic on the same object draws them.
///
///   "ParticleSystem": { "duration": 1, "bursts": [[0, [20, 30]]], "lifetime": [0.5, 1], "speed": [200, 400],
///                       "size": 24, "gravity": 600, "colors": [[0, "#FFD54A"], [1, "#FFD54A00"]] }
///
/// Lengths and speeds are in the object's units, so its scale applies. By default it plays each time it is enabled.
class ParticleSystem : public Component {
 public:
  static void Describe(TypeBuilder<ParticleSystem>& type);

  // Emission
  float Duration = 1;
  bool Loops = false;
  float StartDelay = 0;
  bool AutoPlay = true;
  Spread Rate = 0;  // per second
  std::vector<ParticleBurst> Bursts;
  int MaxParticles = 500;
  /// If false, time passes but nothing is emitted.
  bool Emits = true;

  // Initial values, over the system's time
  Spread Lifetime = 1, Speed = 100, Size = 10, Angle = 0, Spin = 0;
  Engine::Color Color;
  ParticleShape Shape = ParticleShape::Point;
  Vec2 Area;             // of the shape
  float Direction = 90;  // 0 is to the right, 90 up
  float Arc = 360;       // total spread around Direction; a full circle emits outwards

  // Over a particle's life
  float Gravity = 0;                  // downwards, in units per second squared
  float Drag = 0;                     // the fraction of speed lost per second
  Curve SizeOverLife;                 // size factor by age (0 to 1); constant without keys
  std::vector<ParticleColor> Colors;  // tint by age
  /// Whether particles move with the object instead of staying in world space.
  bool IsLocal = false;

  void Play();
  /// Stops emitting; existing particles live on.
  void Stop();
  void Clear() { _particles.clear(); }

  bool IsPlaying() const { return _isPlaying; }
  bool IsAlive() const { return _isPlaying || !_particles.empty(); }
  float Time() const { return _time; }  // since the delay ended

  /// The live particles. May be modified between frames.
  std::vector<Particle>& Particles() { return _particles; }
  const std::vector<Particle>& Particles() const { return _particles; }
  /// What a particle looks like at its age.
  float SizeOf(const Particle& particle) const;
  Engine::Color ColorOf(const Particle& particle) const;

  /// A fixed seed makes it repeatable; otherwise each Play picks a new one.
  void SetSeed(std::uint32_t seed);
  std::uint32_t Seed() const { return _seed; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnMotion();
  void Move(float seconds);
  /// Emits for the time interval (after, upTo].
  void EmitBetween(float after, float upTo);
  void Emit();

  std::vector<Particle> _particles;
  MotionClock _clock;
  bool _isPlaying = false;
  float _time = 0;
  float _emitted = -1;   // emission is done up to this time
  float _rest = 0;       // fractional particles carried over
  float _rateShare = 0;  // where in its range the rate is
  Random _random;
  std::uint32_t _seed = 0;
  bool _hasSeed = false;
};

}  // namespace Engine
