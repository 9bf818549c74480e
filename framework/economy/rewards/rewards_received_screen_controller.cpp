/*
 * Presents a list of rewards as a sequence of intro cards followed by a result list. Init stores
 * the rewards, OnStart builds the result entries and starts PlayIntro, and FinishIntro reveals the
 * result, whether the cards ran out or were skipped. Whether _introCoroutine is set tells a tap
 * which phase it falls in. Close can start feedback for each reward on a runner that goes on after
 * the screen has closed.
 */
#include "framework/economy/rewards/rewards_received_screen_controller.h"

#include "engine/motion/animation/tween_animation.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/core/services/services.h"
#include "framework/economy/rewards/pending_rewards_manager.h"
#include "framework/economy/views/economy_item_view_injector.h"
#include "framework/ui/screens/actions/ui_screen_action.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

namespace {

// Holds the reward itself, because the screen and its list may be gone when the delay ends.
Engine::Routine DisplayFeedbackAfter(float delay, std::shared_ptr<IReward> reward,
                                     Engine::Ref<Engine::Transform> source) {
  co_yield Engine::Routine::Seconds{delay};
  (void)TryDisplayFeedback(Services::Get().Resolve<IRewardFeedbackDisplayer>(), reward, source);
}

}  // namespace

void RewardReceivedIntroController::Describe(Engine::TypeBuilder<RewardReceivedIntroController>& type) {
  using Self = RewardReceivedIntroController;
  type.Base<Engine::Component>()
      .Field("rewardPlaceholder", &Self::_rewardPlaceholder)
      .Field("content", &Self::_content)
      .Field("animations", &Self::_animations)
      .Field("appearAnimId", &Self::_appearAnimId)
      .Field("hideAnimId", &Self::_hideAnimId)
      .Operation("Close", &Self::Close)
      .Operation("OnHidden", &Self::OnHidden);
}

void RewardReceivedIntroController::Show(const IReward* reward) {
  _rewardPlaceholder->Inject(reward, true);
  _content->Alpha = 0;
  _animations->Restart(_appearAnimId);
}

// Only starts the hiding; the card is destroyed in OnHidden. The appear animation is completed
// first, so that the two do not run on the card at once.
void RewardReceivedIntroController::Close() {
  _animations->Complete(_appearAnimId);
  _animations->Restart(_hideAnimId);
}

void RewardReceivedResultEntryController::Describe(Engine::TypeBuilder<RewardReceivedResultEntryController>& type) {
  using Self = RewardReceivedResultEntryController;
  type.Base<Engine::Component>()
      .Field("appearAnim", &Self::_appearAnim)
      .Field("itemViewPlaceholder", &Self::_itemViewPlaceholder)
      .Operation("PlayAppearAnim", &Self::PlayAppearAnim);
}

void RewardReceivedResultEntryController::Show(const IReward* reward) {
  _itemViewPlaceholder->Inject(reward, true);
}

void RewardReceivedResultEntryController::PlayAppearAnim() {
  if (_appearAnim) _appearAnim->Restart();
}

void Describe(Engine::EnumBuilder<PresentationFlowType>& values) {
  values.Values<PresentationFlowType::Timed, PresentationFlowType::UserInteraction>();
}

void RewardsReceivedScreenController::Describe(Engine::TypeBuilder<RewardsReceivedScreenController>& type) {
  using Self = RewardsReceivedScreenController;
  type.Base<Engine::Component>()
      .Field("introRewardScreenPrefab", &Self::_introRewardScreenPrefab)
      .Field("resultRewardEntryPrefab", &Self::_resultRewardEntryPrefab)
      .Field("playIndividualFeedbackAfterClosingScreen", &Self::_playIndividualFeedbackAfterClosingScreen)
      .Field("delayBetweenIndividualFeedback", &Self::_delayBetweenIndividualFeedback)
      .Field("timeBetweenIntroRewards", &Self::_timeBetweenIntroRewards)
      .Field("rewardsResultList", &Self::_rewardsResultList)
      .Field("rewardsResult", &Self::_rewardsResult)
      .Field("showRewardsResultAnim", &Self::_showRewardsResultAnim)
      .Field("introItemsPlaceholder", &Self::_introItemsPlaceholder)
      .Field("closeAction", &Self::_closeAction)
      .Field("presentationFlowType", &Self::_presentationFlowType)
      .Operation("OnTap", &Self::OnTap)
      .Operation("SkipIntro", &Self::SkipIntro)
      .Operation("PlayResultRewardsAnim", &Self::PlayResultRewardsAnim)
      .Operation("Close", &Self::Close);
}

