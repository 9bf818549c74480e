#pragma once

#include "framework/economy/views/model_views.h"

namespace Veltrane {

class BasicEconomyItemView;
class CurrencyParticleFeedbackControl;
class EconomyItemViewPlaceholder;

class CostCurrencyView : public CostTypeView<CurrencyCost> {
 public:
  static void Describe(Engine::TypeBuilder<CostCurrencyView>& type);
  Engine::Ref<BasicEconomyItemView> ItemView;
  void Load(const CurrencyCost& cost) override;
};

/// Shows that there is no cost.
class FreeCostView final : public CostView {
 public:
  static void Describe(Engine::TypeBuilder<FreeCostView>& type) { type.Base<CostView>(); }
  bool IsType(const ICost* cost) const override { return cost == nullptr; }
  bool TryLoad(const ICost* cost) override { return IsType(cost); }
};

class RewardCurrencyView final : public RewardTypeView<CurrencyReward> {
 public:
  static void Describe(Engine::TypeBuilder<RewardCurrencyView>& type);
  void Load(const CurrencyReward& reward) override;

 private:
  Engine::Ref<BasicEconomyItemView> _itemView;
  std::vector<Engine::Ref<CurrencyParticleFeedbackControl>> _currencyParticleFeedbackControls;
};

/// One view for each reward of a pack. All children of its placeholder are its own.
class PackRewardView final : public RewardTypeView<PackReward> {
 public:
  static void Describe(Engine::TypeBuilder<PackRewardView>& type);
  void Load(const PackReward& pack) override;

 private:
  Engine::Ref<EconomyItemViewPlaceholder> _rewardsPlaceholder;
};

/// One line of a list of a pack's rewards.
class PackRewardListEntryView final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<PackRewardListEntryView>& type);
  void Init(const std::shared_ptr<IReward>& reward);

 private:
  Engine::Ref<EconomyItemViewPlaceholder> _rewardsItemViewsInjector;
};

}  // namespace Veltrane
