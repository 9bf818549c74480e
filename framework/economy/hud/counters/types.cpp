/*
 * Passes HudCurrencyView and PlayerPortraitView to the engine's class list in a single call.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/hud/counters/hud_currency_view.h"
#include "framework/economy/hud/counters/player_portrait_view.h"

namespace Veltrane {

void RegisterEconomyHudCountersTypes() {
  Engine::ListClasses<HudCurrencyView, PlayerPortraitView>();
}

}  // namespace Veltrane
