/*
 * Takes energy as a cost and grants it as a reward, on the player's set reached through the
 * provider. Both paths validate, record an undo step in the operation's journal and only then
 * change the ticks.
 */
#include "framework/extras/economy/energy_appliers.h"

namespace Veltrane {

namespace {

EnergySet& EnergyOf(IEnergySetProvider* provider) {
  if (!provider) throw EnergyException("no player energy provider");
  EnergySet* set = provider->Energy();
  if (!set) throw EnergyException("no player energy");
  return *set;
}

void RecordUndo(IEnergySetProvider* provider, const EnergyReference& energy, OperationContext& ctxt) {
  // The capture copies the value now, before the caller changes it; the energy must exist in the
  // set, as the lookup is dereferenced unchecked.
  TransactionJournal::Of(ctxt).Record([provider, before = *EnergyOf(provider)[energy]] {
    // The set is looked up again at undo time instead of holding a pointer into it, and an energy
    // gone by then is skipped.
    EnergySet& set = EnergyOf(provider);
    if (EnergyValue* value = set[before.Energy]) *value = before;
    set.Modified.Raise(set);
  });
}

}  // namespace

void EnergyCostSpender::Describe(Engine::TypeBuilder<EnergyCostSpender>& type) {
  type.Required(&EnergyCostSpender::_playerEnergyProvider);
}

Engine::Task<bool> EnergyCostSpender::ValidateTyped(const EnergyCost& cost) {
  co_return EnergyOf(_playerEnergyProvider).CanRemoveTicks(cost.Reference, cost.Operation());
}

Engine::Task<> EnergyCostSpender::SpendTyped(const EnergyCost& cost, std::shared_ptr<OperationContext> ctxt) {
  // Validated again here, so spending does not depend on an earlier check by the caller.
  const bool isEnough = co_await ValidateTyped(cost);
  if (!isEnough) throw EnergyCostException("not enough energy to remove");
  RecordUndo(_playerEnergyProvider, cost.Reference, *ctxt);
  EnergyOf(_playerEnergyProvider).RemoveTicks(cost.Reference, cost.Operation());
}

void EnergyRewardGranter::Describe(Engine::TypeBuilder<EnergyRewardGranter>& type) {
  type.Required(&EnergyRewardGranter::_playerEnergyProvider);
}

Engine::Task<bool> EnergyRewardGranter::ValidateTyped(const EnergyReward& reward) {
  if (!EnergyOf(_playerEnergyProvider).CanAddTicks(reward.Reference, reward.Operation())) {
    throw RewardException("Energy is already maxed out!");
  }
  co_return true;
}

Engine::Task<> EnergyRewardGranter::GrantTyped(const EnergyReward& reward, std::shared_ptr<OperationContext> ctxt) {
  // The result can be ignored because a refusal arrives as a RewardException, which ends the grant
  // before anything is recorded.
  co_await ValidateTyped(reward);
  RecordUndo(_playerEnergyProvider, reward.Reference, *ctxt);
  EnergyOf(_playerEnergyProvider).AddTicks(reward.Reference, reward.Operation());
}

}  // namespace Veltrane
