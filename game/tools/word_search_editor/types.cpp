/*
 * Registers the three component classes of the word search editor with the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/tools/word_search_editor/word_search_editor_manager.h"

namespace Zelkin {

void RegisterToolsWordSearchEditorTypes() {
  Engine::ListClasses<WordSearch::LetterScript, WordSearch::WordScript, WordSearch::WordSearchEditorManager>();
}

}  // namespace Zelkin
