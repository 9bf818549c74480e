/*
 * Turns ad requests by source into load and show calls on the providers' placements, and passes
 * the providers' callbacks on as the game's events. Init enables the network and gives each
 * provider a listener that calls back into the manager. A load goes ahead only from the Idle state
 * with a placement that is NotReady, a play only with one that is Ready. Other requests are
 * dropped, except that an interstitial asked for offline is remembered for the next connection.
 * Both kinds of video share the loading blocker and its start time, which StartVideo sets just
 * before the show.
 */
#include "game/features/ads/video/game_video_ads_manager.h"

#include <algorithm>
#include <limits>

#include "engine/object/console.h"
#include "engine/object/text.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/util/log/log.h"
#include "framework/util/time/time_utils.h"
#include "framework/util/types/enum_utils.h"
#include "framework/vendors/crashlytics/contracts.h"
#include "game/features/ads/video/ads_protection.h"

namespace Zelkin {

using Engine::Format;
using Veltrane::AdPlacement;
using Veltrane::PlacementState;

namespace {

// A missing placement is in no state, so callers may dereference the pointer once this has
// returned true.
bool IsInState(const AdPlacement* placement, PlacementState state) {
  return placement && placement->State() == state;
}

/// Logs why not.
bool CanPlay(Veltrane::AdTypeState state, [[maybe_unused]] const char* kind, [[maybe_unused]] AdsSource source) {
  // A null provider reports Uninitialized and is refused here too, so the play methods can use the
  // provider without a check of their own. The kind and source serve only the message.
  if (state == Veltrane::AdTypeState::Idle) return true;
  LogE(GameVideoAdsManager::LogTag,
       Format("Impossible to play {0} source {1}, ad state should be 'Idle' but it's '{2}'", kind,
              VideoAdsPlacements::Tag(source), Engine::ToText(state)));
  return false;
}

}  // namespace

// Nested in the manager, so the listeners reach its private methods. They hold it by reference
// while it owns them through _listeners, so a listener must not be used once the manager is gone.
class GameVideoAdsManager::BaseAdListener : public Engine::Object {
 public:
  explicit BaseAdListener(GameVideoAdsManager& manager) : _manager(manager) {}

 protected:
  GameVideoAdsManager& _manager;
};

// Errors are only logged here. The blocker is lifted through the state change, which reaches
// OnInterstitialStateChanged after a failed show as well.
class GameVideoAdsManager::InterstitialsListener final : public BaseAdListener,
                                                         public Veltrane::IAdStateListener,
                                                         public Veltrane::IAdLoadListener,
                                                         public Veltrane::IAdShowListener {
 public:
  using BaseAdListener::BaseAdListener;

  void OnStateChanged(AdTypeState oldState, AdTypeState newState) override {
    _manager.OnInterstitialStateChanged(oldState, newState);
  }
  void OnLoadError(AdPlacement& placement, const std::string& error) override {
    LogW("InterstitialsListener", "Placement " + placement.Tag + " load error: " + error);
  }
  void OnShowError(AdPlacement& placement, const std::string& error) override {
    LogW("InterstitialsListener", "Placement " + placement.Tag + " show error: " + error);
  }
};

// Unlike the other listeners it doesn't follow states, so the blocker has to be lifted in both
// callbacks that end a show: finished and failed.
class GameVideoAdsManager::RewardedVideosListener final : public BaseAdListener,
                                                          public Veltrane::IAdLoadListener,
                                                          public Veltrane::IAdShowListener,
                                                          public Veltrane::IAdRewardListener {
 public:
  using BaseAdListener::BaseAdListener;

  void OnLoadError(AdPlacement& placement, const std::string& error) override {
    _manager.LogRewardedFailure(placement, "LOAD", error);
    _manager.OnRewardedVideoLoadError.Raise(placement, error);
  }
  void OnShowFinished(AdPlacement& placement) override {
    _manager.Breadcrumb("Rewarded Video Finished Showing");
    // Comes before the event, so that handlers run after the blocker has been told to finish.
    _manager.FinishLoadingBlocker();
    _manager.OnRewardedVideoShowFinished.Raise(placement);
  }
  void OnShowError(AdPlacement& placement, const std::string& error) override {
    _manager.LogRewardedFailure(placement, "SHOW", error);
    _manager.FinishLoadingBlocker();
    _manager.OnRewardedVideoShowError.Raise(placement, error);
  }
  // The event carries neither placement nor amount. A subscriber has to know for itself which
  // source it was waiting for.
  void OnRewardReceived(AdPlacement&, const std::string&, float) override {
    _manager.OnRewardedVideoRewardCompleted.Raise();
  }
};

class GameVideoAdsManager::BannersListener final : public BaseAdListener, public Veltrane::IAdStateListener {
 public:
  using BaseAdListener::BaseAdListener;

