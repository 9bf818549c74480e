#pragma once

#include <map>
#include <memory>
#include <set>

#include "engine/frame/routine.h"
#include "engine/object/event.h"
#include "game/features/ads/rewarded/rewarded_source_controllers.h"
#include "game/model/player/ads_source.h"

namespace Veltrane {
class AdPlacement;
class IAppEvents;
class ICoroutineRunner;
class ISessionWatcher;
}  // namespace Veltrane

namespace Zelkin {

class VideoAdsPlacements;

/// Decides whether a source may offer a video, and joins the network's two signals, the reward and the close, into one
/// answer.
///
///   _rewardedAds->WatchVideo(AdsSource::BoardButton, Method<&CoinButton::OnVideoDone>(this));
class RewardedAdsManager final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<RewardedAdsManager>& type);

  using DoneDelegate = Engine::Callback<void(bool isRewarded)>;

  /// A reward is due, whoever asked for the video.
  Engine::Event<> OnRewardApproved;
  /// The show failed, or no reward came within 5 s of the close.
  Engine::Event<> OnError;
  bool RewardedVideoBoardButtonEnabled = false;  // unused

  /// No video may be offered now. A source without a rule is reported once, while videos are on.
  bool IsRewardedVideoCapped(AdsSource source) const;
  bool IsVideoLoaded(AdsSource source) const;
  int GetRemainingAds(AdsSource source) const;
  /// Null for a source without a rule, and before the game has loaded.
  IRewardedSourceController* GetRewardedSourceController(AdsSource source) const;
  /// Gives a source a rule; those of the game are set anew at each load.
  void SetRewardedSourceController(AdsSource source, std::unique_ptr<IRewardedSourceController> controller) {
    _sourceControllers[source] = std::move(controller);
  }
  void LoadRewardedVideo(AdsSource source);
  /// Calls back exactly once: true when the reward is due, which the feature grants itself. A video that is still
  /// waiting for its reward when the next starts gets none. Returns false when no video starts.
  bool WatchVideo(AdsSource source, DoneDelegate onDone);
  bool PlayRewardedVideo(AdsSource source) { return WatchVideo(source, nullptr); }

 private:
  enum class RewardState { IDLE = 0, SHOWING = 1, WAITING_FOR_REWARD = 2, REWARDED = 3 };

  void Init();
  void OnGameLoaded();
  /// Also ends the wait for a reward.
  void SetState(RewardState state);
  void OnRewardCompleted();
  void OnShowFinished(Veltrane::AdPlacement& placement);
  Engine::Routine TimeOut();
  void PayEarned();
  void Approve();
  void Fail() { Answer(false); }
  void Answer(bool isRewarded);

  Veltrane::ICoroutineRunner* _runner = nullptr;
  IGameVideoAdsManager* _gameVideoAdsManager = nullptr;
  IPlayerVideoAdsDataProvider* _playerVideoAdsData = nullptr;
  VideoAdsPlacements* _adsPlacements = nullptr;
  GameModeManager* _gameModeManager = nullptr;
  Veltrane::IAppEvents* _appEvents = nullptr;
  Veltrane::ISessionWatcher* _sessionWatcher = nullptr;

  std::map<AdsSource, std::unique_ptr<IRewardedSourceController>> _sourceControllers;
  mutable std::set<AdsSource> _reportedSources;  // without a rule
  bool _rewardedVideosEnabled = false;
  AdsSource _adsSource = AdsSource::Unknown;
  RewardState _rewardState = RewardState::IDLE;
  Engine::Routine _timeOut;
  DoneDelegate _onDone;
};

}  // namespace Zelkin
