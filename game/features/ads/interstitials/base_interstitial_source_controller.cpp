/*
 * Compares the levels finished since the last request with an interval from the active
 * configuration, and keeps a cooldown as a second way to be due.
 */
#include "game/features/ads/interstitials/base_interstitial_source_controller.h"

#include "game/features/ads/config/video_ads_config_collection.h"
#include "game/model/time/date_utils.h"

namespace Zelkin {

bool BaseInterstitialSourceController::CanShowAd(bool tryNextLevel) const {
  const int interval = _ads.VideoAdsModelCollection()->AdsModel().GetInterstitialShowInterval(_frequencyIndex, _source);
  // With an interval of 3 and two levels counted, only tryNextLevel makes one due: 2 + 1 >= 3. An
  // interval of 0 is met at once.
  if (_levelCount + (tryNextLevel ? 1 : 0) >= interval) return true;
  return _nextInterstitialTime && DateUtils::NowLocalTimestamp() >= *_nextInterstitialTime;
}

void BaseInterstitialSourceController::OnAdStartPlaying() {
  _levelCount = 0;
  ++_frequencyIndex;
}

void BaseInterstitialSourceController::RenewCooldown() {
  const VideoAdsConfigCollection* configs = _ads.VideoAdsModelCollection();
  const std::int64_t cooldown =
      configs ? configs->AdsModel().GetInterstitialVideosMinimumCooldownByLevelTier(_source) : 0;
  // A cooldown of 0 must not become a timestamp, or the time rule would be met immediately.
  _nextInterstitialTime = cooldown != 0 ? std::optional(DateUtils::NowLocalTimestamp() + cooldown) : std::nullopt;
}

}  // namespace Zelkin
