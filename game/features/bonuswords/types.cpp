#include "engine/scene/class_list.h"
#include "game/features/bonuswords/bonus_word_rewards_collection_config.h"

namespace Zelkin {

void RegisterFeaturesBonuswordsTypes() {
  Engine::ListClasses<BonusWordRewardData, BonusWordRewardsCollectionConfig>();
}

}  // namespace Zelkin
