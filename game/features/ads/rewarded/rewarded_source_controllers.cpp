/*
 * Works out the caps that depend on the ads configuration or on the player's saved counters. The
 * counters are reached through one helper that runs CheckRestart first, so reading and counting go
 * by the same state. Without a player, those rules leave no videos and count nothing.
 */
#include "game/features/ads/rewarded/rewarded_source_controllers.h"

#include "game/features/ads/config/video_ads_config_collection.h"
#include "game/features/ads/video/contracts.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

namespace {

/// Null while no player is loaded.
PlayerVideoAdsData* TodaysVideos(const IPlayerVideoAdsDataProvider& player) {
  PlayerVideoAdsData* videos = player.PlayerVideoAdsData();
  if (videos) videos->CheckRestart();
  return videos;
}

}  // namespace

void GlobalRewardedSourceController::Init(const VideoAdsConfig& configModel) {
  BaseRewardedSourceController::Init(configModel);
  if (!AmountGlobalKey.empty()) _maxAmount = configModel.GetAdsGlobal(AmountGlobalKey).ToInt();
}

int CounterBasedRewardedSourceController::AmountSeen() const {
  const PlayerVideoAdsData* videos = TodaysVideos(_player);
  // Giving the maximum as the count makes MaxLimitReached true and AdsAvailable 0 while no player
  // is loaded.
  return videos ? videos->*_counter : _maxAmount;
}

void CounterBasedRewardedSourceController::UpdateRewardedVideoConfig() {
  if (PlayerVideoAdsData* videos = TodaysVideos(_player)) ++(videos->*_counter);
}

int BoardButtonRewardedSourceController::AdsAvailable() const {
  const PlayerVideoAdsData* videos = TodaysVideos(_player);
  const VideoAdsConfigCollection* configs = _ads.VideoAdsModelCollection();
  if (!videos || !configs) return 0;
  // Clamped, since the count may exceed the configured maximum: 3 allowed and 5 played give 0, not
  // -2.
  return std::max(configs->AdsModel().RewardedVideosBoardAndStoreMaxPerDay - videos->PlayedVideoCount, 0);
}

bool BoardButtonRewardedSourceController::FeatureAvailable() const {
  const VideoAdsConfigCollection* configs = _ads.VideoAdsModelCollection();
  return configs && _modes.GameMode()->CurrentLevel() >= configs->AdsModel().RewardedVideoUiButtonMinLevel;
}

void BoardButtonRewardedSourceController::UpdateRewardedVideoConfig() {
  if (PlayerVideoAdsData* videos = TodaysVideos(_player)) videos->IncreaseVideoCount(1);
}

}  // namespace Zelkin
