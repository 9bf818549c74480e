/*
 * Emits particles over a system's time and moves them until their lifetime is used up. Each frame
 * OnMotion first moves the living particles, then hands the stretch of time since the last
 * emission to EmitBetween, which turns rate and bursts into a whole number of Emit calls. Stop
 * ends only the emission, so movement goes on for as long as the component is enabled. Random
 * draws during emission come from one seeded generator, so their order is part of what a seed
 * reproduces.
 */
#include "engine/motion/particles/particle_system.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/scene/scene_object.h"

namespace Engine {

namespace {

std::optional<Json> ExpandSpread(const Json& json) {
  const auto* list = json.Get<Json::List>();
  // Only two plain numbers are a range: [3, 8] gives low 3 and high 8. In [[0, 1], [2, 5]] the
  // entries are lists, so the whole curve becomes both bounds.
  const bool isRange = list && list->size() == 2 && (*list)[0].IsNumber() && (*list)[1].IsNumber();
  if (!list && !json.IsNumber()) return std::nullopt;
  return Json(Json::Members{{"low", isRange ? (*list)[0] : json}, {"high", isRange ? (*list)[1] : json}});
}

}  // namespace

void Spread::Describe(TypeBuilder<Spread>& type) {
  type.Field("low", &Spread::Low).Field("high", &Spread::High).Short(&ExpandSpread);
}

void Describe(TypeBuilder<ParticleBurst>& type) {
  type.Field("time", &ParticleBurst::Time)
      .Field("count", &ParticleBurst::Count)
      .Field("cycles", &ParticleBurst::Cycles)
      .Field("interval", &ParticleBurst::Interval);
}

void Describe(TypeBuilder<ParticleColor>& type) {
  type.Field("age", &ParticleColor::Age).Field("color", &ParticleColor::Color);
}

void Describe(EnumBuilder<ParticleShape>& values) {
  using enum ParticleShape;
  values.Values<Point, Circle, Box>();
}

void ParticleSystem::Describe(TypeBuilder<ParticleSystem>& type) {
  type.Base<Component>()
      .Field("duration", &ParticleSystem::Duration)
      .Field("loops", &ParticleSystem::Loops)
      .Field("startDelay", &ParticleSystem::StartDelay)
      .Field("autoPlay", &ParticleSystem::AutoPlay)
      .Field("rate", &ParticleSystem::Rate)
      .Field("bursts", &ParticleSystem::Bursts)
      .Field("maxParticles", &ParticleSystem::MaxParticles)
      .Field("lifetime", &ParticleSystem::Lifetime)
      .Field("speed", &ParticleSystem::Speed)
      .Field("size", &ParticleSystem::Size)
      .Field("angle", &ParticleSystem::Angle)
      .Field("spin", &ParticleSystem::Spin)
      .Field("color", &ParticleSystem::Color)
      .Field("shape", &ParticleSystem::Shape)
      .Field("area", &ParticleSystem::Area)
      .Field("direction", &ParticleSystem::Direction)
      .Field("arc", &ParticleSystem::Arc)
      .Field("gravity", &ParticleSystem::Gravity)
      .Field("drag", &ParticleSystem::Drag)
      .Field("sizeOverLife", &ParticleSystem::SizeOverLife)
      .Field("colors", &ParticleSystem::Colors)
      .Field("isLocal", &ParticleSystem::IsLocal)
      .Operation("Play", &ParticleSystem::Play)
      .Operation("Stop", &ParticleSystem::Stop)
      .Operation("Clear", &ParticleSystem::Clear);
}

void ParticleSystem::OnEnable() {
  Loop::Current().During(Phase::Motion) += Method<&ParticleSystem::OnMotion>(this);
  if (AutoPlay) Play();
}

void ParticleSystem::OnDisable() {
  Loop::Current().During(Phase::Motion) -= Method<&ParticleSystem::OnMotion>(this);
  Stop();
  Clear();
}

void ParticleSystem::Play() {
  // A call while playing is ignored rather than restarting the system.
  if (_isPlaying) return;
  _isPlaying = true;
  _time = -StartDelay;
  // A negative value marks the start of a round; it lies before 0, so a burst at time 0 still
  // counts as due.
  _emitted = -1;
  _rest = 0;
  if (!_hasSeed) _seed = Random::ForShow().Next();
  _random.Seed(_seed);
  _clock.Start();
}

void ParticleSystem::Stop() {
  _isPlaying = false;
}

void ParticleSystem::SetSeed(std::uint32_t seed) {
  _seed = seed;
  _hasSeed = true;
}

float ParticleSystem::SizeOf(const Particle& particle) const {
  // A curve without keys evaluates to 0, which would make each particle vanish, hence the 1.
  return particle.Size * (SizeOverLife.Keys().empty() ? 1 : SizeOverLife.Evaluate(particle.Age()));
}

Color ParticleSystem::ColorOf(const Particle& particle) const {
  if (Colors.empty()) return particle.Color;
  const float age = particle.Age();
  // Expects Colors in ascending order of age. The first and last colours hold outside their ages.
  // With entries at 0 and 0.5, age 0.25 is blended halfway.
  const auto next = std::find_if(Colors.begin(), Colors.end(), [&](const ParticleColor& one) { return one.Age > age; });
  if (next == Colors.begin()) return particle.Color * next->Color;
  const ParticleColor& from = *(next - 1);
  if (next == Colors.end()) return particle.Color * from.Color;
  return particle.Color * Lerp(from.Color, next->Color, (age - from.Age) / (next->Age - from.Age));
}

void ParticleSystem::OnMotion() {
  const float seconds = _clock.Passed();
  // Moving comes before emitting, so a new particle is first shown where it was born.
  Move(seconds);
  if (!_isPlaying) return;
  _time += seconds;
  // A long frame may span several rounds: with a duration of 1 and a time of 2.2, the current
  // round is finished, a whole one emitted, and 0.2 is left for the call below.
  while (_time >= Duration) {
    EmitBetween(_emitted, Duration);
    // A duration of 0 would never reduce the time and so loop forever; it emits once and stops,
    // even if Loops is set.
    if (!Loops || Duration <= 0) return Stop();
    _time -= Duration;
    _emitted = -1;
  }
  if (_time >= 0) EmitBetween(_emitted, _time);
}

void ParticleSystem::Move(float seconds) {
  if (_particles.empty()) return;
  // Gravity is given in the object's units, so particles in world space need it scaled.
  const float fall = Gravity * (IsLocal ? 1 : Transform().WorldScale().Y) * seconds;
  // Limited to 0, since a strong drag in a long frame would otherwise reverse the motion: drag 2
  // over 0.6 seconds gives -0.2.
  const float kept = std::max(0.0f, 1 - Drag * seconds);
  for (Particle& particle : _particles) {
    particle.Velocity.Y -= fall;
    particle.Velocity *= kept;
    particle.Position += particle.Velocity * seconds;
    particle.Angle += particle.Spin * seconds;
    particle.Remaining -= seconds;
  }
  std::erase_if(_particles, [](const Particle& particle) { return particle.Remaining <= 0; });
}

void ParticleSystem::EmitBetween(float after, float upTo) {
  _emitted = upTo;
  // Drawn once a round: one draw a frame would even out, and make what a seed repeats depend on the frame rate.
  if (after < 0) _rateShare = _random.Range(0.0f, 1.0f);
  // The limit keeps the start marker out of the length: at 10 per second, from -1 to 0.1 gives 1
  // particle, not 11.
  float count = Rate.Evaluate(upTo, _rateShare) * (upTo - std::max(after, 0.0f));
  for (const ParticleBurst& burst : Bursts) {
    // An interval of 0 would divide by zero below, and an endless burst would never get past upTo.
    const float interval = std::max(burst.Interval, 0.001f);
    // Skips cycles already done. With time 0, interval 0.5 and after = 1.2 it starts at cycle 2,
    // whose time 1.0 is rejected below, so 1.5 is the next one due.
    int cycle = std::max(0, static_cast<int>((after - burst.Time) / interval));
    for (; burst.Cycles <= 0 || cycle < burst.Cycles; ++cycle) {
      const float time = burst.Time + static_cast<float>(cycle) * interval;
      if (time > upTo) break;
      if (time > after) count += burst.Count.Draw(time, _random);
    }
  }
  _rest += count;
  // The small addition lets a sum such as 0.99999 count as 1 despite rounding. The rest may then
  // be slightly negative, which the next call evens out.
  const int whole = static_cast<int>(_rest + 1e-4f);
  _rest -= static_cast<float>(whole);
  // The count has already been taken from the rest, so no backlog bursts out once Emits is true
  // again. Particles beyond the maximum are dropped in the same way.
  if (!Emits) return;
  for (int one = 0; one < whole && static_cast<int>(_particles.size()) < MaxParticles; ++one) Emit();
}

void ParticleSystem::Emit() {
  const auto draw = [&](const Spread& spread) { return spread.Draw(_time, _random); };
  const auto turn = [](float degrees) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    return Vec2{std::cos(angle), std::sin(angle)};
  };
  Vec2 place;
  Vec2 direction = turn(Direction + _random.Range(-Arc / 2, Arc / 2));
  if (Shape == ParticleShape::Box) {
    place = Area * Vec2{_random.Range(-0.5f, 0.5f), _random.Range(-0.5f, 0.5f)};
  } else if (Shape == ParticleShape::Circle) {
    const Vec2 side = turn(_random.Range(0.0f, 360.0f));
    // The root spreads particles evenly over the surface; without it they would crowd at the
    // centre. Area is the full width and height, hence the half.
    place = Area * side * (std::sqrt(_random.Range(0.0f, 1.0f)) / 2);
    if (Arc >= 360) direction = side;
  }
  Particle particle;
  particle.Position = place;
  particle.Velocity = direction * draw(Speed);
  particle.Size = draw(Size);
  particle.Angle = draw(Angle);
  particle.Spin = draw(Spin);
  particle.Color = Color;
  particle.Lifetime = particle.Remaining = draw(Lifetime);
  // Converted once, at birth, so later movement of the object does not drag the particle along.
  if (!IsLocal) {
    const Matrix& world = Transform().WorldMatrix();
    particle.Position = world * particle.Position;
    particle.Velocity = world.Turn(particle.Velocity);
    particle.Size *= world.Right.Length();
  }
  _particles.push_back(particle);
}

}  // namespace Engine
