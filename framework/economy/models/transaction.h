/*
 * Pairs a cost with a reward as one trade. GenericTransaction is the plain implementation, filled
 * either by its constructor or through its described fields.
 */
#pragma once

#include "framework/economy/models/cost.h"
#include "framework/economy/models/reward.h"

namespace Veltrane {

/// A trade, handed to ITransactionHandler.
class ITransaction {
 public:
  virtual ~ITransaction() = default;
  /// Null when it is free.
  virtual std::shared_ptr<ICost> Cost() const = 0;
  virtual std::shared_ptr<IReward> Reward() const = 0;
};

class GenericTransaction : public Engine::Object, public ITransaction {
 public:
  static void Describe(Engine::TypeBuilder<GenericTransaction>& type) {
    type.Field("_cost", &GenericTransaction::_cost).Field("_reward", &GenericTransaction::_reward);
  }
  // Leaves both null for the described fields to fill; GenericTransactionHandler refuses a
  // transaction whose reward is still null.
  GenericTransaction() = default;
  GenericTransaction(std::shared_ptr<ICost> cost, std::shared_ptr<IReward> reward)
      : _cost(std::move(cost)), _reward(std::move(reward)) {}

  std::shared_ptr<ICost> Cost() const override { return _cost; }
  std::shared_ptr<IReward> Reward() const override { return _reward; }

 private:
  std::shared_ptr<ICost> _cost;
  std::shared_ptr<IReward> _reward;
};

}  // namespace Veltrane
