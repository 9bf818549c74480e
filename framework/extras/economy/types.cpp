/*
 * Hands the economy extras' classes to the engine's class list in a single call; a class missing
 * from the template arguments is not listed by it.
 */
#include "engine/scene/class_list.h"
#include "framework/extras/economy/energy_installer.h"
#include "framework/extras/economy/hud_controller.h"
#include "framework/extras/economy/hud_energy_view.h"
#include "framework/extras/economy/play_button_controller.h"
#include "framework/extras/economy/player_level_view.h"

namespace Veltrane {

void RegisterExtrasEconomyTypes() {
  Engine::ListClasses<EnergyInstaller, EnergyServerEventsInstaller, HudController, HudEnergyView, PlayButtonController,
                      PlayerLevelView>();
}

}  // namespace Veltrane
