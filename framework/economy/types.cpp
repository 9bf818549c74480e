/*
 * Names the two installer classes of the economy to the engine.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/economy_installer.h"

namespace Veltrane {

void RegisterEconomyTypes() {
  Engine::ListClasses<EconomyInstaller, EconomyServerEventsInstaller>();
}

}  // namespace Veltrane
