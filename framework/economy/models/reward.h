#pragma once

#include <memory>
#include <vector>

#include "framework/economy/currency/currency_set.h"

namespace Veltrane {

/// What a feature gives. Plain data, handed to IRewardGranter. Its classes are Objects, so that designers can name them:
/// {"class": "CurrencyReward", "Value": [3, "hint"]}.
class IReward {
 public:
  virtual ~IReward() = default;
  /// A new reward that stands for both; null when they cannot be combined.
  virtual std::shared_ptr<IReward> Merge(const std::shared_ptr<IReward>& other) const = 0;
};

using RewardList = std::vector<std::shared_ptr<IReward>>;

class IMultiReward : public virtual IReward {
 public:
  /// The rewards that it is made of.
  virtual RewardList Flatten() const = 0;
};

class CurrencyReward final : public Engine::Object, public IReward {
 public:
  static void Describe(Engine::TypeBuilder<CurrencyReward>& type);
  explicit CurrencyReward(CurrencyValue value = {}, CurrencyOperationBehaviour behaviour = {})
      : Value(std::move(value)), OperationBehaviour(behaviour) {}

  CurrencyValue Value;
  CurrencyOperationBehaviour OperationBehaviour;

  /// With one of the same currency and behaviour.
  std::shared_ptr<IReward> Merge(const std::shared_ptr<IReward>& other) const override;
};

class CurrencySetReward final : public Engine::Object, public IMultiReward {
 public:
  static void Describe(Engine::TypeBuilder<CurrencySetReward>& type);
  explicit CurrencySetReward(CurrencySet currency = {}, CurrencyOperationBehaviour behaviour = {})
      : Currency(std::move(currency)), OperationBehaviour(behaviour) {}

  CurrencySet Currency;
  CurrencyOperationBehaviour OperationBehaviour;

  RewardList Flatten() const override;
  /// With one of exactly the same currencies and the same behaviour.
  std::shared_ptr<IReward> Merge(const std::shared_ptr<IReward>& other) const override;
};

class PackReward final : public Engine::Object, public IMultiReward {
 public:
  static void Describe(Engine::TypeBuilder<PackReward>& type);
  explicit PackReward(RewardList rewards = {}) : Rewards(std::move(rewards)) {}

  RewardList Rewards;

  RewardList Flatten() const override { return Rewards; }
  /// With anything.
  std::shared_ptr<IReward> Merge(const std::shared_ptr<IReward>& other) const override;
};

class RewardUtility {
 public:
  /// Appends the rewards, each combined with all later ones that it merges with.
  static void MergeRewards(const RewardList& rewardsToMerge, RewardList& mergedRewards);
  /// Replaces each IMultiReward by its parts, at any depth.
  static RewardList FlattenRewards(const RewardList& rewards);
};

}  // namespace Veltrane
