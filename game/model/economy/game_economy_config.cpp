/*
 * Tells the engine which fields the economy configuration has and finds a currency's record by its
 * id.
 */
#include "game/model/economy/game_economy_config.h"

#include <algorithm>

namespace Zelkin {

void GameCurrencyConfig::Describe(Engine::TypeBuilder<GameCurrencyConfig>& type) {
  type.Base<EconomyItemViewConfig>();
}

void GameEconomyConfig::Describe(Engine::TypeBuilder<GameEconomyConfig>& type) {
  type.Base<BaseEconomyConfig>().Field("GlobalRewards", &GameEconomyConfig::GlobalRewards);
}

GameCurrencyConfig* GameEconomyConfig::TryGetCurrencyReward(std::string_view currencyId) {
  // A linear search by GetId, so of two records with one id the first counts.
  const auto found = std::ranges::find(Records(), currencyId, &GameCurrencyConfig::GetId);
  return found == Records().end() ? nullptr : &*found;
}

}  // namespace Zelkin
