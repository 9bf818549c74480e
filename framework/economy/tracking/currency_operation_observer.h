/*
 * Measures currency operations by their effect on the wallet instead of trusting the requested
 * amount. The Before methods copy the wallet, the After methods compare and notify the listeners,
 * and the two must come in pairs.
 */
#pragma once

#include "framework/economy/currency/wrapping.h"
#include "framework/economy/operations/type_appliers.h"

namespace Veltrane {

/// What an operation really did to one currency of the wallet.
struct CurrencyOperationContext {
  // The order matters to code that fills the struct by position: swapped values would turn a gain
  // into a loss.
  std::int64_t AmountAfter = 0, AmountBefore = 0;
  // Negative for a loss: 70 after and 100 before give -30.
  std::int64_t AmountChange() const { return WrappingSubtract(AmountAfter, AmountBefore); }
};

// Receives the requested value together with the measured amounts, which can differ. Both
// notifications need the same signature, because the observer passes them on as one type of member
// pointer.
class ICurrencyListener {
 public:
  virtual ~ICurrencyListener() = default;
  virtual void OnCurrencySpent(const CurrencyValue& val, OperationContext& ctxt, CurrencyOperationContext cctxt) = 0;
  virtual void OnCurrencyGained(const CurrencyValue& val, OperationContext& ctxt, CurrencyOperationContext cctxt) = 0;
};

/// Compares the wallet before and after each currency operation, and reports every currency involved.
class CurrencyOperationObserver final : public Engine::Object,
                                        public ITypeCostListener<CurrencyCost>,
                                        public ITypeCostListener<CurrencySetCost>,
                                        public ITypeRewardListener<CurrencyReward>,
                                        public ITypeRewardListener<CurrencySetReward> {
 public:
  static void Describe(Engine::TypeBuilder<CurrencyOperationObserver>& type);
  void AddListener(ICurrencyListener* listener) { _listeners.Add(listener); }

  // The whole wallet is copied, so it does not matter which currencies the operation names.
  void BeforeCostSpent(const CurrencyCost&, OperationContext&) override { TakeSnapshot(); }
  void BeforeCostSpent(const CurrencySetCost&, OperationContext&) override { TakeSnapshot(); }
  void BeforeRewardGranted(const CurrencyReward&, OperationContext&) override { TakeSnapshot(); }
  void BeforeRewardGranted(const CurrencySetReward&, OperationContext&) override { TakeSnapshot(); }
  void AfterCostSpent(const CurrencyCost& cost, OperationContext& ctxt) override;
  void AfterCostSpent(const CurrencySetCost& cost, OperationContext& ctxt) override;
  void AfterRewardGranted(const CurrencyReward& reward, OperationContext& ctxt) override;
  void AfterRewardGranted(const CurrencySetReward& reward, OperationContext& ctxt) override;

 private:
  using Notification = decltype(&ICurrencyListener::OnCurrencySpent);
  CurrencySet& Currency() const;
  // This has to be a copy: a reference would follow the wallet, and the change would come out as
  // zero.
  void TakeSnapshot() { _currencyBefore = Currency(); }
  void Report(Notification notification, const CurrencyValue& value, OperationContext& ctxt);

  UniqueList<ICurrencyListener> _listeners;
  // Described as required, and so used without a check. The wallet it returns may be null, which
  // Currency() turns into an exception.
  ICurrencySetProvider* _currencyProvider = nullptr;
  CurrencySet _currencyBefore;  // one serves all: currency operations never yield
};

}  // namespace Veltrane
