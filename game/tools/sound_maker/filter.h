#pragma once

#include <cmath>
#include <numbers>

#include "game/tools/sound_maker/wave.h"

namespace Zelkin {

/// The gentlest filter: what it lets through below a frequency, and what is left above it.
class OnePole {
 public:
  explicit OnePole(double hertz) : _share(1 - std::exp(-2 * std::numbers::pi * hertz / kRate)) {}
  double Low(double sample) { return _low += (sample - _low) * _share; }
  double High(double sample) { return sample - Low(sample); }

 private:
  double _share;
  double _low = 0;
};

/// Lets a band around a frequency through; the frequency may move.
class Band {
 public:
  double Next(double sample, double hertz, double sharpness) {
    const double turn = std::tan(std::numbers::pi * hertz / kRate), damping = 1 / sharpness;
    const double high = (sample - (damping + turn) * _band - _low) / (1 + turn * (turn + damping));
    const double band = turn * high + _band, low = turn * band + _low;
    _band = turn * high + band;
    _low = turn * band + low;
    return band * damping;
  }

 private:
  double _band = 0, _low = 0;
};

}  // namespace Zelkin
