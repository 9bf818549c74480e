#pragma once

#include <algorithm>
#include <cstdint>

namespace Zelkin {

/// Keeps a counter of a damaged saved game far from overflowing.
inline int SaneCount(std::int64_t stored) {
  return static_cast<int>(std::clamp<std::int64_t>(stored, 0, 1'000'000'000));
}

}  // namespace Zelkin
