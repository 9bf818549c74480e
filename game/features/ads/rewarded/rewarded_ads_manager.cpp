/*
 * Tells for each ads source whether a rewarded video may be offered, and follows a video from its
 * start to one answer. Each game load sets the sources' rules and reads the ads configuration;
 * before the first, every source counts as capped. WatchVideo stores the callback and moves from
 * IDLE to SHOWING. The reward and the close may arrive in either order, and the second of them
 * leads to Approve; an error or a timeout leads to Fail. Both end in Answer, which returns to
 * IDLE.
 */
#include "game/features/ads/rewarded/rewarded_ads_manager.h"

#include "framework/backend/connectivity/watchers.h"
#include "framework/core/appevents/app_events.h"
#include "framework/util/log/log.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "game/features/ads/config/video_ads_config_collection.h"
#include "game/features/ads/video/contracts.h"
#include "game/features/ads/video/video_ads_placements.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

using Engine::Method;
using Engine::Tied;
using Veltrane::AdPlacement;
using Veltrane::AdTypeState;

void RewardedAdsManager::Describe(Engine::TypeBuilder<RewardedAdsManager>& type) {
  using Self = RewardedAdsManager;
  type.Required(&Self::_runner)
      .Required(&Self::_gameVideoAdsManager)
      .Required(&Self::_playerVideoAdsData)
      .Required(&Self::_adsPlacements)
      .Required(&Self::_gameModeManager)
      .Required(&Self::_appEvents)
      .Required(&Self::_sessionWatcher)
      .Initializer(&Self::Init);
}

void RewardedAdsManager::Init() {
  _appEvents->GameWasLoaded().Add(0, Method<&RewardedAdsManager::OnGameLoaded>(this));
  _appEvents->GameWillRestart().Add(Veltrane::AppMoment::PayEarned, Method<&RewardedAdsManager::PayEarned>(this));
  _appEvents->ApplicationQuit().Add(Veltrane::AppMoment::PayEarned, Method<&RewardedAdsManager::PayEarned>(this));
  // A reset to IDLE forgets an earned reward, so PayEarned has to run before this handler.
  _appEvents->GameWillRestart().Add(0, Tied(this, [this] { SetState(RewardState::IDLE); }));

  IGameVideoAdsManager& ads = *_gameVideoAdsManager;
  ads.OnRewardedVideoRewardCompleted += Method<&RewardedAdsManager::OnRewardCompleted>(this);
  ads.OnRewardedVideoShowFinished += Method<&RewardedAdsManager::OnShowFinished>(this);
  ads.OnRewardedVideoShowError += Tied(this, [this](AdPlacement&, const std::string&) { Fail(); });
}

void RewardedAdsManager::OnGameLoaded() {
  using enum AdsSource;
  _sourceControllers[DailyPuzzle] = std::make_unique<CounterBasedRewardedSourceController>(
      "daily_puzzle_rewarded_ads_amount", &PlayerVideoAdsData::AdsRewardedDailyPuzzleCounter, *_playerVideoAdsData);
  // Each source gets its own rule object, but both count in the same saved counter: with a maximum
  // of 5, three videos from the button and one from the store leave one for either.
  for (AdsSource source : {BoardButton, StorePopup}) {
    _sourceControllers[source] = std::make_unique<BoardButtonRewardedSourceController>(
        *_playerVideoAdsData, *_gameVideoAdsManager, *_gameModeManager);
  }
  for (AdsSource source : {RemoveAdsTemporarily, PayOrVideoPopup, Achievement}) {
    _sourceControllers[source] = std::make_unique<InfiniteRewardedSourceController>();
  }
  SetState(RewardState::IDLE);

  const VideoAdsConfigCollection* configs = _gameVideoAdsManager->VideoAdsModelCollection();
  const VideoAdsConfig config = configs ? configs->AdsModel() : VideoAdsConfig();
  for (const auto& [source, controller] : _sourceControllers) controller->Init(config);
  // A named configuration has to switch videos on itself: GetAdsGlobal has no fallback.
  _rewardedVideosEnabled = config.GetAdsGlobal(VideoAdsConfig::KRewardedVideosEnabledKey).ToBool();
  RewardedVideoBoardButtonEnabled = config.GetAdsGlobal(VideoAdsConfig::KRewardedVideoUiButtonEnabledKey).ToBool();
}

IRewardedSourceController* RewardedAdsManager::GetRewardedSourceController(AdsSource source) const {
  const auto found = _sourceControllers.find(source);
  return found == _sourceControllers.end() ? nullptr : found->second.get();
}

