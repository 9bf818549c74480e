#include "engine/scene/class_list.h"
#include "framework/economy/hud/counters/hud_currency_view.h"
#include "framework/economy/hud/counters/player_views.h"

namespace Veltrane {

void RegisterEconomyHudCountersTypes() {
  Engine::ListClasses<HudCurrencyView, PlayerLevelView, PlayerPortraitView, PlayButtonController>();
}

}  // namespace Veltrane
