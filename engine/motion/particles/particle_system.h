#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/vector.h"
#include "engine/motion/motion_clock.h"
#include "engine/motion/particles/spread.h"
#include "engine/scene/component.h"

namespace Engine {

struct Particle {
  Vec3 Position;  // in the world, or seen from its system: see ParticleSystem::IsLocal
  Vec3 Velocity;
  float Size = 1;             // as it began; the system says how it changes over its life
  float Angle = 0, Spin = 0;  // degrees, a second
  Engine::Color Color;
  float Lifetime = 1;   // in all
  float Remaining = 1;  // below 0 it is gone with the next step

  float Age() const { return Lifetime > 0 ? 1 - Remaining / Lifetime : 1; }  // from 0 to 1
};

/// Particles that come all at once, and perhaps again.
struct ParticleBurst {
  float Time = 0;
  Spread Count = 10;
  int Cycles = 1;  // 0: until the system's time is over
  float Interval = 0.01f;
};
void Describe(TypeBuilder<ParticleBurst>& type);

/// A colour at a share of a particle's life.
struct ParticleColor {
  float Age = 0;
  Engine::Color Color;
};
void Describe(TypeBuilder<ParticleColor>& type);

enum class ParticleShape { Point, Circle, Box };
void Describe(EnumBuilder<ParticleShape>& values);

/// Sends out particles and moves them. It draws nothing: a ParticleGraphic beside it does.
///
///   "ParticleSystem": { "duration": 1, "bursts": [[0, [20, 30]]], "lifetime": [0.5, 1], "speed": [200, 400],
///                       "size": 24, "gravity": 600, "colors": [[0, "#FFD54A"], [1, "#FFD54A00"]] }
///
/// Lengths and speeds are in the units of its object, whose scale counts. It plays whenever it is switched on.
class ParticleSystem : public Component {
 public:
  static void Describe(TypeBuilder<ParticleSystem>& type);

  // When and how many
  float Duration = 1;
  bool Loops = false;
  float StartDelay = 0;
  bool AutoPlay = true;
  Spread Rate = 0;  // a second
  std::vector<ParticleBurst> Bursts;
  int MaxParticles = 500;
  /// Switched off, time passes but nothing comes.
  bool Emits = true;

  // How each begins; over the system's time
  Spread Lifetime = 1, Speed = 100, Size = 10, Angle = 0, Spin = 0;
  Engine::Color Color;
  ParticleShape Shape = ParticleShape::Point;
  Vec2 Area;             // of the shape
  float Direction = 90;  // 0 is to the right, 90 up
  float Arc = 360;       // how far directions stray from it, to both sides together; from a full circle: outwards

  // How it goes on
  float Gravity = 0;                  // down, in units a second each second
  float Drag = 0;                     // the share of its speed that it loses in a second
  Curve SizeOverLife;                 // factors, over its age from 0 to 1; without keys it stays
  std::vector<ParticleColor> Colors;  // multiply its own, by age
  /// Its particles follow its object; else they stay in the world once they are out.
  bool IsLocal = false;

  void Play();
  /// Nothing new comes; what is there lives on.
  void Stop();
  void Clear() { _particles.clear(); }

  bool IsPlaying() const { return _isPlaying; }
  bool IsAlive() const { return _isPlaying || !_particles.empty(); }
  float Time() const { return _time; }  // since the delay ended

  /// All that live now. May be changed in place between two frames.
  std::vector<Particle>& Particles() { return _particles; }
  const std::vector<Particle>& Particles() const { return _particles; }
  /// What a particle looks like at its age.
  float SizeOf(const Particle& particle) const;
  Engine::Color ColorOf(const Particle& particle) const;

  /// With a seed of its own it looks the same each time. Without one it takes another with each Play.
  void SetSeed(std::uint32_t seed);
  std::uint32_t Seed() const { return _seed; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnMotion();
  void Move(float seconds);
  /// What comes after one time of the system, up to and with another.
  void EmitBetween(float after, float upTo);
  void Emit();

  std::vector<Particle> _particles;
  MotionClock _clock;
  bool _isPlaying = false;
  float _time = 0;
  float _emitted = -1;  // up to this time everything has come
  float _rest = 0;      // parts of a particle
  Random _random;
  std::uint32_t _seed = 0;
  bool _hasSeed = false;
};

}  // namespace Engine
