/*
 * Hands the chapter data model and manager to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/wordstack/rules/ws_chapter_manager.h"

namespace Zelkin {

void RegisterWordstackRulesTypes() {
  Engine::ListClasses<WSChapterDataModel, WSChapterManager>();
}

}  // namespace Zelkin
