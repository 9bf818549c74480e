/*
 * Counts bonus words towards the current tier and pays its reward when it is full. The progress
 * lives in the player's BonusWordModel, where RewardIndex selects the tier and AmountBonusWords is
 * the count within it. IncreaseBonusWord runs the whole sequence: count, notify, claim.
 */
#include "game/features/bonuswords/bonus_word_manager.h"

#include <algorithm>

#include "framework/core/container/container_extensions.h"
#include "game/model/config/bonus_word_rewards_collection_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/model/player/game_model.h"
#include "game/ui/hud/top_bar_screen_controller.h"

namespace Zelkin {

void BonusWordManager::Describe(Engine::TypeBuilder<BonusWordManager>& type) {
  type.Required(&BonusWordManager::_gameDataProxy).Required(&BonusWordManager::_inventory);
}

const BonusWordRewardData* BonusWordManager::CurrentBonusWordData() const {
  const auto& tiers = _gameDataProxy->Config()->bonusWordRewardsCollectionConfig;
  return tiers ? tiers->GetBonusRewardForIndex(_gameDataProxy->Model()->BonusWordModel.RewardIndex) : nullptr;
}

bool BonusWordManager::BonusRewardCanBeClaimed() const {
  const BonusWordRewardData* tier = CurrentBonusWordData();
  return tier && _gameDataProxy->Model()->BonusWordModel.AmountBonusWords >= tier->AmountBonusWords;
}

float BonusWordManager::BonusWordProgress() const {
  const BonusWordRewardData* tier = CurrentBonusWordData();
  // Also avoids a division by zero. With 3 words of 4 the result is 0.75.
  if (!tier || tier->AmountBonusWords <= 0) return 0;
  const int count = _gameDataProxy->Model()->BonusWordModel.AmountBonusWords;
  return std::min(1.0f, static_cast<float>(count) / static_cast<float>(tier->AmountBonusWords));
}

void BonusWordManager::IncreaseBonusWord(const std::string& word,
                                         const std::vector<Engine::Vec2Int>& selectedtilesPos) {
  AddBonusWordCount(1);
  const BonusWordRewardData* tier = CurrentBonusWordData();
  // Raised after counting, so the flag includes this word, and before the claim, which moves on to
  // the next tier and its reward.
  OnWordFound.Raise(word, selectedtilesPos, BonusRewardCanBeClaimed(), tier ? tier->Rewards.get() : nullptr);
  ClaimBonusReward();
}

void BonusWordManager::AddBonusWordCount(int amount) {
  const BonusWordRewardData* tier = CurrentBonusWordData();
  if (!tier) return;
  int& count = _gameDataProxy->Model()->BonusWordModel.AmountBonusWords;
  // Surplus is not carried over: 4 words plus 3 in a tier of 5 give 5.
  count = std::clamp(count + amount, 0, std::max(tier->AmountBonusWords, 0));
}

void BonusWordManager::ClaimBonusReward() {
  if (!BonusRewardCanBeClaimed()) return;
  // Must happen before AddReward, or the counter could show the gold before its coins fly.
  if (auto* topBar = WillShowReward() ? TopBarScreenController::Find() : nullptr) topBar->UnsubscribleGoldChangeUI();
  // Taken before the index moves, since CurrentBonusWordData would then return the next tier.
  const auto reward = CurrentBonusWordData()->Rewards;
  BonusWordModel& model = _gameDataProxy->Model()->BonusWordModel;
  ++model.RewardIndex;  // first: whatever saves during the grant must not keep the tier full
  model.AmountBonusWords = 0;
  _inventory->AddReward(reward, PlayerInventoryTracker::TrackType::BonusWord);
  _gameDataProxy->Save();
}

void BonusWordManagerInstaller::InstallBindings(Veltrane::IBindingContainer& container) {
  Veltrane::Bind<BonusWordManager>(container).ToSingle<BonusWordManager>();
}

}  // namespace Zelkin
