/*
 * Checks costs and rewards against the player's wallet and changes it. Take and Give both reduce
 * their work to one signed change, which Apply records in the context's journal and then adds to
 * the wallet. The wallet is looked up anew for each use, so an undo acts on the one that is
 * current when it runs.
 */
#include "framework/economy/operations/currency_appliers.h"

#include <algorithm>

namespace Veltrane {

namespace {

// Zero without a currency passes; 5 without one does not.
bool LacksCurrency(const CurrencyValue& value) {
  return value.Amount != 0 && value.Currency.IsEmpty();
}

}  // namespace

CurrencySet& WalletAccess::Wallet() const {
  if (!_playerCurrencyProvider) throw CurrencyException("no player currency provider");
  CurrencySet* wallet = _playerCurrencyProvider->Currency();
  if (!wallet) throw CurrencyException("no player currency");
  return *wallet;
}

bool WalletAccess::CanSpend(const CurrencyCost& cost) const {
  return Wallet().CanSubstract(cost.Value.ToSet()) && !LacksCurrency(cost.Value);
}

bool WalletAccess::CanSpend(const CurrencySetCost& cost) const {
  return Wallet().CanSubstract(cost.Currency) && std::ranges::none_of(cost.Currency, LacksCurrency);
}

bool WalletAccess::CanGrant(const CurrencyReward& reward) const {
  return Wallet().CanAdd(reward.Value.ToSet(), reward.OperationBehaviour) && !LacksCurrency(reward.Value);
}

bool WalletAccess::CanGrant(const CurrencySetReward& reward) const {
  return Wallet().CanAdd(reward.Currency, reward.OperationBehaviour) &&
         std::ranges::none_of(reward.Currency, LacksCurrency);
}

void WalletAccess::Take(const CurrencySet& price, OperationContext& ctxt) const {
  if (!Wallet().CanSubstract(price)) throw CurrencyCostException("not enough resources");
  // A price of 30 becomes a change of -30; undoing it subtracts -30 and so gives the 30 back.
  Apply(CurrencySet() - price, ctxt);
}

void WalletAccess::Give(const CurrencySet& prize, CurrencyOperationBehaviour behaviour, OperationContext& ctxt) const {
  if (!Wallet().CanAdd(prize, behaviour)) {
    throw CurrencyCostException(
        "current value is capped, current value is greater than cap or adding reward to it would exceed cap");
  }
  // Tried on a copy first, to learn what the behaviour lets through: if a prize of 50 only raises
  // 90 to 100, the change is 10, and an undo takes back just 10.
  CurrencySet after = Wallet();
  after.Add(prize, behaviour);
  Apply(after - Wallet(), ctxt);
}

void WalletAccess::Apply(const CurrencySet& change, OperationContext& ctxt) const {
  // The journal may keep this closure until the transaction ends, so the applier must live that
  // long.
  TransactionJournal::Of(ctxt).Record([this, change] { Wallet().Substract(change); });
  Wallet().Add(change);
}

}  // namespace Veltrane
