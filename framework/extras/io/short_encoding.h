#pragma once

#include <cstdint>

namespace Veltrane {

/// A 16-bit fixed-point number: steps of 1/64, truncated toward zero. Valid from -512 to 511; wraps beyond that.
class ShortEncoding {
 public:
  static constexpr float MaxValue = 512;
  static std::int16_t Encode(float value);
  static float Decode(std::int16_t encoded);
};

}  // namespace Veltrane
