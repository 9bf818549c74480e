#pragma once

#include "framework/economy/models/reward.h"
#include "game/model/tables/config_table.h"

namespace Zelkin {

/// A tier: so many bonus words earn this reward.
class BonusWordRewardData final : public ConfigRow {
 public:
  static void Describe(Engine::TypeBuilder<BonusWordRewardData>& type);

  int AmountBonusWords = 0;
  std::shared_ptr<Veltrane::CurrencySetReward> Rewards = std::make_shared<Veltrane::CurrencySetReward>();
};

class BonusWordRewardsCollectionConfig final : public ConfigTable {
 public:
  static void Describe(Engine::TypeBuilder<BonusWordRewardsCollectionConfig>& type);

  Veltrane::ListBaseConfig<BonusWordRewardData> BonusRewardDataTabular;
  /// The last tier repeats. Null when the table is empty.
  const BonusWordRewardData* GetBonusRewardForIndex(int index) const;
};

}  // namespace Zelkin