  void OnStateChanged(AdTypeState oldState, AdTypeState newState) override {
    _manager.OnBannerStateUpdate.Raise(oldState, newState);
  }
};

class GameVideoAdsManager::SurveyWallListener final : public BaseAdListener,
                                                      public Veltrane::IAdStateListener,
                                                      public Veltrane::IAdRewardListener {
 public:
  using BaseAdListener::BaseAdListener;

  void OnStateChanged(AdTypeState oldState, AdTypeState newState) override {
    _manager.OnSurveyWallStateUpdate.Raise(oldState, newState);
  }
  // The amount arrives in hours; OnSurveyReward turns it into the seconds that the event promises.
  void OnRewardReceived(AdPlacement&, const std::string&, float amount) override { _manager.OnSurveyReward(amount); }
  void OnRewardError(AdPlacement&, const std::string& error) override {
    LogE("Error receiving a survey reward: " + error);
  }
};

void GameVideoAdsManager::Describe(Engine::TypeBuilder<GameVideoAdsManager>& type) {
  using Self = GameVideoAdsManager;
  // Init uses the ads manager and the connectivity watcher without null checks, so these
  // dependencies must be filled in before it runs.
  type.Base<BaseGameVideoAdsManager>()
      .Required(&Self::_videoAdsManager)
      .Required(&Self::_tracker)
      .Required(&Self::_firebaseCrashlytics)
      .Required(&Self::_connectivityWatcher)
      .Required(&Self::_adsPlacements)
      .Initializer(&Self::Init);
}

template <class Listener>
void GameVideoAdsManager::Listen(Veltrane::IAdTypeProvider* provider, const std::string& name) {
  // A missing provider costs only its own ad type: the others are still registered, and the state
  // of this one reads as Uninitialized, which stops loads and plays.
  if (!provider) return Engine::Console::Warning("_videoAdsManager." + name + " is null");
  // The provider gets a raw pointer, while the shared pointer in _listeners keeps the object
  // alive. Growth of the vector moves only the shared pointers, so the registered address stays
  // valid.
  provider->AddListener(_listeners.emplace_back(std::make_shared<Listener>(*this)).get());
}

void GameVideoAdsManager::Init() {
  if (!_videoAdsManager->IsEnabled()) _videoAdsManager->Enable();
  if (auto* banners = _videoAdsManager->Banners()) banners->Position = Veltrane::BannerPosition::Bottom;
  Listen<InterstitialsListener>(_videoAdsManager->Interstitials(), "Interstitials");
  Listen<RewardedVideosListener>(_videoAdsManager->RewardedVideos(), "RewardedVideos");
  Listen<BannersListener>(_videoAdsManager->Banners(), "Banners");
  Listen<SurveyWallListener>(_videoAdsManager->SurveyWall(), "SurveyWall");
  _connectivityWatcher->ConnectivityChange() += Engine::Method<&GameVideoAdsManager::OnConnectivityChange>(this);
}

void GameVideoAdsManager::Breadcrumb(const std::string& line) {
  _firebaseCrashlytics->Log("[GameVideoAdsManager] " + line);
}

// Any status but Disconnected lets a load go ahead, whereas the retry below waits for exactly
// Connected.
bool GameVideoAdsManager::IsDisconnected() const {
  return _connectivityWatcher->Connectivity() == Veltrane::ConnectivityStatus::Disconnected;
}

void GameVideoAdsManager::OnConnectivityChange(Veltrane::ConnectivityStatus status) {
  // Unknown means that no interstitial was asked for offline. The source is kept after the retry;
  // on later reconnections the checks in LoadInterstitialVideo turn it down if its placement is
  // already Ready.
  if (status == Veltrane::ConnectivityStatus::Connected && _interstitialToRetry != AdsSource::Unknown)
    LoadInterstitialVideo(_interstitialToRetry);
}

void GameVideoAdsManager::StartVideo() {
  // Zero marks that no blocker was started, and then no load time is reported. Callers run this
  // before ShowPlacement, so a Showing state raised during that call already finds the start time.
  _startLoadingTimestamp = StartLoadingBlocker() ? Veltrane::TimeUtils::TimestampMilliseconds() : 0;
}

void GameVideoAdsManager::LoadRewardedVideo(AdsSource source) {
  // Offline requests are dropped here, not remembered as for interstitials. The Idle check also
  // rules out a null provider, which the last line dereferences.
  if (IsDisconnected() || RewardedAdsState() != AdTypeState::Idle) return;
  AdPlacement* placement = _adsPlacements->GetRewardedVideoPlacement(source);
  if (!IsInState(placement, PlacementState::NotReady)) return;
  Breadcrumb("Rewarded Video source " + placement->Tag + " Start Loading");
  _videoAdsManager->RewardedVideos()->LoadPlacement(*placement);
}

void GameVideoAdsManager::PlayRewardedVideo(AdsSource source) {
  AdPlacement* placement = _adsPlacements->GetRewardedVideoPlacement(source);
  // A wrong ad state is logged, but a missing or unready placement ends the call silently. No
  // event is raised in either case, so callers should check the state beforehand.
  if (!CanPlay(RewardedAdsState(), "rewardedAd", source) || !IsInState(placement, PlacementState::Ready)) return;
  Breadcrumb("Rewarded Video Start Showing");
  StartVideo();
  _videoAdsManager->RewardedVideos()->ShowPlacement(*placement);
}

void GameVideoAdsManager::LogRewardedFailure(const AdPlacement& placement, const char* step, const std::string& error) {
  // With tag "A", step "LOAD" and error "timeout" the line reads "Rewarded Video A LOAD Failed
  // (timeout)".
  const std::string line = Format("Rewarded Video {0} {1} Failed ({2})", placement.Tag, step, error);
  LogW(LogTag, line);
  Breadcrumb(line);
}

void GameVideoAdsManager::LoadInterstitialVideo(AdsSource source) {
  if (IsDisconnected()) {
    // Only the latest source is kept: after two offline requests, the second alone is loaded on
    // reconnection.
    _interstitialToRetry = source;
    return;
  }
  AdPlacement* placement = _adsPlacements->GetInterstitialPlacement(source);
  if (InterstitialAdState() != AdTypeState::Idle || !IsInState(placement, PlacementState::NotReady)) return;
  Breadcrumb("Interstitial Video Start Loading");
  _videoAdsManager->Interstitials()->LoadPlacement(*placement);
}

void GameVideoAdsManager::PlayInterstitialVideo(AdsSource source) {
  AdPlacement* placement = _adsPlacements->GetInterstitialPlacement(source);
  if (!CanPlay(InterstitialAdState(), "interstitial", source) || !IsInState(placement, PlacementState::Ready)) return;
  Breadcrumb("Interstitial Video source " + placement->Tag + " Start Showing");
  StartVideo();
  _videoAdsManager->Interstitials()->ShowPlacement(*placement);
}

void GameVideoAdsManager::OnInterstitialStateChanged(AdTypeState oldState, AdTypeState newState) {
  if (oldState == AdTypeState::Showing) Breadcrumb("Interstitial Video Finished Showing");
  if (!Veltrane::IsBusyWithAd(newState)) FinishLoadingBlocker();  // also after a failed show
  // Measures the time from StartVideo to the ad's appearance: started at 10000 and Showing at
  // 11250 gives 1250 milliseconds. The exchange resets the start time, so one show is reported
  // once.
  if (newState == AdTypeState::Showing && _startLoadingTimestamp != 0) {
    const std::int64_t elapsed =
        Veltrane::TimeUtils::TimestampMilliseconds() - std::exchange(_startLoadingTimestamp, 0);
    const Veltrane::AttrDic load{{"milliseconds", elapsed},
                                 {"type", Veltrane::EnumUtils::GetDescription(AdsType::Interstitial)}};
    _tracker->TrackEvent("ads.start_load_time", Veltrane::AttrDic{{"ads", load}});
  }
  // Raised last, so a handler that starts another video can't have its new blocker or start time
  // cleared by the steps above.
  OnInterstitialAdsStateUpdate.Raise(oldState, newState);
}

void GameVideoAdsManager::ShowBanner(AdsSource source) {
  // A protected player not only gets no new banner: one that is already showing is taken down.
  if (HasAdsProtection(*_gameDataProxy)) return HideBanner(source);
  AdPlacement* placement = _adsPlacements->GetBannerPlacement(source);
  if (!placement || Veltrane::IsBusyWithAd(BannerState())) return;

  // One call takes one step. A NotReady placement is only loaded, and ShowBanner has to be called
  // again to show it once it is Ready. A null provider ends in this branch as Uninitialized, so
  // the calls below don't dereference it.
  if (BannerState() != AdTypeState::Idle) {
    LogE(LogTag, Format("Unhandled case Banner State {0}", Engine::ToText(BannerState())));
  } else if (placement->State() == PlacementState::Ready) {
    _videoAdsManager->Banners()->ShowPlacement(*placement);
  } else if (placement->State() == PlacementState::NotReady) {
    _videoAdsManager->Banners()->LoadPlacement(*placement);
  } else {
    LogE(LogTag, Format("Unhandled case Banner Placement {0} State {1}", Engine::ToText(source),
                        Engine::ToText(placement->State())));
  }
}

void GameVideoAdsManager::HideBanner(AdsSource source) {
  AdPlacement* placement = _adsPlacements->GetBannerPlacement(source);
  // Outside the Showing state there is nothing to take down, so repeated calls do no harm.
  if (placement && BannerState() == AdTypeState::Showing) _videoAdsManager->Banners()->Hide(*placement);
}

void GameVideoAdsManager::OnSurveyReward(float hours) {
  // Keeps the product within an int: 2147483647 / 3600 is 596523 in whole numbers, and 596523 *
  // 3600 = 2147482800 still fits. Clamping must precede the cast, as converting a float beyond the
  // int range is undefined. A reward of 2 hours becomes 7200 seconds.
  constexpr float kMostHours = std::numeric_limits<int>::max() / SurveyTimeRewardConversion;
  const int seconds = static_cast<int>(std::clamp(hours, -kMostHours, kMostHours)) * SurveyTimeRewardConversion;
  // Handlers that are no longer alive don't count. Both checks only log and the event is raised
  // regardless, so two live subscribers would each receive the full seconds.
  const auto subscribers = std::ranges::count_if(SurveyRewarded.Handlers(), &Engine::Event<int>::Handler::IsAlive);
  if (subscribers == 0)
    LogE(LogTag, Format("Nobody is subscribed to `SurveyReward` delegate. Reward lost: {0}", seconds));
  if (subscribers > 1) LogE(LogTag, Format("More than one survey reward: {0} subscribers", subscribers));
  SurveyRewarded.Raise(seconds);
}

}  // namespace Zelkin
