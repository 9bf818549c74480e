/*
 * Puts the two installers and the mode settings on the engine's class list, in one call.
 */
#include "engine/scene/class_list.h"
#include "game/program/game_installer.h"
#include "game/program/game_mode_settings.h"
#include "game/program/zelkin_config_data_parser_service.h"

namespace Zelkin {

void RegisterProgramTypes() {
  Engine::ListClasses<GameInstaller, GameModeSettings, ZelkinConfigParserInstaller>();
}

}  // namespace Zelkin
