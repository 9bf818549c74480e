#pragma once

#include "game/features/themes/player_theme_provider.h"
#include "game/features/themes/player_tile_reward_provider.h"

namespace Zelkin {

/// Where the player of the running mode stands on the two unlock tracks.
struct Unlocks {
  /// For KeyConstants::THEME_FEATURE_ENABLE or TILE_FEATURE_ENABLE.
  static bool IsEnabled(const char* switchKey);
  static int CompletedLevels();
  static ThemeProgressModel ThemeProgress(int completed = CompletedLevels());
  static TileProgressModel TileProgress(int completed = CompletedLevels());
};

}  // namespace Zelkin
