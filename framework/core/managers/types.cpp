/*
 * Lists the game managers installer with the engine's classes.
 */
#include "engine/scene/class_list.h"
#include "framework/core/managers/game_managers_installer.h"

namespace Veltrane {

void RegisterCoreManagersTypes() {
  Engine::ListClasses<GameManagersInstaller>();
}

}  // namespace Veltrane
