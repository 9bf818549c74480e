/*
 * Puts the HUD and shop events on the engine's class list. A new event in either header has to be
 * added here too if it is to be listed.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/events/hud_events.h"
#include "framework/economy/events/shop_events.h"

namespace Veltrane {

void RegisterEconomyEventsTypes() {
  Engine::ListClasses<EnergyCostEvent, EnergyRewardEvent, ExpendEnergyEvent, ExperienceRewardEvent, GameStartEvent,
                      HudCurrencyFeedbackFinishedEvent, HudEnergyFeedbackFinishedEvent, HudPortraitClickedEvent,
                      NeedEnergyEvent, ShowMinimumSufficientShopItemEvent, ShowRequiredCurrencyEvent, ShowShopEvent>();
}

}  // namespace Veltrane
