#pragma once

#include <algorithm>
#include <type_traits>

namespace Zelkin {

/// Keeps counts, amounts and times at least 0 and far from overflowing. Called after reading a saved game, which may
/// hold any number.
template <class... Number>
void KeepSane(Number&... counters) {
  const auto keep = []<class One>(One& counter) {
    constexpr auto kMost = static_cast<One>(sizeof(One) > sizeof(int) ? 100'000'000'000 : 1'000'000'000);
    counter = std::clamp<One>(counter, 0, kMost);
  };
  (keep(counters), ...);
}

}  // namespace Zelkin
