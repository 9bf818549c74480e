/*
 * Puts EconomyConfig on the engine's class list when called.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/currency/economy_config.h"

namespace Veltrane {

void RegisterEconomyCurrencyTypes() {
  Engine::ListClasses<EconomyConfig>();
}

}  // namespace Veltrane
