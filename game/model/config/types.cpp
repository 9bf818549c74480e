/*
 * Hands the model's configuration classes to the engine's class list in a single call: bonus word
 * rewards, game, themes, tiles and tile rewards.
 */
#include "engine/scene/class_list.h"
#include "game/model/config/bonus_word_rewards_collection_config.h"
#include "game/model/config/game_config.h"
#include "game/model/config/theme_config.h"
#include "game/model/config/tile_config.h"

namespace Zelkin {

void RegisterModelConfigTypes() {
  Engine::ListClasses<BonusWordRewardData, BonusWordRewardsCollectionConfig, GameConfig, ThemeConfig,
                      ThemeCollectionConfigTabular, TileConfig, TileRewardCollectionConfig>();
}

}  // namespace Zelkin
