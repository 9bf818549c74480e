#pragma once

#include "framework/marketing/ads/contracts.h"
#include "game/model/player/ads_source.h"

namespace Zelkin {

/// One placement for each source of ads.
class VideoAdsPlacements final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<VideoAdsPlacements>& type);

  static std::string Tag(AdsSource source);
  /// The network knows all sources under one name.
  static std::string Id(AdsSource) { return Tag(AdsSource::PushLevelEnd); }

  // Null for a source of another ad type
  Veltrane::AdPlacement* GetRewardedVideoPlacement(AdsSource source) const {
    return _rewardedVideos->FindAdPlacement(Tag(source));
  }
  Veltrane::AdPlacement* GetInterstitialPlacement(AdsSource source) const {
    return _interstitials->FindAdPlacement(Tag(source));
  }
  Veltrane::AdPlacement* GetBannerPlacement(AdsSource source) const { return _banners->FindAdPlacement(Tag(source)); }

 private:
  void Init();

  Veltrane::IRewardedVideosAdTypeProvider* _rewardedVideos = nullptr;
  Veltrane::IInterstitialsAdTypeProvider* _interstitials = nullptr;
  Veltrane::IBannersAdTypeProvider* _banners = nullptr;
};

}  // namespace Zelkin
