/*
 * Answers requests for ads by starting timed routines on a coroutine runner, and keeps one small
 * state record for each of the interstitial, rewarded and banner ads. The getters read those
 * records, and the routines change them through SimulatedType::Change, which also raises the
 * matching event of the base class.
 */
#pragma once

#include "framework/util/update/routines/coroutine_runner.h"
#include "game/features/ads/video/base_game_video_ads_manager.h"

namespace Zelkin {

/// Simulates ads with timed changes of state, for a build without an ad network. Sources are ignored.
class GameVideoAdsManagerEmpty final : public BaseGameVideoAdsManager {
 public:
  static void Describe(Engine::TypeBuilder<GameVideoAdsManagerEmpty>& type);

  bool SimulateRewardFail = false;
  bool SendShowRewardedAddSignalFirst = true;  // the video ends before its reward comes

  AdTypeState InterstitialAdState() const override { return _interstitial.State; }
  AdTypeState RewardedAdsState() const override { return _rewarded.State; }
  AdTypeState BannerState() const override { return _banner.State; }
  // The survey wall has no record here, so ShowSurveyWall raises its events without changing this
  // answer.
  AdTypeState SurveyWallState() const override { return AdTypeState::Idle; }

  void LoadRewardedVideo(AdsSource) override { _runner->StartCoroutine(Load(&_rewarded, AdTypeState::Idle, 3, 7)); }
  void PlayRewardedVideo(AdsSource) override { _runner->StartCoroutine(PlayRewarded()); }
  void LoadInterstitialVideo(AdsSource) override {
    _runner->StartCoroutine(Load(&_interstitial, AdTypeState::Uninitialized, 5, 10));
  }
  void PlayInterstitialVideo(AdsSource) override { _runner->StartCoroutine(PlayInterstitial()); }
  void ShowBanner(AdsSource source) override;
  void HideBanner(AdsSource source) override;
  void ShowSurveyWall(AdsSource source) override;

 private:
  // Ties a state to the event that reports it, so that one cannot change through Change without
  // the other.
  struct SimulatedType {
    StateEvent& Changed;
    AdTypeState State = AdTypeState::Idle;

    // The assignment happens before Raise is entered, so a listener that asks a getter already
    // sees the new state.
    void Change(AdTypeState from, AdTypeState to) { Changed.Raise(from, State = to); }
  };

  static Engine::Routine::Seconds Between(float shortest, float longest);

  // The type is used again after the wait, so it must outlive the routine; the callers pass
  // members of this manager.
  Engine::Routine Load(SimulatedType* type, AdTypeState from, float shortest, float longest);
  Engine::Routine PlayRewarded();
  Engine::Routine PlayInterstitial();
  Engine::Routine LoadAndShowBanner();

  Veltrane::ICoroutineRunner* _runner = nullptr;
  // The events belong to the base class, which is constructed first, so these references bind to
  // living objects.
  SimulatedType _interstitial{OnInterstitialAdsStateUpdate};
  SimulatedType _rewarded{OnRewardedAdsStateUpdate};
  SimulatedType _banner{OnBannerStateUpdate};
};

}  // namespace Zelkin
