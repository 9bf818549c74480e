/*
 * Puts the bubble, the word panel, its labels and their marker on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/wordsearch/panel/connecting_word_view_model.h"
#include "game/wordsearch/panel/main_words_view_model.h"

namespace Zelkin {

void RegisterWordsearchPanelTypes() {
  using namespace WordSearch;
  Engine::ListClasses<ConnectingWordViewModel, MainWordsViewModel, TargetWordViewModel, WordViewModel>();
}

}  // namespace Zelkin
