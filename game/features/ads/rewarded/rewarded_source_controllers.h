#pragma once

#include <string>

#include "game/features/ads/config/player_video_ads_data.h"

namespace Zelkin {

class GameModeManager;
class IGameVideoAdsManager;
class VideoAdsConfig;

/// The cap of one source of rewarded videos.
class IRewardedSourceController {
 public:
  virtual ~IRewardedSourceController() = default;

  virtual void Init(const VideoAdsConfig&) {}
  virtual int AdsAvailable() const = 0;
  virtual bool FeatureAvailable() const = 0;
  /// Counts one approved video.
  virtual void UpdateRewardedVideoConfig() = 0;

  bool MaxLimitReached() const { return AdsAvailable() <= 0; }
};

class InfiniteRewardedSourceController final : public IRewardedSourceController {
 public:
  int AdsAvailable() const override { return 1; }
  bool FeatureAvailable() const override { return true; }
  void UpdateRewardedVideoConfig() override {}
};

/// So many a day as an entry of the ads configuration says, counted in one of the player's saved counters.
class CounterBasedRewardedSourceController final : public IRewardedSourceController {
 public:
  CounterBasedRewardedSourceController(std::string amountGlobalKey, int PlayerVideoAdsData::*counter,
                                       const IPlayerVideoAdsDataProvider& player)
      : _amountGlobalKey(std::move(amountGlobalKey)), _counter(counter), _player(player) {}

  void Init(const VideoAdsConfig& configModel) override;
  int AdsAvailable() const override;
  bool FeatureAvailable() const override { return _maxAmount > 0; }
  void UpdateRewardedVideoConfig() override;

 private:
  std::string _amountGlobalKey;
  int PlayerVideoAdsData::*_counter;
  const IPlayerVideoAdsDataProvider& _player;
  int _maxAmount = 0;
};

/// The daily cap and the minimum level that the board's button and the store share.
class BoardButtonRewardedSourceController final : public IRewardedSourceController {
 public:
  BoardButtonRewardedSourceController(const IPlayerVideoAdsDataProvider& player, const IGameVideoAdsManager& ads,
                                      const GameModeManager& modes)
      : _player(player), _ads(ads), _modes(modes) {}

  int AdsAvailable() const override;
  bool FeatureAvailable() const override;
  void UpdateRewardedVideoConfig() override;

 private:
  const IPlayerVideoAdsDataProvider& _player;
  const IGameVideoAdsManager& _ads;
  const GameModeManager& _modes;
};

}  // namespace Zelkin
