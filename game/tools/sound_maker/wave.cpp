/*
 * Mixes samples into a left and a right buffer and turns the result into the bytes of a 16-bit
 * stereo wave file. Sounds are added first, reverb goes over the whole mix, then the level is set,
 * and the file is written last, since writing neither scales nor limits. Both sides keep the same
 * length at every step, and the loops that walk them together by the length of the first rely on
 * that.
 */
#include "game/tools/sound_maker/wave.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

#include "game/tools/sound_maker/filter.h"

namespace Zelkin {

namespace {

constexpr double kHighestPeak = 0.6;

/// Delay lines that feed each other, each losing as much as its length asks and its highs first.
class Room {
 public:
  explicit Room(double seconds) {
    constexpr std::size_t lengths[kLines] = {1103, 1279, 1447, 1621, 1811, 1993, 2213, 2399};
    for (std::size_t line = 0; line < kLines; ++line) {
      _lines[line].resize(lengths[line]);
      // A pass through a line takes its length in samples, so this factor brings the level down by
      // 60 dB after the given seconds. For 1103 samples and one second it is about 0.84, and some
      // 40 passes multiply to 0.001.
      _keeps[line] = std::pow(10, -3.0 * static_cast<double>(lengths[line]) / (seconds * kRate));
    }
  }

  std::array<double, 2> Next(double left, double right) {
    std::array<double, kLines> out;
    double sum = 0;
    for (std::size_t line = 0; line < kLines; ++line) {
      // Reads the sample stored one full line length ago. All lines are read before the next loop
      // writes, because each write needs the sum of them all.
      out[line] = _damping[line].Low(_lines[line][_at[line]] * _keeps[line]);
      sum += out[line];
    }
    for (std::size_t line = 0; line < kLines; ++line) {
      // Taking away a quarter of the sum mixes the lines without changing their total energy. A
      // lone 1 comes back as 0.75 in its own line and -0.25 in the seven others, whose squares add
      // up to 1 again.
      _lines[line][_at[line]] = out[line] - sum * 2 / kLines + (line % 2 ? right : left);
      if (++_at[line] == _lines[line].size()) _at[line] = 0;
    }
    return {out[0] - out[2] + out[4] - out[6], out[1] - out[3] + out[5] - out[7]};
  }

