#include "engine/scene/class_list.h"
#include "game/modes/game_mode_manager_installer.h"
#include "game/modes/uncross_levels_config.h"

namespace Zelkin {

void RegisterModesTypes() {
  Engine::ListClasses<GameModeManagerInstaller, UncrossLevelsConfig>();
}

}  // namespace Zelkin
