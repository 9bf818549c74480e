#pragma once

#include "framework/economy/operations/economy_services.h"

namespace Veltrane {

class IGameEventDispatcher;

/// Rewards that wait for a HUD to fly to. They are not saved.
class IPendingRewardsManager {
 public:
  virtual ~IPendingRewardsManager() = default;
  /// Experience does not count: it waits for a reward.
  virtual bool HasPendingRewards() const = 0;
  virtual void AddPendingReward(std::shared_ptr<IReward> reward) = 0;
  virtual void AddPendingExperience(std::uint32_t experience) = 0;
  /// For all later grants.
  virtual void SetOperationContext(std::shared_ptr<OperationContext> ctxt) = 0;
  /// Grants and shows the rewards, then the experience. A reward that is refused stays queued.
  virtual void ConsumePendingRewards(Engine::Transform* fromPosition, Engine::Action onFinish = {}) = 0;
};

class PendingRewardsManager final : public Engine::Object, public IPendingRewardsManager {
 public:
  static void Describe(Engine::TypeBuilder<PendingRewardsManager>& type);

  bool HasPendingRewards() const override { return !_pendingRewards.empty(); }
  void AddPendingReward(std::shared_ptr<IReward> reward) override;
  void AddPendingExperience(std::uint32_t experience) override { _pendingExperience += experience; }
  void SetOperationContext(std::shared_ptr<OperationContext> ctxt) override { _operationContext = std::move(ctxt); }
  void ConsumePendingRewards(Engine::Transform* fromPosition, Engine::Action onFinish) override;

 private:
  Engine::Task<> Consume(RewardList rewards, Engine::Ref<Engine::Transform> from, Engine::Action onFinish);

  IGameEventDispatcher* _gameEventDispatcher = nullptr;
  IRewardGranter* _rewardGranter = nullptr;
  IRewardFeedbackDisplayer* _rewardFeedbackDisplayer = nullptr;
  RewardList _pendingRewards;
  std::uint32_t _pendingExperience = 0;
  std::shared_ptr<OperationContext> _operationContext;
};

/// Shows a granted reward. False when no displayer takes its kind; any other failure is logged.
Engine::Task<bool> TryDisplayFeedback(IRewardFeedbackDisplayer* displayer, std::shared_ptr<IReward> reward,
                                      Engine::Ref<Engine::Transform> source);

/// What a HUD runs when it appears. Without `from` the feedback starts at the HUD itself, and an error is logged.
Engine::Routine ConsumePendingRewardsAfter(float delay, Engine::Ref<Engine::Transform> from,
                                           Engine::Ref<Engine::Transform> hud);

}  // namespace Veltrane
