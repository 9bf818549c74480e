/*
 * Answers whether an unlock track is switched on and how far the player is along it. Each call
 * resolves its service again and reads the current configuration, so nothing is stored here that a
 * reload could make stale.
 */
#include "game/features/themes/unlocks.h"

#include "framework/core/services/services.h"
#include "game/model/config/game_config.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

using Veltrane::Services;

bool Unlocks::IsEnabled(const char* switchKey) {
  const GameConfig& config = *Services::Get().Resolve<GameModeManager>()->Config();
  return config.GetGlobal(config.GameModeData.Key(switchKey)).ToBool();
}

int Unlocks::CompletedLevels() {
  // The current level is still open and does not count: at level 5, 4 are completed.
  return PlayedMode().CurrentLevel() - 1;
}

ThemeProgressModel Unlocks::ThemeProgress(int completed) {
  return Services::Get().Resolve<ThemeCollectionConfigProvider>()->GetThemeProgress(completed);
}

TileProgressModel Unlocks::TileProgress(int completed) {
  return Services::Get().Resolve<TileCollectionConfigProvider>()->GetTileProgressModel(completed);
}

}  // namespace Zelkin
