#pragma once

#include <cstdint>

namespace Veltrane {

/// A float in 16 bits: steps of 1/64, cut toward zero. Good between -512 and 511; beyond that it wraps around.
class ShortEncoding {
 public:
  static constexpr float MaxValue = 512;
  static std::int16_t Encode(float value);
  static float Decode(std::int16_t encoded);
};

}  // namespace Veltrane
