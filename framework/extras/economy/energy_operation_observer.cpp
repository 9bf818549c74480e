/*
 * Measures what a spend or grant did to the player's energy and passes it on. After an operation
 * the observer compares the live set with the copy taken before it and calls its listeners with
 * both totals. EnergyEventTracker is one such listener and turns the result into a resource change
 * for the event tracker.
 */
#include "framework/extras/economy/energy_operation_observer.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/economy/tracking/currency_event_tracker.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

void EnergyOperationObserver::Describe(Engine::TypeBuilder<EnergyOperationObserver>& type) {
  type.Required(&EnergyOperationObserver::_energyProvider);
}

// Returns a reference to the live set, so a caller that needs an earlier state must copy it. A
// missing set throws instead of counting as zero.
const EnergySet& EnergyOperationObserver::Energy() const {
  const EnergySet* set = _energyProvider->Energy();
  if (!set) throw CurrencyException("no energy provided");
  return *set;
}

// Needs the snapshot of the matching Before call. A copy that held 4 ticks but counts as 5 by now,
// followed by a spend of 3, gives 2 after and 5 before, a change of -3.
EnergyOperationContext EnergyOperationObserver::GetEnergyOperationContext(const EnergyReference& energy) const {
  const std::int64_t now = TimeUtils::Timestamp();
  // An energy that is not in the set counts as 0, so one that the player first gains through this
  // operation starts from there.
  const auto total = [&](const EnergySet& set) { return set.ContainsKey(energy) ? set[energy]->TotalTicks(now) : 0; };
  return {total(Energy()), total(_energyBefore)};
}

void EnergyOperationObserver::AfterCostSpent(const EnergyCost& cost, OperationContext& ctxt) {
  _listeners.Call(&IEnergyListener::OnEnergySpent, cost.Reference, cost.Operation(), ctxt,
                  GetEnergyOperationContext(cost.Reference));
}

void EnergyOperationObserver::AfterRewardGranted(const EnergyReward& reward, OperationContext& ctxt) {
  _listeners.Call(&IEnergyListener::OnEnergyGained, reward.Reference, reward.Operation(), ctxt,
                  GetEnergyOperationContext(reward.Reference));
}

void EnergyEventTracker::Describe(Engine::TypeBuilder<EnergyEventTracker>& type) {
  type.Required(&EnergyEventTracker::_eventTracker);
}

// The delta is negated, so a removal of 3 ticks is tracked as -3. It comes from the operation
// itself, while the two totals are measured.
void EnergyEventTracker::OnEnergySpent(const EnergyReference& eref, const RemoveTicksOperation& op,
                                       OperationContext& ctxt, EnergyOperationContext ectxt) {
  TrackResourceChange(*_eventTracker, ctxt, eref.Id(), TrackedName(eref.Get()), -op.TicksDelta,
                      {ectxt.TotalTicksAfter, ectxt.TotalTicksBefore});
}

void EnergyEventTracker::OnEnergyGained(const EnergyReference& eref, const AddTicksOperation& op,
                                        OperationContext& ctxt, EnergyOperationContext ectxt) {
  TrackResourceChange(*_eventTracker, ctxt, eref.Id(), TrackedName(eref.Get()), op.TicksDelta,
                      {ectxt.TotalTicksAfter, ectxt.TotalTicksBefore});
}

}  // namespace Veltrane
