/*
 * Reports what a finished cost or reward did to the wallet, by comparing its present amounts with
 * the snapshot taken before the operation. Costs and rewards made of a currency set lead to one
 * notification per currency. The matching Before method has to run first, or the comparison uses
 * an older snapshot.
 */
#include "framework/economy/tracking/currency_operation_observer.h"

namespace Veltrane {

void CurrencyOperationObserver::Describe(Engine::TypeBuilder<CurrencyOperationObserver>& type) {
  type.Required(&CurrencyOperationObserver::_currencyProvider);
}

// Throws when there is no wallet, so callers get a valid reference.
CurrencySet& CurrencyOperationObserver::Currency() const {
  CurrencySet* wallet = _currencyProvider->Currency();
  if (!wallet) throw CurrencyException("no currency provided");
  return *wallet;
}

void CurrencyOperationObserver::AfterCostSpent(const CurrencyCost& cost, OperationContext& ctxt) {
  Report(&ICurrencyListener::OnCurrencySpent, cost.Value, ctxt);
}

void CurrencyOperationObserver::AfterCostSpent(const CurrencySetCost& cost, OperationContext& ctxt) {
  for (const CurrencyValue& value : cost.Currency) Report(&ICurrencyListener::OnCurrencySpent, value, ctxt);
}

void CurrencyOperationObserver::AfterRewardGranted(const CurrencyReward& reward, OperationContext& ctxt) {
  Report(&ICurrencyListener::OnCurrencyGained, reward.Value, ctxt);
}

void CurrencyOperationObserver::AfterRewardGranted(const CurrencySetReward& reward, OperationContext& ctxt) {
  for (const CurrencyValue& value : reward.Currency) Report(&ICurrencyListener::OnCurrencyGained, value, ctxt);
}

void CurrencyOperationObserver::Report(Notification notification, const CurrencyValue& value, OperationContext& ctxt) {
  if (value.Currency.IsEmpty()) return;
  // The amount after comes first, as the struct declares it.
  const CurrencyOperationContext amounts{Currency()[value.Currency], _currencyBefore[value.Currency]};
  _listeners.Call(notification, value, ctxt, amounts);
}

}  // namespace Veltrane
