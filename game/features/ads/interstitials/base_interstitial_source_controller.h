#pragma once

#include <cstdint>
#include <optional>

#include "game/features/ads/video/contracts.h"

namespace Zelkin {

/// The frequency rule of one source: an interstitial is due after so many levels, or when the cooldown has passed.
class BaseInterstitialSourceController {
 public:
  BaseInterstitialSourceController(AdsSource source, const IGameVideoAdsManager& ads) : _source(source), _ads(ads) {
    RenewCooldown();
  }

  /// With `tryNextLevel` the level under way counts as finished.
  bool CanShowAd(bool tryNextLevel) const;

  void OnLevelFinished() { ++_levelCount; }
  void OnAdStartPlaying();
  void RenewCooldown();

 private:
  AdsSource _source;
  const IGameVideoAdsManager& _ads;
  int _levelCount = 0;                                // since an interstitial was last asked for, shown or not
  int _frequencyIndex = 0;                            // how many were asked for
  std::optional<std::int64_t> _nextInterstitialTime;  // null without a cooldown
};

}  // namespace Zelkin
