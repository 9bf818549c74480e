/*
 * Adds the level downloader to the classes that the engine lists.
 */
#include "engine/scene/class_list.h"
#include "game/tools/level_import/word_stack_level_downloader.h"

namespace Zelkin {

void RegisterToolsLevelImportTypes() {
  Engine::ListClasses<WordStackLevelDownloader>();
}

}  // namespace Zelkin