bool RewardedAdsManager::IsRewardedVideoCapped(AdsSource source) const {
  if (!_rewardedVideosEnabled || _sessionWatcher->Session() != Veltrane::SessionMode::Online) return true;
  const IRewardedSourceController* controller = GetRewardedSourceController(source);
  if (!controller) {
    // The insert succeeds only the first time, so a button that polls twice a second does not
    // flood the log.
    if (_reportedSources.insert(source).second)
      LogE("Tried to ask for a rewarded Ads Source that is not supported [" + VideoAdsPlacements::Tag(source) + "]");
    return true;
  }
  return controller->MaxLimitReached() || !controller->FeatureAvailable();
}

bool RewardedAdsManager::IsVideoLoaded(AdsSource source) const {
  const AdPlacement* placement = _adsPlacements->GetRewardedVideoPlacement(source);
  return _gameVideoAdsManager->RewardedAdsState() == AdTypeState::Idle && placement &&
         placement->State() == Veltrane::PlacementState::Ready;
}

int RewardedAdsManager::GetRemainingAds(AdsSource source) const {
  const IRewardedSourceController* controller = GetRewardedSourceController(source);
  return controller ? controller->AdsAvailable() : 0;
}

void RewardedAdsManager::LoadRewardedVideo(AdsSource source) {
  if (_gameVideoAdsManager->RewardedAdsState() == AdTypeState::Idle && !IsRewardedVideoCapped(source))
    _gameVideoAdsManager->LoadRewardedVideo(source);
}

bool RewardedAdsManager::WatchVideo(AdsSource source, DoneDelegate onDone) {
  const IRewardedSourceController* controller = GetRewardedSourceController(source);
  const bool canPlay = IsVideoLoaded(source) && controller && !controller->MaxLimitReached();
  if (canPlay) {
    // Also ends the wait of a previous video, whose timeout would otherwise fail the new one.
    SetState(RewardState::SHOWING);
    _adsSource = source;
    // After the swap onDone holds the callback of an earlier video that has had no answer, if
    // there is one, and the call below tells it false. When nothing can play there is no swap, and
    // the same call answers the new caller.
    std::swap(_onDone, onDone);
    _gameVideoAdsManager->PlayRewardedVideo(source);
  }
  onDone(false);
  return canPlay;
}

void RewardedAdsManager::SetState(RewardState state) {
  if (_timeOut) _runner->StopCoroutine(std::exchange(_timeOut, nullptr));
  _rewardState = state;
}

void RewardedAdsManager::OnRewardCompleted() {
  // A reward after the close is approved at once; one during the show is only remembered and paid
  // at the close. In IDLE or REWARDED neither branch matches, so a late or repeated signal pays
  // nothing.
  if (_rewardState == RewardState::WAITING_FOR_REWARD) {
    Approve();
  } else if (_rewardState == RewardState::SHOWING) {
    SetState(RewardState::REWARDED);
  }
}

void RewardedAdsManager::OnShowFinished(AdPlacement&) {
  if (_rewardState == RewardState::REWARDED) {
    Approve();
  } else if (_rewardState == RewardState::SHOWING) {
    // The close came first, so the reward has 5 real seconds to follow. At 3 s it is approved and
    // the wait stopped; at 6 s Fail has already set IDLE and the signal is ignored.
    SetState(RewardState::WAITING_FOR_REWARD);
    _timeOut = _runner->StartCoroutine(TimeOut());
  }
}

Engine::Routine RewardedAdsManager::TimeOut() {
  co_yield Engine::Routine::RealSeconds{5};
  // Cleared before Fail, because SetState would otherwise try to stop the very routine that is
  // running.
  _timeOut = nullptr;
  Fail();
}

/// The close of a video that the game takes with it comes too late.
void RewardedAdsManager::PayEarned() {
  if (_rewardState == RewardState::REWARDED) Approve();
}

void RewardedAdsManager::Approve() {
  // Counted before the answer, so a callback that asks for the remaining ads sees the new number.
  if (IRewardedSourceController* controller = GetRewardedSourceController(_adsSource))
    controller->UpdateRewardedVideoConfig();
  Answer(true);
}

void RewardedAdsManager::Answer(bool isRewarded) {
  const auto kept = weak_from_this().lock();  // the feature may end the game
  // State and stored callback are cleared before the call, so the callback may start the next
  // video without having its state wiped afterwards.
  SetState(RewardState::IDLE);
  std::exchange(_onDone, nullptr)(isRewarded);  // first, whatever listeners do
  (isRewarded ? OnRewardApproved : OnError).Raise();
}

}  // namespace Zelkin
