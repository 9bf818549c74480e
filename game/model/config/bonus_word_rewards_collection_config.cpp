/*
 * Binds the table of bonus word tiers to its column names and picks the tier for an index.
 */
#include "game/model/config/bonus_word_rewards_collection_config.h"

#include <algorithm>

namespace Zelkin {

void BonusWordRewardData::Describe(Engine::TypeBuilder<BonusWordRewardData>& type) {
  type.Base<ConfigRow>()
      .Field("AmountBonusWords", &BonusWordRewardData::AmountBonusWords, Column())
      .Field("Rewards", &BonusWordRewardData::Rewards, Column());
}

void BonusWordRewardsCollectionConfig::Describe(Engine::TypeBuilder<BonusWordRewardsCollectionConfig>& type) {
  type.Base<ConfigTable>().Field("BonusRewardDataTabular", &BonusWordRewardsCollectionConfig::BonusRewardDataTabular,
                                 Table());
}

const BonusWordRewardData* BonusWordRewardsCollectionConfig::GetBonusRewardForIndex(int index) const {
  const int count = BonusRewardDataTabular.Count();
  // With 3 tiers, index 5 becomes 2 and index -1 becomes 0. The empty table is handled first,
  // because std::clamp must not get an upper bound of -1 below its lower bound of 0. The table
  // keeps ownership of the row.
  return count == 0 ? nullptr : BonusRewardDataTabular.Configs()[std::clamp(index, 0, count - 1)].get();
}

}  // namespace Zelkin
