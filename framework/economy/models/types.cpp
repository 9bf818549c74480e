/*
 * Lists the cost, reward and transaction classes with the engine, so that data can name them.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/models/transaction.h"

namespace Veltrane {

void RegisterEconomyModelsTypes() {
  Engine::ListClasses<CurrencyCost, CurrencySetCost, CurrencyReward, CurrencySetReward, PackReward,
                      GenericTransaction>();
}

}  // namespace Veltrane
