/*
 * Reports the level from the word-stack model that the game mode manager returns for the theme, or
 * 0 while there is no such model.
 */
#include "game/features/ads/video/ads_tracking_data_provider.h"

#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/player_level_models.h"

namespace Zelkin {

void AdsTrackingDataProvider::Describe(Engine::TypeBuilder<AdsTrackingDataProvider>& type) {
  type.Required(&AdsTrackingDataProvider::_gameModeManager);
}

int AdsTrackingDataProvider::PlayerLevel() const {
  const PlayerWordStackModel* player = _gameModeManager->GetPlayerWordStackModelByTheme();
  return player ? player->Level : 0;
}

}  // namespace Zelkin
