#include "engine/scene/class_list.h"
#include "framework/economy/events/hud_events.h"
#include "framework/economy/events/shop_events.h"

namespace Veltrane {

void RegisterEconomyEventsTypes() {
  Engine::ListClasses<GameStartEvent, HudCurrencyFeedbackFinishedEvent, HudEnergyFeedbackFinishedEvent,
                      ShowShopEvent>();
}

}  // namespace Veltrane
