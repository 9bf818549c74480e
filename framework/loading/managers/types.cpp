/*
 * Adds the game managers installer to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/loading/managers/game_managers_installer.h"

namespace Veltrane {

void RegisterLoadingManagersTypes() {
  Engine::ListClasses<GameManagersInstaller>();
}

}  // namespace Veltrane