 private:
  static constexpr std::size_t kLines = 8;
  std::array<std::vector<double>, kLines> _lines;
  std::array<std::size_t, kLines> _at{};
  std::array<double, kLines> _keeps;
  std::array<OnePole, kLines> _damping = {OnePole(4000), OnePole(4000), OnePole(4000), OnePole(4000),
                                          OnePole(4000), OnePole(4000), OnePole(4000), OnePole(4000)};
};

}  // namespace

Wave::Wave(double loopSeconds) : _loops(true) {
  for (Samples& side : _sides) side.resize(static_cast<std::size_t>(std::lround(loopSeconds * kRate)));
}

void Wave::Add(double at, const Samples& sound, double level, double pan) {
  // Maps -1, 0 and 1 to 0, 45 and 90 degrees, so that the power of both sides together stays the
  // same. The factor of root two makes the middle play at exactly the given level on each side.
  const double turn = (std::clamp(pan, -1.0, 1.0) + 1) * std::numbers::pi / 4;
  Add(_sides[0], at, sound, level * std::cos(turn) * std::numbers::sqrt2);
  Add(_sides[1], at, sound, level * std::sin(turn) * std::numbers::sqrt2);
}

void Wave::Add(double at, const Wave& other) {
  for (std::size_t side = 0; side < 2; ++side) Add(_sides[side], at, other._sides[side], 1);
}

void Wave::Add(Samples& side, double at, const Samples& sound, double level) {
  const auto begin = static_cast<std::size_t>(std::lround(at * kRate));
  if (!_loops && side.size() < begin + sound.size()) side.resize(begin + sound.size());
  // Only a loop can begin past its end: 5 seconds into a loop of 4 lands at 1.
  std::size_t to = begin % side.size();
  for (const float sample : sound) {
    side[to] += static_cast<float>(sample * level);
    if (++to == side.size()) to = 0;
  }
}

void Wave::Reverb(double seconds, double level) {
  Room room(seconds);
  if (_loops) {  // once around, so that the end is heard in the beginning
    for (std::size_t at = 0; at < _sides[0].size(); ++at) room.Next(_sides[0][at], _sides[1][at]);
  } else {
    for (Samples& side : _sides) side.resize(side.size() + static_cast<std::size_t>(seconds * kRate));
  }
  for (std::size_t at = 0; at < _sides[0].size(); ++at) {
    // Both sides are read before either is changed, so the echo is not fed back into the room.
    const auto echo = room.Next(_sides[0][at], _sides[1][at]);
    for (std::size_t side = 0; side < 2; ++side) _sides[side][at] += static_cast<float>(echo[side] * level);
  }
}

void Wave::Finish(double loudness) {
  double gain = std::pow(10, (loudness - Loudness()) / 20);
  // The peak limit wins over the loudness: a gain of 2 on a peak of 0.4 becomes 1.5, and the sound
  // stays quieter than asked.
  gain = std::min(gain, kHighestPeak / Peak());
  for (Samples& side : _sides) {
    for (float& sample : side) sample *= static_cast<float>(gain);
  }
  if (!_loops) CutSilence();
}

void Wave::CutSilence() {
  constexpr float silence = 0.0006f;  // 64 dB below the loudest possible
  std::size_t end = 0;
  for (const Samples& side : _sides) {
    // The second side starts where the first was last heard, so the end found is the later of the
    // two.
    for (std::size_t at = end; at < side.size(); ++at) {
      if (std::abs(side[at]) > silence) end = at + 1;
    }
  }
  // A millisecond in, and 50 out or a third of a shorter sound. If all is silent, the end is 0 and
  // both sides become empty.
  const std::size_t fadeIn = kRate / 1000, fadeOut = std::min<std::size_t>(end / 3, kRate / 20);
  for (Samples& side : _sides) {
    side.resize(end);
    for (std::size_t at = 0; at < std::min(fadeIn, end); ++at)
      side[at] *= static_cast<float>(at) / static_cast<float>(fadeIn);
    for (std::size_t at = 0; at < fadeOut; ++at)
      side[end - 1 - at] *= static_cast<float>(at) / static_cast<float>(fadeOut);
  }
}

double Wave::Loudness() const {
  constexpr std::size_t window = kRate / 10;
  std::vector<double> energy(_sides[0].size() / window + 1);
  for (const Samples& side : _sides) {
    OnePole first(200), second(200);
    for (std::size_t at = 0; at < side.size(); ++at) {
      const double heard = second.High(first.High(side[at]));
      // Averages over both sides and a full window, so a sound shorter than the window measures
      // quieter.
      energy[at / window] += heard * heard / window / 2;
    }
  }
  double loudest = 1e-12;  // of two neighbours, for the loudest moment may lie across them
  for (std::size_t at = 0; at < energy.size(); ++at)
    loudest = std::max(loudest, energy[at] + (at ? energy[at - 1] : 0));
  return 10 * std::log10(loudest);
}

double Wave::Peak() const {
  float peak = 1e-6f;
  for (const Samples& side : _sides) {
    for (const float sample : side) peak = std::max(peak, std::abs(sample));
  }
  return peak;
}

std::string Wave::ToFile() const {
  std::string file;
  const auto number = [&](std::uint32_t value, int bytes) {
    for (; bytes-- > 0; value >>= 8) file += static_cast<char>(value & 255);
  };
  const auto size = static_cast<std::uint32_t>(_sides[0].size() * 4);
  file.reserve(size + 44);
  file += "RIFF";
  number(size + 36, 4);
  file += "WAVEfmt ";
  number(16, 4);
  number(1, 2);  // plain samples
  number(2, 2);
  number(kRate, 4);
  number(kRate * 4, 4);
  number(4, 2);
  number(16, 2);
  file += "data";
  number(size, 4);
  for (std::size_t at = 0; at < _sides[0].size(); ++at) {
    // Negative values wrap, and their low two bytes are the signed 16-bit form: -1 is written as
    // FF FF.
    for (const Samples& side : _sides) number(static_cast<std::uint32_t>(std::lround(side[at] * 32767)), 2);
  }
  return file;
}

}  // namespace Zelkin
