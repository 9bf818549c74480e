#pragma once

#include <algorithm>
#include <string>

#include "game/model/player/player_video_ads_data.h"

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

  virtual bool MaxLimitReached() const { return AdsAvailable() <= 0; }
};

class InfiniteRewardedSourceController final : public IRewardedSourceController {
 public:
  int AdsAvailable() const override { return 1; }
  bool FeatureAvailable() const override { return true; }
  void UpdateRewardedVideoConfig() override {}
};

/// So many videos from one load of the game to the next.
class BaseRewardedSourceController : public IRewardedSourceController {
 public:
  explicit BaseRewardedSourceController(int maxAmount = 0) : _maxAmount(maxAmount) {}

  void Init(const VideoAdsConfig&) override { _amountSeen = 0; }
  bool MaxLimitReached() const override { return AmountSeen() >= _maxAmount; }
  int AdsAvailable() const override { return MaxLimitReached() ? 0 : std::max(_maxAmount - AmountSeen(), 0); }
  bool FeatureAvailable() const override { return _maxAmount > 0; }
  void UpdateRewardedVideoConfig() override { ++_amountSeen; }

 protected:
  virtual int AmountSeen() const { return _amountSeen; }

  int _maxAmount;

 private:
  int _amountSeen = 0;
};

/// The same, with the maximum from an entry of the ads configuration, if one is named.
class GlobalRewardedSourceController : public BaseRewardedSourceController {
 public:
  explicit GlobalRewardedSourceController(std::string amountGlobalKey) : AmountGlobalKey(std::move(amountGlobalKey)) {}

  const std::string AmountGlobalKey;

  void Init(const VideoAdsConfig& configModel) override;
};

/// Such a maximum, or a fixed one, a day, counted in one of the player's saved counters.
class CounterBasedRewardedSourceController final : public GlobalRewardedSourceController {
 public:
  CounterBasedRewardedSourceController(std::string amountGlobalKey, int PlayerVideoAdsData::*counter,
                                       const IPlayerVideoAdsDataProvider& player)
      : GlobalRewardedSourceController(std::move(amountGlobalKey)), _counter(counter), _player(player) {}
  CounterBasedRewardedSourceController(int maxAmount, int PlayerVideoAdsData::*counter,
                                       const IPlayerVideoAdsDataProvider& player)
      : CounterBasedRewardedSourceController("", counter, player) {
    _maxAmount = maxAmount;
  }

  void UpdateRewardedVideoConfig() override;

 private:
  int AmountSeen() const override;

  int PlayerVideoAdsData::*_counter;
  const IPlayerVideoAdsDataProvider& _player;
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
