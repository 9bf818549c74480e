/*
 * Defines how energy changes are observed and reported. The economy calls the observer before and
 * after each spend or grant; the Before call stores a copy of the player's energies, and the After
 * call sends listeners the operation together with the totals on both sides of it. The tracker
 * implements the same listener interface as any other receiver.
 */
#pragma once

#include "framework/economy/currency/wrapping.h"
#include "framework/economy/energy/energy_models.h"
#include "framework/economy/operations/type_appliers.h"

namespace Veltrane {

class IEventTracker;

/// What an operation really did to an energy. Both totals are counted at one moment, so regeneration is no change.
struct EnergyOperationContext {
  // The after total comes first, and the struct is filled by position, so swapping the fields
  // would reverse the sign of each change.
  std::int64_t TotalTicksAfter = 0, TotalTicksBefore = 0;
  // Negative for a loss: 7 after and 10 before give -3.
  std::int64_t TotalTicksChange() const { return WrappingSubtract(TotalTicksAfter, TotalTicksBefore); }
};

// Receives operations that have already been carried out, with the totals measured around them.
class IEnergyListener {
 public:
  virtual ~IEnergyListener() = default;
  virtual void OnEnergySpent(const EnergyReference& eref, const RemoveTicksOperation& op, OperationContext& ctxt,
                             EnergyOperationContext ectxt) = 0;
  virtual void OnEnergyGained(const EnergyReference& eref, const AddTicksOperation& op, OperationContext& ctxt,
                              EnergyOperationContext ectxt) = 0;
};

/// Compares the player's energies before and after each operation.
class EnergyOperationObserver final : public Engine::Object,
                                      public ITypeCostListener<EnergyCost>,
                                      public ITypeRewardListener<EnergyReward> {
 public:
  static void Describe(Engine::TypeBuilder<EnergyOperationObserver>& type);
  // A listener hears of both spends and gains, but only of operations that finish after it was
  // added.
  void AddListener(IEnergyListener* listener) { _listeners.Add(listener); }

  // Copies the whole set, since the live one is about to be changed by the operation.
  void BeforeCostSpent(const EnergyCost&, OperationContext&) override { _energyBefore = Energy(); }
  void AfterCostSpent(const EnergyCost& cost, OperationContext& ctxt) override;
  void BeforeRewardGranted(const EnergyReward&, OperationContext&) override { _energyBefore = Energy(); }
  void AfterRewardGranted(const EnergyReward& reward, OperationContext& ctxt) override;

 private:
  const EnergySet& Energy() const;
  EnergyOperationContext GetEnergyOperationContext(const EnergyReference& energy) const;

  UniqueList<IEnergyListener> _listeners;
  IEnergySetProvider* _energyProvider = nullptr;
  // There is room for one snapshot, shared by costs and rewards. Each Before call must be followed
  // by its After call before the next operation begins, or the earlier state is overwritten.
  EnergySet _energyBefore;
};

class EnergyEventTracker final : public Engine::Object, public IEnergyListener {
 public:
  static void Describe(Engine::TypeBuilder<EnergyEventTracker>& type);
  void OnEnergySpent(const EnergyReference& eref, const RemoveTicksOperation& op, OperationContext& ctxt,
                     EnergyOperationContext ectxt) override;
  void OnEnergyGained(const EnergyReference& eref, const AddTicksOperation& op, OperationContext& ctxt,
                      EnergyOperationContext ectxt) override;

 private:
  IEventTracker* _eventTracker = nullptr;
};

}  // namespace Veltrane
