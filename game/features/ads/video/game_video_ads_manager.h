#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "framework/backend/connectivity/watchers.h"
#include "game/features/ads/video/base_game_video_ads_manager.h"
#include "game/features/ads/video/video_ads_placements.h"

namespace Veltrane {
class IEventTracker;
class IFirebaseCrashlytics;
}  // namespace Veltrane

namespace Zelkin {

/// Turns requests by source into operations on placements, and the providers' notifications into the game's events.
/// Creating it switches the ad network on.
class GameVideoAdsManager final : public BaseGameVideoAdsManager {
 public:
  static constexpr int SurveyTimeRewardConversion = 3600;
  static constexpr const char* LogTag = "GameVideoAdsManager";

  static void Describe(Engine::TypeBuilder<GameVideoAdsManager>& type);

  AdTypeState InterstitialAdState() const override { return StateOf(_videoAdsManager->Interstitials()); }
  AdTypeState RewardedAdsState() const override { return StateOf(_videoAdsManager->RewardedVideos()); }
  AdTypeState BannerState() const override { return StateOf(_videoAdsManager->Banners()); }
  AdTypeState SurveyWallState() const override { return StateOf(_videoAdsManager->SurveyWall()); }

  void LoadRewardedVideo(AdsSource source) override;
  void PlayRewardedVideo(AdsSource source) override;
  /// One that is asked for without a connection is asked for again whenever the connection returns.
  void LoadInterstitialVideo(AdsSource source) override;
  void PlayInterstitialVideo(AdsSource source) override;
  void ShowBanner(AdsSource source) override;
  void HideBanner(AdsSource source) override;
  void ShowSurveyWall(AdsSource) override {}

 private:
  class BaseAdListener;
  class InterstitialsListener;
  class RewardedVideosListener;
  class BannersListener;
  class SurveyWallListener;

  static AdTypeState StateOf(const Veltrane::IAdTypeProvider* provider) {
    return provider ? provider->State() : AdTypeState::Uninitialized;
  }

  void Init();
  template <class Listener>
  void Listen(Veltrane::IAdTypeProvider* provider, const std::string& name);

  bool IsDisconnected() const;
  void OnConnectivityChange(Veltrane::ConnectivityStatus status);
  void StartVideo();
  void OnInterstitialStateChanged(AdTypeState oldState, AdTypeState newState);
  void OnSurveyReward(float hours);
  void LogRewardedFailure(const Veltrane::AdPlacement& placement, const char* step, const std::string& error);
  /// A line for the next crash report.
  void Breadcrumb(const std::string& line);

  Veltrane::IAdsManager* _videoAdsManager = nullptr;
  Veltrane::IEventTracker* _tracker = nullptr;
  Veltrane::IFirebaseCrashlytics* _firebaseCrashlytics = nullptr;
  Veltrane::IConnectivityWatcher* _connectivityWatcher = nullptr;
  VideoAdsPlacements* _adsPlacements = nullptr;

  std::vector<std::shared_ptr<Veltrane::IAdListener>> _listeners;
  std::int64_t _startLoadingTimestamp = 0;  // milliseconds; 0 without a blocker
  AdsSource _interstitialToRetry = AdsSource::Unknown;
};

}  // namespace Zelkin
