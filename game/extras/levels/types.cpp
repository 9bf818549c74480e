/*
 * Hands the level models, their table, the chapter asset and the chapter manager to the engine's
 * class list.
 */
#include "engine/scene/class_list.h"
#include "game/extras/levels/uncross_level_model.h"
#include "game/extras/levels/uncross_levels_config.h"
#include "game/extras/levels/ws_chapter_manager.h"

namespace Zelkin {

void RegisterExtrasLevelsTypes() {
  Engine::ListClasses<UncrossLevelModel, UncrossLevelsConfig, WSChapterDataModel, WSChapterManager>();
}

}  // namespace Zelkin
