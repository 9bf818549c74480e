/*
 * Lists the word search screen's two classes with the engine.
 */
#include "engine/scene/class_list.h"
#include "game/wordsearch/screen/word_search_screen_controller.h"

namespace Zelkin {

void RegisterWordsearchScreenTypes() {
  Engine::ListClasses<WordSearchGameViewModel, WordSearchScreenController>();
}

}  // namespace Zelkin
