/*
 * Keeps rewards and experience in memory until they are consumed, then grants the rewards one
 * after another and starts the feedback of those that were granted. ConsumePendingRewardsAfter is
 * the delayed way in and ends in ConsumePendingRewards, which empties the queue and runs Consume.
 */
#include "framework/economy/rewards/pending_rewards_manager.h"

#include "framework/core/services/services.h"
#include "framework/economy/events/hud_events.h"
#include "framework/economy/operations/generic_transaction_handler.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void PendingRewardsManager::Describe(Engine::TypeBuilder<PendingRewardsManager>& type) {
  type.Required(&PendingRewardsManager::_gameEventDispatcher)
      .Required(&PendingRewardsManager::_rewardGranter)
      .Required(&PendingRewardsManager::_rewardFeedbackDisplayer);
}

// A null reward is dropped here, so Consume needs no check of its own.
void PendingRewardsManager::AddPendingReward(std::shared_ptr<IReward> reward) {
  if (reward) _pendingRewards.push_back(std::move(reward));
}

// The queue is emptied before the first grant, so rewards added meanwhile wait for the next call,
// and a second call cannot grant the same ones again. With no reward queued nothing runs, onFinish
// included.
void PendingRewardsManager::ConsumePendingRewards(Engine::Transform* fromPosition, Engine::Action onFinish) {
  if (HasPendingRewards()) (void)Consume(std::exchange(_pendingRewards, {}), fromPosition, std::move(onFinish));
}

Engine::Task<> PendingRewardsManager::Consume(RewardList rewards, Engine::Ref<Engine::Transform> from,
                                              Engine::Action onFinish) {
  const auto ctxt = _operationContext ? _operationContext : std::make_shared<OperationContext>();
  for (const auto& reward : rewards) {
    try {
      co_await GrantWhole(_rewardGranter, reward, ctxt);  // or the next attempt would grant a part again
    } catch (...) {
      LogX(std::current_exception());
      // A refused reward joins the new queue and the loop goes on. Of A, B and C with B refused, A
      // and C are granted and B alone waits for the next call.
      _pendingRewards.push_back(reward);
      continue;
    }
    (void)TryDisplayFeedback(_rewardFeedbackDisplayer, reward, from);  // not awaited: the game may close first
  }
  if (const std::uint32_t experience = std::exchange(_pendingExperience, 0)) {
    _gameEventDispatcher->Raise(ExperienceRewardEvent(experience, from.Get(), true));
  }
  onFinish();
}

// The parameters are held by value, so the reward lives as long as the coroutine, even when the
// caller does not await it.
Engine::Task<bool> TryDisplayFeedback(IRewardFeedbackDisplayer* displayer, std::shared_ptr<IReward> reward,
                                      Engine::Ref<Engine::Transform> source) {
  const std::string noTag;
  try {
    if (displayer) co_await displayer->DisplayFeedback(reward, source, noTag);
  } catch (const UndefinedFeedbackDisplayerException&) {
    co_return false;
  } catch (...) {
    LogX(std::current_exception());
  }
  co_return true;
}

Engine::Routine ConsumePendingRewardsAfter(float delay, Engine::Ref<Engine::Transform> from,
                                           Engine::Ref<Engine::Transform> hud) {
  co_yield Engine::Routine::Seconds{delay};
  // Tested after the delay, as the transform may have gone meanwhile.
  if (!from) {
    LogE("Transform to play pending rewards feedback was not giving. Setting own StaticHud Transform as fallback.");
    from = hud;
  }
  if (auto* pending = Services::Get().Resolve<IPendingRewardsManager>()) pending->ConsumePendingRewards(from.Get());
}

}  // namespace Veltrane
