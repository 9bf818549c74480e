/*
 * Connects the currency costs and rewards to the player's wallet. WalletAccess holds the checks
 * and the changes; the two templates fit it into the validate, spend and grant steps of the
 * applier bases, once for a single currency and once for a set. The bases run ValidateTyped before
 * the change, and Take and Give test the wallet again themselves.
 */
#pragma once

#include "framework/economy/operations/type_appliers.h"

namespace Veltrane {

/// The wallet's side of the currency appliers. All of it throws CurrencyException while there is no wallet.
class WalletAccess {
 protected:
  // An amount without a currency is refused: it is neither free nor a prize.
  bool CanSpend(const CurrencyCost& cost) const;
  bool CanSpend(const CurrencySetCost& cost) const;
  bool CanGrant(const CurrencyReward& reward) const;
  bool CanGrant(const CurrencySetReward& reward) const;

  void Take(const CurrencySet& price, OperationContext& ctxt) const;
  void Give(const CurrencySet& prize, CurrencyOperationBehaviour behaviour, OperationContext& ctxt) const;

  // Reduces both shapes to a CurrencySet: a model with a Value member is converted, one without
  // gives its Currency. The branch not taken is discarded at compile time, since it would not
  // compile for that model.
  static CurrencySet SetOf(const auto& model) {
    if constexpr (requires { model.Value; }) {
      return model.Value.ToSet();
    } else {
      return model.Currency;
    }
  }

  // Not owned. Filled through the subclasses' Describe; while it is null, each check and change
  // throws.
  ICurrencySetProvider* _playerCurrencyProvider = nullptr;

 private:
  CurrencySet& Wallet() const;
  void Apply(const CurrencySet& change, OperationContext& ctxt) const;
};

template <class T>
class BaseCurrencyCostSpender final : public TypeCostSpender<T>, public WalletAccess {
 public:
  static void Describe(Engine::TypeBuilder<BaseCurrencyCostSpender>& type) {
    // The member is protected in WalletAccess, so its address has to be taken through the
    // subclass's name.
    type.Required(&BaseCurrencyCostSpender::_playerCurrencyProvider);
  }

 protected:
  // Being a coroutine, it turns the exception for a missing wallet into the task's failure.
  Engine::Task<bool> ValidateTyped(const T& cost) override { co_return CanSpend(cost); }
  Engine::Task<> SpendTyped(const T& cost, std::shared_ptr<OperationContext> ctxt) override {
    co_return Take(SetOf(cost), *ctxt);
  }
};
using CurrencyCostSpender = BaseCurrencyCostSpender<CurrencyCost>;
using CurrencySetCostSpender = BaseCurrencyCostSpender<CurrencySetCost>;

template <class T>
class BaseCurrencyRewardGranter final : public TypeRewardGranter<T>, public WalletAccess {
 public:
  static void Describe(Engine::TypeBuilder<BaseCurrencyRewardGranter>& type) {
    type.Required(&BaseCurrencyRewardGranter::_playerCurrencyProvider);
  }

 protected:
  Engine::Task<bool> ValidateTyped(const T& reward) override { co_return CanGrant(reward); }
  Engine::Task<> GrantTyped(const T& reward, std::shared_ptr<OperationContext> ctxt) override {
    co_return Give(SetOf(reward), reward.OperationBehaviour, *ctxt);
  }
};
using CurrencyRewardGranter = BaseCurrencyRewardGranter<CurrencyReward>;
using CurrencySetRewardGranter = BaseCurrencyRewardGranter<CurrencySetReward>;

}  // namespace Veltrane
