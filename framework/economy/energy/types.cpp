/*
 * Puts the energy cost and reward on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/energy/energy_models.h"

namespace Veltrane {

void RegisterEconomyEnergyTypes() {
  Engine::ListClasses<EnergyCost, EnergyReward>();
}

}  // namespace Veltrane
