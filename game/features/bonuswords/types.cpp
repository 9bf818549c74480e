#include "engine/scene/class_list.h"
#include "game/features/bonuswords/bonus_word_button_controller.h"
#include "game/features/bonuswords/bonus_word_popup_controller.h"
#include "game/features/bonuswords/bonus_word_rewards_collection_config.h"

namespace Zelkin {

void RegisterFeaturesBonuswordsTypes() {
  Engine::ListClasses<BonusWordButtonController, BonusWordPopupController, BonusWordRewardData,
                      BonusWordRewardsCollectionConfig>();
}

}  // namespace Zelkin
