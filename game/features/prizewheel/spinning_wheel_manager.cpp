/*
 * Runs the wheels: says what a player may spin, makes the slices, draws and grants.
 * GenerateNewRewards must come first, because draws and lookups read its cache.
 * GetRandomRewardFromThePool then fixes a slice for the section, and GiveReward pays it out and
 * frees the section for a new draw. Slices are kept by theme but the pending result by section, so
 * a caller passes the same pair to the draw and the grant.
 */
#include "game/features/prizewheel/spinning_wheel_manager.h"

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

std::shared_ptr<Veltrane::CurrencyCost> SpinningWheelManager::ActiveTicketCost() const {
  const WheelTheme theme = ActiveTheme();
  return theme ? GetTicketCost(*theme) : nullptr;
}

void SpinningWheelManager::SpendTicket(const WheelTheme& theme) {
  // This also stops a null theme, so the dereference below is reached only with a ticket in hand.
  if (!HasTicketsToSpin(theme)) return;
  _playerInventoryProvider->SpendCost(GetTicketCost(*theme), PlayerInventoryTracker::TrackType::SpinningWheel);
}

bool SpinningWheelManager::IsPremiumWheelUnlocked() const {
  // Reaching the unlock level is enough: if it is 10, a player at 10 is in and one at 9 is not.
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
  // Themes are compared by pointer, and only the first call for one picks slices. A later call
  // with another rewardSlots returns the same list, yet still raises RewardsUpdated. Stored
  // indexes and lookups by identity rely on that list not being picked again. A std::map keeps its
  // elements in place, so the returned reference survives later insertions.
  const auto [cached, isNew] = _cacheListWeights.try_emplace(theme);
  if (isNew) cached->second = Model()->GetWheelData(theme->RewardsId, rewardSlots);
  RewardsUpdated.Raise(cached->second);
  return cached->second;
}

const WheelList* SpinningWheelManager::ListOf(const WheelTheme& theme) const {
  const auto cached = _cacheListWeights.find(theme);
  return cached == _cacheListWeights.end() ? nullptr : &cached->second;
}

std::vector<SpinningWheelEntry> SpinningWheelManager::GetRewardList(const WheelTheme& theme) const {
  std::vector<SpinningWheelEntry> entries;
  const WheelList* list = ListOf(theme);
  if (!list) return entries;
  // A copy loses the identity that SaveRewardIndex compares, so these entries are for display and
  // cannot stand in for a drawn one.
  for (const auto& slice : *list) entries.push_back(*slice.value);
  return entries;
}

WheelEntry SpinningWheelManager::NextReward(const WheelTheme& theme) {
  if (const WheelList* list = ListOf(theme)) return list->Get();
  LogE("Before getting a reward you need to call GenerateNewRewards");
  return nullptr;
}

WheelEntry SpinningWheelManager::GetRandomRewardFromThePool(SpinningWheelSection section, const WheelTheme& theme) {
  WheelEntry entry = NextReward(theme);
  if (!entry) return nullptr;
  // A pending slice overrides the fresh draw: with a stored index of 3 the result is slice 3,
  // whatever NextReward gave. Asking again before the grant therefore cannot change the prize.
  if (StoredIndex(section) < 0) {
    SaveRewardIndex(section, theme, entry);
  } else {
    entry = GetRewardByIndex(theme, StoredIndex(section));
  }
  DrawCompleted.Raise(entry);
  return entry;
}

WheelEntry SpinningWheelManager::GetRewardByIndex(const WheelTheme& theme, int index) const {
  const WheelList* list = ListOf(theme);
  if (!list || list->Count() == 0) return nullptr;
  // With 8 slices, index 12 gives slice 7 and -1 gives slice 0. The empty list has to be ruled out
  // first, since clamp needs an upper bound that is not below the lower one.
  return list->DataList()[std::clamp(index, 0, list->Count() - 1)].value;
}

void SpinningWheelManager::SaveRewardIndex(SpinningWheelSection section, const WheelTheme& theme,
                                           const WheelEntry& entry) {
  const WheelList* list = ListOf(theme);
  if (!list) return;
  const auto found = std::ranges::find(*list, entry, &WheelList::WeightedData::value);
  if (found != list->end()) StoredIndex(section) = static_cast<int>(found - list->begin());
}

// Expects a non-null reward, so a caller checks the result of the draw first.
void SpinningWheelManager::GiveReward(SpinningWheelSection section, const WheelTheme& theme, const WheelEntry& reward) {
  // The ticket goes first: a spin that a video paid for must not be charged the ticket that it wins.
  SpendTicket(theme);
  _playerInventoryProvider->AddReward(reward->Reward(), PlayerInventoryTracker::TrackType::SpinningWheel);
  // Below 0 again, so the section's next spin keeps its own new draw.
  StoredIndex(section) = -1;
  _gameDataProxy->Save();
}

// Returns a reference so that callers can both read and overwrite the slot. A section other than
// Free and Premium uses the third slot.
int& SpinningWheelManager::StoredIndex(SpinningWheelSection section) const {
  if (section == SpinningWheelSection::Free) return _spinningWheelPlayerModel->LastWeightFreeIndex;
  if (section == SpinningWheelSection::Premium) return _spinningWheelPlayerModel->LastWeightVipIndex;
  return _spinningWheelPlayerModel->LastWeightTrivialIndex;
}

}  // namespace Zelkin
