#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/tools/sound_maker/filter.h"
#include "game/tools/sound_maker/instruments.h"
#include "game/tools/sound_maker/sound.h"

namespace Zelkin {

namespace {

constexpr double kLength = 14, kQuiet = -28;

/// Air that swells a whole number of times in the loop, its colour with it. Between swells it keeps some of its level.
struct Wind {
  double Hertz, SwellHertz;  // at its calmest, and added to it at its strongest
  int Swells;
  double Calm;
  double Sharpness;
};

/// Goes through the same noise twice and keeps the second time, whose beginning knows its end.
Samples Blow(const Wind& wind, double phase, Engine::Random& random) {
  Samples noise(static_cast<std::size_t>(kLength * kRate)), air(noise.size());
  for (float& sample : noise) sample = static_cast<float>(random.Share() * 2 - 1);
  Band band;
  OnePole soft(2500);
  for (int round = 0; round < 2; ++round) {
    for (std::size_t at = 0; at < noise.size(); ++at) {
      const double turn = static_cast<double>(at) / static_cast<double>(noise.size()) * wind.Swells + phase;
      const double swell = std::pow(0.5 - 0.5 * std::cos(2 * std::numbers::pi * turn), 1.5);
      const double blown = band.Next(noise[at], wind.Hertz + wind.SwellHertz * swell, wind.Sharpness);
      air[at] = static_cast<float>(soft.Low(blown) * (wind.Calm + (1 - wind.Calm) * swell));
    }
  }
  return air;
}

Wave Blow(std::initializer_list<Wind> winds, Engine::Random& random) {
  Wave wave(kLength);
  for (const Wind& wind : winds) {
    for (const double side : {-0.7, 0.7}) wave.Add(0, Blow(wind, side * 0.08, random), 1, side);
  }
  return wave;
}

/// Small round sounds all over the loop: drops, bubbles, far birds.
void Scatter(Wave& wave, int count, double level, Engine::Random& random, Samples (*make)(double)) {
  for (int i = 0; i < count; ++i) {
    const double at = random.Share() * kLength, pitch = random.Share(), pan = random.Share() * 1.6 - 0.8;
    wave.Add(at, make(pitch), level * (0.3 + 0.7 * random.Share()), pan);
  }
}

Wave Water(int swells, double hertz, std::uint32_t seed) {
  Engine::Random random(seed);
  Wave wave = Blow({{hertz, hertz * 1.5, swells, 0.12, 0.5}, {90, 60, swells * 2, 0.4, 0.7}}, random);
  return wave;
}

Wave Rain() {
  Engine::Random random(13);
  Wave wave = Blow({{1500, 300, 2, 0.75, 0.4}, {300, 100, 3, 0.6, 0.5}}, random);
  Scatter(wave, 260, 0.5, random,
          [](double pitch) { return Slide(12 + pitch * 14, 16 + pitch * 14, 0.03 + pitch * 0.02); });
  return wave;
}

Wave Stream() {
  Engine::Random random(14);
  Wave wave = Blow({{420, 160, 5, 0.7, 0.6}, {900, 200, 3, 0.6, 0.5}}, random);
  Scatter(wave, 420, 0.45, random,
          [](double pitch) { return Slide(pitch * 17, pitch * 17 + 5, 0.05 + 0.06 * (1 - pitch)); });
  return wave;
}

Wave Forest() {
  Engine::Random random(15);
  Wave wave = Blow({{600, 500, 2, 0.35, 0.5}, {250, 100, 3, 0.4, 0.7}}, random);
  for (const double at : {1.3, 4.9, 5.6, 9.4, 12.2}) {  // a far bird, each time a little different
    const double pan = random.Share() * 1.4 - 0.7, note = 30 + std::floor(random.Share() * 4);
    const int calls = 2 + random.Range(0, 3);
    for (int call = 0; call < calls; ++call)
      wave.Add(at + call * 0.16, Slide(note, note + (call % 2 ? -3 : 4), 0.12), 0.12, pan);
  }
  wave.Reverb(1.6, 0.12);
  return wave;
}

Wave Winter() {
  Engine::Random random(16);
  return Blow({{280, 260, 2, 0.3, 4}, {420, 300, 3, 0.15, 6}, {200, 80, 1, 0.5, 0.7}}, random);
}

}  // namespace

std::vector<Sound> Ambiences() {
  return {
      {"beach", kQuiet, Water(3, 420, 11)}, {"ocean", kQuiet, Water(2, 260, 12)}, {"rain", kQuiet, Rain()},
      {"stream", kQuiet, Stream()},         {"forest", kQuiet, Forest()},         {"winter", kQuiet, Winter()},
  };
}

}  // namespace Zelkin
