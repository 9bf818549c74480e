/*
 * Computes the raw samples from which effects and music are put together. Strike and Hold add up
 * pure tones through AddTone and then shape the result with Ease; Slide makes a single gliding
 * tone, and Breath sends noise through a moving band and a soft low pass. Each returns a new mono
 * buffer that the caller places in a Wave. Pitches are half tones from D4, which Frequency turns
 * into hertz.
 */
#include "game/tools/sound_maker/instruments.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>

#include "game/tools/sound_maker/filter.h"

namespace Zelkin {

const Instrument kWood = {{{1, 1, 0.09}, {2.42, 0.3, 0.05}, {3.9, 0.1, 0.03}}, 0.001};
const Instrument kKalimba = {{{1, 1, 1.1}, {2, 0.1, 0.5}, {3.01, 0.05, 0.3}, {5.3, 0.06, 0.07}}, 0.003};
const Instrument kMarimba = {{{1, 1, 0.55}, {3.95, 0.16, 0.14}, {9.3, 0.02, 0.04}}, 0.002};
const Instrument kBell = {{{1, 1, 1.7}, {2.003, 0.3, 1.1}, {3.01, 0.12, 0.7}, {4.16, 0.07, 0.35}}, 0.003};
const Instrument kChime = {{{1, 1, 2.6}, {1.004, 0.5, 2.6}, {2.76, 0.22, 1.2}, {5.4, 0.04, 0.4}}, 0.004};
// Ratios just beside whole numbers keep the sound alive: 1 and 1.002 drift against each other
// about 0.9 times a second at A4.
const Instrument kPiano = {{{1, 1, 3.2},
                            {1.002, 0.4, 3.6},
                            {2.001, 0.5, 2.5},
                            {3.004, 0.3, 1.8},
                            {4.01, 0.17, 1.3},
                            {5.02, 0.1, 0.9},
                            {6.03, 0.05, 0.7},
                            {7.05, 0.03, 0.5}},
                           0.006};

namespace {

// Partials above this are left out. The 9.3 partial of kMarimba is heard up to note 20, at about
// 8670 Hz, and dropped from note 21.
constexpr double kHighestTone = 9000;

/// How far a fade over so many samples has come; it begins and ends without a corner.
double Ease(std::size_t at, double samples) {
  // `samples` must be above zero, or the first share would be 0 / 0.
  const double share = static_cast<double>(at) / samples;
  return share >= 1 ? 1 : 0.5 - 0.5 * std::cos(share * std::numbers::pi);
}

/// A pure tone of which each sample keeps so much of the one before. It begins in silence.
void AddTone(Samples& sound, std::size_t count, double hertz, double level, double keeps) {
  // The tone is a point turning round zero, so each sample costs a few multiplications instead of
  // a sine. `keeps` shrinks the radius at each turn; 1 holds the level.
  const std::complex<double> turn = std::polar(keeps, 2 * std::numbers::pi * hertz / kRate);
  double real = level, imaginary = 0;
  for (std::size_t at = 0; at < count; ++at) {
    sound[at] += static_cast<float>(imaginary);
    // Both new parts need the old real part, which the next line overwrites.
    const double before = real;
    real = before * turn.real() - imaginary * turn.imag();
    imaginary = before * turn.imag() + imaginary * turn.real();
  }
}

}  // namespace

double Frequency(double note) {
  // Twelve half tones double the frequency, and note 7 gives 440 Hz. Fractions and negative notes
  // work too.
  return 293.665 * std::pow(2, note / 12);
}

int Pentatonic(int step) {
  constexpr int notes[] = {0, 2, 4, 7, 9};
  // Integer division rounds towards zero, so steps below zero are shifted to round down. Step -1
  // gives octave -1 and index 4, which is -12 + 9 = -3; step 7 gives 12 + 4 = 16.
  const int octave = step >= 0 ? step / 5 : (step - 4) / 5;
  return octave * 12 + notes[step - octave * 5];
}

Samples Strike(const Instrument& instrument, double note) {
  const double hertz = Frequency(note), length = std::pow(440 / hertz, 0.6);
  double longest = 0;
  // The buffer must hold the longest partial, since AddTone writes `count` samples without
  // checking the size.
  for (const Partial& partial : instrument.Partials) longest = std::max(longest, partial.Seconds * length);
  Samples sound(static_cast<std::size_t>(longest * kRate));
  for (const Partial& partial : instrument.Partials) {
    const double tone = hertz * partial.Ratio;
    if (tone > kHighestTone) continue;
    const auto count = static_cast<std::size_t>(partial.Seconds * length * kRate);
    // After `count` samples a partial has fallen to a thousandth of its level, so stopping there
    // makes no click.
    AddTone(sound, count, tone, partial.Level, std::pow(0.001, 1.0 / static_cast<double>(count)));
  }
  const double attack = instrument.Attack * kRate;
  for (std::size_t at = 0; at < std::min(sound.size(), static_cast<std::size_t>(attack)); ++at) {
    sound[at] *= static_cast<float>(Ease(at, attack));
  }
  return sound;
}

Samples Hold(double note, double seconds, double attack, double release) {
  Samples sound(static_cast<std::size_t>((seconds + release) * kRate));
  constexpr std::pair<double, double> tones[] = {{0.9985, 0.5}, {1.0015, 0.5}, {2.001, 0.16}, {2.998, 0.05}};
  // The two tones 0.15% below and above the note beat slowly against each other. They do not fade
  // by themselves; the loop below shapes them.
  for (const auto& [ratio, level] : tones) AddTone(sound, sound.size(), Frequency(note) * ratio, level, 1);
  for (std::size_t at = 0; at < sound.size(); ++at) {
    sound[at] *= static_cast<float>(Ease(at, attack * kRate) * Ease(sound.size() - at, release * kRate));
  }
  return sound;
}

Samples Slide(double fromNote, double toNote, double seconds) {
  Samples sound(static_cast<std::size_t>(seconds * kRate));
  double turn = 0;
  for (std::size_t at = 0; at < sound.size(); ++at) {
    const double share = static_cast<double>(at) / static_cast<double>(sound.size());
    // The pitch changes all the time, so the phase is summed sample by sample. The root makes it
    // move fastest at first: after a quarter of the time it is halfway.
    turn += Frequency(fromNote + (toNote - fromNote) * std::sqrt(share)) / kRate;
    sound[at] =
        static_cast<float>(std::sin(2 * std::numbers::pi * turn) * std::pow(1 - share, 2) * Ease(at, 0.002 * kRate));
  }
  return sound;
}

Samples Breath(double fromHertz, double toHertz, double seconds, double top, double sharpness, Engine::Random& random) {
  Samples sound(static_cast<std::size_t>(seconds * kRate));
  Band band;
  OnePole soft(1500);
  for (std::size_t at = 0; at < sound.size(); ++at) {
    const double share = static_cast<double>(at) / static_cast<double>(sound.size());
    // A `top` of 0 or 1 is allowed, because the branch that would divide by zero is then never
    // taken.
    const double swell = share < top ? share / top : (1 - share) / (1 - top);
    // The frequency moves by equal ratios, so `fromHertz` must not be zero. From 350 to 1200 Hz it
    // passes about 648 halfway.
    const double air = band.Next(random.Share() * 2 - 1, fromHertz * std::pow(toHertz / fromHertz, share), sharpness);
    sound[at] = static_cast<float>(soft.Low(air) * swell * swell * (3 - 2 * swell));
  }
  return sound;
}

}  // namespace Zelkin
