#pragma once

#include "framework/marketing/ads/ad_placement.h"
#include "framework/marketing/ads/ad_type.h"
#include "game/model/player/ads_source.h"

namespace Zelkin {

class VideoAdsConfigCollection;

/// The game's one way to ads, by source. It knows no caps or frequencies: ask the rewarded, interstitial or banner
/// manager, which call it.
class IGameVideoAdsManager {
 public:
  using AdTypeState = Veltrane::AdTypeState;
  using StateEvent = Engine::Event<AdTypeState, AdTypeState>;  // old, new

  virtual ~IGameVideoAdsManager() = default;

  virtual AdTypeState InterstitialAdState() const = 0;
  virtual AdTypeState RewardedAdsState() const = 0;
  virtual AdTypeState BannerState() const = 0;
  virtual AdTypeState SurveyWallState() const = 0;
  /// Null while no game is loaded.
  virtual const VideoAdsConfigCollection* VideoAdsModelCollection() const = 0;

  StateEvent OnRewardedAdsStateUpdate;  // only the simulation raises it
  StateEvent OnInterstitialAdsStateUpdate, OnBannerStateUpdate, OnSurveyWallStateUpdate;
  /// The video was watched to its end. It may come before or after the show has finished.
  Engine::Event<> OnRewardedVideoRewardCompleted;
  Engine::Event<Veltrane::AdPlacement&> OnRewardedVideoShowFinished;
  Engine::Event<Veltrane::AdPlacement&, const std::string&> OnRewardedVideoLoadError, OnRewardedVideoShowError;
  Engine::Event<int> SurveyRewarded;  // seconds

  virtual void LoadRewardedVideo(AdsSource source) = 0;
  virtual void PlayRewardedVideo(AdsSource source) = 0;
  virtual void LoadInterstitialVideo(AdsSource source) = 0;
  virtual void PlayInterstitialVideo(AdsSource source) = 0;
  virtual void ShowBanner(AdsSource source) = 0;
  virtual void HideBanner(AdsSource source) = 0;
  virtual void ShowSurveyWall(AdsSource source) = 0;
};

}  // namespace Zelkin
