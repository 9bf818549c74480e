/*
 * Plays the life of an ad as coroutines that wait for random times and move a SimulatedType from
 * state to state. Loading ends in Idle, and playing goes through Showing back to Idle, with the
 * loading blocker up until the simulated video is over. Listeners learn of it through the state
 * events and the reward event.
 */
#include "game/extras/game_video_ads_manager_empty.h"

#include "engine/math/random.h"

namespace Zelkin {

using Engine::Routine;

void GameVideoAdsManagerEmpty::Describe(Engine::TypeBuilder<GameVideoAdsManagerEmpty>& type) {
  type.Base<BaseGameVideoAdsManager>().Required(&GameVideoAdsManagerEmpty::_runner);
}

Routine::Seconds GameVideoAdsManagerEmpty::Between(float shortest, float longest) {
  return {Engine::Random::ForShow().Range(shortest, longest)};
}

// The from state is only what listeners are told; it is not compared with the type's State.
Routine GameVideoAdsManagerEmpty::Load(SimulatedType* type, AdTypeState from, float shortest, float longest) {
  type->Change(from, AdTypeState::Initializing);
  co_yield Between(shortest, longest);
  type->Change(AdTypeState::Initializing, AdTypeState::Idle);
}

Routine GameVideoAdsManagerEmpty::PlayRewarded() {
  StartLoadingBlocker();
  co_yield Between(0.2f, 1);
  _rewarded.Change(AdTypeState::Idle, AdTypeState::Showing);
  co_yield Between(1, 4);
  FinishLoadingBlocker();
  // The flag decides whether listeners see the return to Idle before or after the reward, so both
  // orders can be tried out.
  if (SendShowRewardedAddSignalFirst) _rewarded.Change(AdTypeState::Showing, AdTypeState::Idle);
  // A simulated failure leaves out the reward alone; the state still returns to Idle.
  if (!SimulateRewardFail) OnRewardedVideoRewardCompleted.Raise();
  if (!SendShowRewardedAddSignalFirst) _rewarded.Change(AdTypeState::Showing, AdTypeState::Idle);
}

Routine GameVideoAdsManagerEmpty::PlayInterstitial() {
  StartLoadingBlocker();
  co_yield Between(1, 2);
  _interstitial.Change(AdTypeState::AboutToShow, AdTypeState::Showing);
  co_yield Between(0.5f, 1);
  FinishLoadingBlocker();
  _interstitial.Change(AdTypeState::Showing, AdTypeState::Idle);
}

void GameVideoAdsManagerEmpty::ShowBanner(AdsSource) {
  // While the banner is Initializing or Showing neither branch applies, and the call changes
  // nothing.
  if (_banner.State == AdTypeState::AboutToShow) {
    _banner.Change(AdTypeState::AboutToShow, AdTypeState::Showing);
  } else if (_banner.State == AdTypeState::Idle) {
    _runner->StartCoroutine(LoadAndShowBanner());
  }
}

Routine GameVideoAdsManagerEmpty::LoadAndShowBanner() {
  // Waits for the whole nested routine, which leaves the banner Idle after 5 to 10 seconds.
  co_yield Load(&_banner, AdTypeState::Idle, 5, 10);
  _banner.Change(AdTypeState::Idle, AdTypeState::Showing);
}

void GameVideoAdsManagerEmpty::HideBanner(AdsSource) {
  if (_banner.State == AdTypeState::Showing) _banner.Change(AdTypeState::Showing, AdTypeState::Idle);
}

void GameVideoAdsManagerEmpty::ShowSurveyWall(AdsSource) {
  OnSurveyWallStateUpdate.Raise(AdTypeState::Idle, AdTypeState::Showing);
  SurveyRewarded.Raise(0);
}

}  // namespace Zelkin
