/*
 * Hands the economy's view components, the injector's config, the placeholder and the floater to
 * the engine's class list in a single call.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/views/basic_economy_item_view.h"
#include "framework/economy/views/currency_views.h"
#include "framework/economy/views/economy_item_view_injector.h"
#include "framework/economy/views/floater.h"

namespace Veltrane {

void RegisterEconomyViewsTypes() {
  Engine::ListClasses<BasicEconomyItemView, CostCurrencyView, FreeCostView, RewardCurrencyView, PackRewardView,
                      PackRewardListEntryView, EconomyItemViewInjectorConfig, EconomyItemViewPlaceholder, Floater>();
}

}  // namespace Veltrane
