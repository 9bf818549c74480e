#pragma once

#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

/// A player who holds "no_ads" sees no interstitials and no banners.
inline bool HasAdsProtection(const GameDataProxy& gameData) {
  const GameModel* model = gameData.Model();
  return model && model->Currency["no_ads"] > 0;
}

}  // namespace Zelkin
