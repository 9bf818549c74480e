/*
 * Registers the fields of the two cost classes under the names that designers' data uses.
 */
#include "framework/economy/models/cost.h"

namespace Veltrane {

void CurrencyCost::Describe(Engine::TypeBuilder<CurrencyCost>& type) {
  type.Field("Value", &CurrencyCost::Value);
}

void CurrencySetCost::Describe(Engine::TypeBuilder<CurrencySetCost>& type) {
  type.Field("Currency", &CurrencySetCost::Currency);
}

}  // namespace Veltrane
