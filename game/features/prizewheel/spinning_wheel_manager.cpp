#include "game/features/prizewheel/spinning_wheel_manager.h"

#include "framework/core/services/services.h"
#include "framework/economy/models/cost.h"
#include "framework/util/log/log.h"
#include "framework/util/time/time_utils.h"
#include "game/features/ads/rewarded/rewarded_ads_manager.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/model/time/date_utils.h"

namespace Zelkin {

void SpinningWheelManager::Describe(Engine::TypeBuilder<SpinningWheelManager>& type) {
  type.Required(&SpinningWheelManager::_gameDataProxy)
      .Required(&SpinningWheelManager::_gameModeManager)
      .Required(&SpinningWheelManager::_playerInventoryProvider)
      .Required(&SpinningWheelManager::_rewardedAdsManager)
      .Required(&SpinningWheelManager::_tutorialManagerModelSource)
      .Required(&SpinningWheelManager::_spinningWheelPlayerModel);
}

SpinningWheelManager& SpinningWheelManager::Resolve() {
  return dynamic_cast<SpinningWheelManager&>(*Veltrane::Services::Get().Resolve<ISpinningWheelManager>());
}

const SpinningWheelModel* SpinningWheelManager::Model() const {
  const GameConfig* config = _gameDataProxy->Config();
  return config ? config->SpinningWheelModel.get() : nullptr;
}

WheelTheme SpinningWheelManager::ActiveTheme() const {
  return Model() ? Model()->GetActiveTheme() : nullptr;
}

WheelTheme SpinningWheelManager::VipTheme() const {
  return Model() ? Model()->GetVipTheme() : nullptr;
}

std::string SpinningWheelManager::ActiveTicket() const {
  const WheelTheme theme = ActiveTheme();
  return theme ? theme->Cost : "";
}

bool SpinningWheelManager::HasTicketsToSpin(const WheelTheme& theme) const {
  if (theme) return _playerInventoryProvider->GetCurrencyAmount(theme->Cost) > 0;
  LogE("HasTicketsToSpin ==== Theme is null");
  return false;
}

bool SpinningWheelManager::HasAdsToShow() const {
  return _rewardedAdsManager->GetRemainingAds(AdsSource::DailyReward) > 0;
}

std::int64_t SpinningWheelManager::StandardTicket() const {
  return _playerInventoryProvider->GetCurrencyAmount(SpinningWheelTheme::kTicket);
}

std::int64_t SpinningWheelManager::VipTicket() const {
  return _playerInventoryProvider->GetCurrencyAmount(SpinningWheelTheme::kVipTicket);
}

std::shared_ptr<Veltrane::CurrencyCost> SpinningWheelManager::GetTicketCost(const SpinningWheelTheme& theme) {
  return std::make_shared<Veltrane::CurrencyCost>(Veltrane::CurrencyValue(theme.Cost, 1));
}

void SpinningWheelManager::SpendTicket(const WheelTheme& theme) {
  if (!HasTicketsToSpin(theme)) return;
  _playerInventoryProvider->SpendCost(GetTicketCost(*theme), PlayerInventoryTracker::TrackType::SpinningWheel);
}

bool SpinningWheelManager::IsPremiumWheelUnlocked() const {
  return Model() && Model()->PremiumWheelEnabled &&
         _gameModeManager->GameMode()->CurrentLevel() >= Model()->PremiumWheelUnlockLevel;
}

bool SpinningWheelManager::IsTutorialCompleted(const char* id) const {
  const Veltrane::ITutorialManagerModel* tutorials = _tutorialManagerModelSource->TutorialManagerModel();
  return tutorials && tutorials->HasCompletedTutorial(id);
}

bool SpinningWheelManager::CanAutoSurfaceFreeSpinWheelPopup() const {
  if (!IsFreeWheelTutorialCompleted()) return false;
  const std::int64_t last = _gameDataProxy->Model()->SpinningWheelData.LastAutomaticOpenSpinningWheelTimestamp;
  return last == 0 || DateUtils::NowLocal().Day() != Veltrane::TimeUtils::ToDateTime(last).Day();
}

const WheelList& SpinningWheelManager::GenerateNewRewards(const WheelTheme& theme, int rewardSlots) {
  const auto [cached, isNew] = _cacheListWeights.try_emplace(theme);
  if (isNew) cached->second = Model()->GetWheelData(theme->RewardsId, rewardSlots);
  _list = &cached->second;
  RewardsUpdated.Raise(cached->second);
  return cached->second;
}

std::vector<SpinningWheelEntry> SpinningWheelManager::GetRewardList() const {
  std::vector<SpinningWheelEntry> entries;
  if (!_list) return entries;
  for (const auto& slice : *_list) entries.push_back(*slice.value);
  return entries;
}

WheelEntry SpinningWheelManager::NextReward() {
  if (_list) return _list->Get();
  LogE("Before getting a reward you need to call GenerateNewRewards");
  return nullptr;
}

WheelEntry SpinningWheelManager::GetRandomRewardFromThePool(SpinningWheelSection section, const WheelTheme& theme) {
  const auto cached = _cacheListWeights.find(theme);
  _list = cached == _cacheListWeights.end() ? nullptr : &cached->second;
  _lastSection = section;

  WheelEntry entry = NextReward();
  if (!entry) return nullptr;
  if (StoredIndex(section) < 0) {
    SaveRewardIndex(section, entry);
  } else {
    entry = GetRewardByIndex(StoredIndex(section));
  }
  DrawCompleted.Raise(entry);
  return entry;
}

void SpinningWheelManager::GiveReward(const WheelTheme& theme, const WheelEntry& reward) {
  // The ticket goes first: a spin that a video paid for must not be charged the ticket that it wins.
  SpendTicket(theme);
  _playerInventoryProvider->AddReward(reward->Reward(), PlayerInventoryTracker::TrackType::SpinningWheel);
  StoredIndex(_lastSection) = -1;
  _gameDataProxy->Save();
}

int& SpinningWheelManager::StoredIndex(SpinningWheelSection section) const {
  if (section == SpinningWheelSection::Free) return _spinningWheelPlayerModel->LastWeightFreeIndex;
  if (section == SpinningWheelSection::Premium) return _spinningWheelPlayerModel->LastWeightVipIndex;
  return _spinningWheelPlayerModel->LastWeightTrivialIndex;
}

WheelEntry SpinningWheelManager::GetRewardByIndex(int index) const {
  return _list->DataList()[std::clamp(index, 0, _list->Count() - 1)].value;
}

void SpinningWheelManager::SaveRewardIndex(SpinningWheelSection section, const WheelEntry& entry) {
  const auto found = std::ranges::find(*_list, entry, &WheelList::WeightedData::value);
  if (found != _list->end()) StoredIndex(section) = static_cast<int>(found - _list->begin());
}

}  // namespace Zelkin
