/*
 * Turns spent and gained currency into resource operations for the event tracker. Both listener
 * methods pass a signed request and the measured amounts to TrackResourceChange, which splits the
 * request into what moved and what was lost, then leaves the sending to the transaction journal.
 */
#include "framework/economy/tracking/currency_event_tracker.h"

#include <algorithm>
#include <climits>

#include "framework/backend/events/event_tracker.h"

namespace Veltrane {

void TrackResourceChange(IEventTracker& tracker, OperationContext& ctxt, const std::string& id, const std::string& name,
                         std::int64_t requested, CurrencyOperationContext amounts) {
  // The range is symmetric, so INT_MIN cannot result and std::abs below cannot overflow.
  const auto clamped = [](std::int64_t amount, std::int64_t limit) {
    return static_cast<int>(std::clamp(amount, -limit, limit));
  };
  // A copy: one context may serve several resources, each under its own name.
  ResourceOperation operation = ctxt.GetOrAddDataObject<ResourceOperation>();
  operation.AdditionalData = operation.AdditionalData.Clone().AsDic();  // the tracker writes into it
  AttrDic details = operation.AdditionalData["operation"].AsDic();
  details.Set("current_amount", amounts.AmountAfter);
  operation.AdditionalData.Set("operation", details);
  if (operation.Category.empty()) operation.Category = ctxt.Origin;
  if (operation.ResourceName.empty()) operation.ResourceName = name;
  if (operation.ItemId.empty()) operation.ItemId = id;
  // If 100 is to be spent and the wallet goes from 30 to 0, the amount is -30 and the lost amount
  // -70. An amount of INT_MAX leaves a limit of 0 for the loss.
  operation.Amount = clamped(amounts.AmountChange(), INT_MAX);
  // The two are added up to the potential amount, which has to fit too.
  operation.LostAmount =
      clamped(WrappingSubtract(requested, amounts.AmountChange()), INT_MAX - std::abs(operation.Amount));
  // The operation is captured by value, the tracker by reference, so the tracker has to live until
  // the report runs.
  TransactionJournal::Of(ctxt).Report([&tracker, operation] { tracker.TrackResource(operation); });
}

void CurrencyEventTracker::Describe(Engine::TypeBuilder<CurrencyEventTracker>& type) {
  type.Required(&CurrencyEventTracker::_eventTracker);
}

void CurrencyEventTracker::OnCurrencySpent(const CurrencyValue& val, OperationContext& ctxt,
                                           CurrencyOperationContext cctxt) {
  // Negated to match the sign of AmountChange(), which is below zero when the wallet shrinks.
  TrackResourceChange(*_eventTracker, ctxt, val.Currency.Id(), TrackedName(val.Currency.Get()),
                      WrappingSubtract(0, val.Amount), cctxt);
}

void CurrencyEventTracker::OnCurrencyGained(const CurrencyValue& val, OperationContext& ctxt,
                                            CurrencyOperationContext cctxt) {
  TrackResourceChange(*_eventTracker, ctxt, val.Currency.Id(), TrackedName(val.Currency.Get()), val.Amount, cctxt);
}

}  // namespace Veltrane
