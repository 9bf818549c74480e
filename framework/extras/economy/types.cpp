#include "engine/scene/class_list.h"
#include "framework/extras/economy/energy_installer.h"
#include "framework/extras/economy/hud_controller.h"
#include "framework/extras/economy/hud_energy_view.h"

namespace Veltrane {

void RegisterExtrasEconomyTypes() {
  Engine::ListClasses<EnergyInstaller, EnergyServerEventsInstaller, HudController, HudEnergyView>();
}

}  // namespace Veltrane
