/*
 * Describes the fields of energy costs and rewards, and lets two rewards of the same energy
 * collapse into one.
 */
#include "framework/economy/energy/energy_models.h"

#include "framework/economy/currency/wrapping.h"

namespace Veltrane {

void EnergyCost::Describe(Engine::TypeBuilder<EnergyCost>& type) {
  type.Field("Reference", &EnergyCost::Reference).Field("Amount", &EnergyCost::Amount);
}

void EnergyReward::Describe(Engine::TypeBuilder<EnergyReward>& type) {
  type.Field("Reference", &EnergyReward::Reference)
      .Field("Amount", &EnergyReward::Amount)
      .Field("Mode", &EnergyReward::Mode);
}

std::shared_ptr<IReward> EnergyReward::Merge(const std::shared_ptr<IReward>& other) const {
  using enum AddTicksMode;
  // The cast also yields null for a null other, so that case, another reward type and another
  // energy all return null, meaning no merge.
  const auto* same = dynamic_cast<const EnergyReward*>(other.get());
  if (!same || same->Reference != Reference) return nullptr;
  const bool overflows = Mode == CapNormalAndOverflowAsBonus || same->Mode == CapNormalAndOverflowAsBonus;
  // Builds a new reward and leaves both sources as they were. For example, 3 ticks that keep
  // overflow as bonus and 5 that discard it give 8 that keep it.
  return std::make_shared<EnergyReward>(Reference.Id(), WrappingAdd(Amount, same->Amount),
                                        overflows ? CapNormalAndOverflowAsBonus : CapNormalAndDiscardOverflow);
}

}  // namespace Veltrane
