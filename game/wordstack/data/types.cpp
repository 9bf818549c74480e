/*
 * Hands the word stack's level, level config and chapter classes to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/wordstack/data/ws_chapter_manager.h"
#include "game/wordstack/data/ws_level_model.h"

namespace Zelkin {

void RegisterWordstackDataTypes() {
  Engine::ListClasses<WSLevelModel, WSCrossedLevelModel, StackLevelsConfigTabular, StackCrossedLevelsConfigTabular,
                      WSChapterDataModel, WSChapterManager>();
}

}  // namespace Zelkin
