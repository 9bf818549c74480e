/*
 * Registers the types of the game's setup with the engine's class list in a single call.
 */
#include "engine/scene/class_list.h"
#include "game/model/setup/game_installer.h"
#include "game/model/setup/game_mode_settings.h"
#include "game/model/setup/zelkin_config_data_parser_service.h"

namespace Zelkin {

void RegisterModelSetupTypes() {
  Engine::ListClasses<GameInstaller, GameModeSettings, ZelkinConfigParserInstaller>();
}

}  // namespace Zelkin
