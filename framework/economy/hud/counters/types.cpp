#include "engine/scene/class_list.h"
#include "framework/economy/hud/counters/hud_controller.h"
#include "framework/economy/hud/counters/hud_currency_view.h"
#include "framework/economy/hud/counters/hud_energy_view.h"
#include "framework/economy/hud/counters/player_views.h"

namespace Veltrane {

void RegisterEconomyHudCountersTypes() {
  Engine::ListClasses<HudController, HudCurrencyView, HudEnergyView, PlayerLevelView, PlayerPortraitView,
                      PlayButtonController>();
}

}  // namespace Veltrane
