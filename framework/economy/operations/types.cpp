/*
 * Lists the two economy installers with the engine, so that data can name them.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/operations/economy_installer.h"

namespace Veltrane {

void RegisterEconomyOperationsTypes() {
  Engine::ListClasses<EconomyInstaller, EconomyServerEventsInstaller>();
}

}  // namespace Veltrane
