#pragma once

#include <string_view>

namespace Zelkin {

/// Which words of the dictionary are bonus words, when they are not on the board.
struct BonusWordRule {
  static bool IsLongEnough(std::string_view word);
  /// From a level on that the configuration names.
  static bool IsUnlocked();
};

}  // namespace Zelkin
