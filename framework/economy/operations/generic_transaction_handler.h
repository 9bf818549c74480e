#pragma once

#include "framework/economy/operations/type_appliers.h"

namespace Veltrane {

/// Grants every member of a pack; one that fails does not stop the others.
class PackRewardGranter final : public TypeRewardGranter<PackReward> {
 public:
  static void Describe(Engine::TypeBuilder<PackRewardGranter>& type);

 protected:
  Engine::Task<> GrantTyped(const PackReward& pack, std::shared_ptr<OperationContext> ctxt) override;

 private:
  IRewardGranter* _rewardGranter = nullptr;
};

/// Grants all of a reward or, as far as its appliers can undo their work, none of it.
Engine::Task<> GrantWhole(IRewardGranter* granter, std::shared_ptr<IReward> reward,
                          std::shared_ptr<OperationContext> ctxt);

/// Spends, then grants. Both are checked first, and what fails after all is rolled back.
class GenericTransactionHandler : public TypeTransactionHandler<GenericTransaction> {
 public:
  static void Describe(Engine::TypeBuilder<GenericTransactionHandler>& type);

 protected:
  /// Never false: fails with CostException or RewardException.
  Engine::Task<bool> ValidateTyped(const GenericTransaction& transaction) override;
  Engine::Task<bool> HandleTyped(const GenericTransaction& transaction,
                                 std::shared_ptr<OperationContext> ctxt) override;

 private:
  Engine::Task<bool> TrySpend(std::shared_ptr<ICost> cost, std::shared_ptr<OperationContext> ctxt);
  Engine::Task<bool> TryGrant(std::shared_ptr<IReward> reward, std::shared_ptr<OperationContext> ctxt);

  ICostSpender* _costSpender = nullptr;
  IRewardGranter* _rewardGranter = nullptr;
};

}  // namespace Veltrane
