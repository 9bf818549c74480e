#pragma once

#include <array>
#include <string>
#include <vector>

namespace Zelkin {

/// One side of a sound: so many samples a second, from -1 to 1.
using Samples = std::vector<float>;
constexpr int kRate = 44100;

/// A sound in the making, left and right. It grows as far as what is added to it sounds.
///
/// One with a length of its own is a loop and has no ends: what sounds beyond its last sample goes on at its first.
class Wave {
 public:
  Wave() = default;
  explicit Wave(double loopSeconds);

  /// From -1, left, to 1, right.
  void Add(double at, const Samples& sound, double level = 1, double pan = 0);
  void Add(double at, const Wave& other);
  /// A room around it, that takes so long to fall silent.
  void Reverb(double seconds, double level);
  /// Brings it to a loudness in decibels, with soft ends and no peak that stands out.
  void Finish(double loudness);

  /// Of its loudest moment, as the ear weighs it: little for the lowest tones, and for what is over at once.
  double Loudness() const;
  double Peak() const;
  double Seconds() const { return static_cast<double>(_sides[0].size()) / kRate; }
  /// As a wave file of 16 bits.
  std::string ToFile() const;

 private:
  void Add(Samples& side, double at, const Samples& sound, double level);
  void CutSilence();

  std::array<Samples, 2> _sides;
  bool _loops = false;
};

}  // namespace Zelkin
