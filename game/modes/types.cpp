/*
 * Puts the installer of the mode registry on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/modes/game_mode_manager_installer.h"

namespace Zelkin {

void RegisterModesTypes() {
  Engine::ListClasses<GameModeManagerInstaller>();
}

}  // namespace Zelkin