// Only stores the values. OnStart builds the entries from them, so rewards handed in after it
// would get none.
void RewardsReceivedScreenController::Init(RewardList rewards, Engine::Transform* feedbackSource) {
  _rewards = std::move(rewards);
  _feedbackSource = feedbackSource;
}

void RewardsReceivedScreenController::OnStart() {
  // The result entries are built up front, while the result as a whole is made transparent below.
  // Their views are kept for PlayResultRewardsAnim.
  for (const auto& reward : _rewards) {
    auto& entry = Engine::Instantiate(*_resultRewardEntryPrefab, _rewardsResultList.Get());
    entry.Show(reward.get());
    _rewardsViews.emplace_back(&entry);
  }
  _rewardsResult->Alpha = 0;
  // Without rewards there is no card to wait for. _introCoroutine stays empty, so the first tap
  // closes the screen.
  if (_rewards.empty()) return FinishIntro();
  _introCoroutine = StartCoroutine(PlayIntro());
}

Engine::Routine RewardsReceivedScreenController::PlayIntro() {
  for (const auto& reward : _rewards) {
    const Engine::Ref card = &Engine::Instantiate(*_introRewardScreenPrefab, _introItemsPlaceholder.Get());
    card->Show(reward.get());
    if (_presentationFlowType == PresentationFlowType::Timed) {
      co_yield Engine::Routine::Seconds{_timeBetweenIntroRewards};
    } else {
      // Reset for each card, so that a tap moves on by one card only and an earlier tap does not
      // count.
      _canContinue = false;
      while (!_canContinue) co_yield Engine::Routine::NextFrame{};
    }
    // Close merely starts the hide animation, so the next card appears while this one leaves. The
    // card may also have been destroyed during the wait.
    if (card) card->Close();
  }
  FinishIntro();
}

// The emptied _introCoroutine is how OnTap and SkipIntro know that the intro is over.
void RewardsReceivedScreenController::FinishIntro() {
  _introCoroutine = nullptr;
  _showRewardsResultAnim->Restart();
}

void RewardsReceivedScreenController::OnTap() {
  if (!_introCoroutine) {
    Close();
  } else if (_presentationFlowType == PresentationFlowType::UserInteraction) {
    _canContinue = true;
  } else {
    SkipIntro();
  }
}

// Does nothing once the intro is over, so the result animation is not restarted. The coroutine is
// stopped before FinishIntro drops its handle, and the cards are destroyed directly, since the
// stopped coroutine will no longer close them.
void RewardsReceivedScreenController::SkipIntro() {
  if (!_introCoroutine) return;
  StopCoroutine(_introCoroutine);
  FinishIntro();
  for (const auto& card : _introItemsPlaceholder->Children()) Engine::Destroy(&card->Host());
}

void RewardsReceivedScreenController::PlayResultRewardsAnim() {
  for (const auto& entry : _rewardsViews) entry->PlayAppearAnim();
}

void RewardsReceivedScreenController::Close() {
  if (std::exchange(_isClosed, true)) return;  // the closing is queued, so further taps may arrive
  if (_playIndividualFeedbackAfterClosingScreen) {
    auto* runner = Services::Get().Resolve<ICoroutineRunner>();  // outlives this screen
    float delay = 0;
    // The feedbacks are spaced, not chained: with the default 0.5 seconds, three rewards start at
    // 0, 0.5 and 1 second, however long each takes.
    for (const auto& reward : _rewards) {
      runner->StartCoroutine(DisplayFeedbackAfter(delay, reward, _feedbackSource));
      delay += _delayBetweenIndividualFeedback;
    }
  }
  _closeAction->Run();
}

}  // namespace Veltrane
