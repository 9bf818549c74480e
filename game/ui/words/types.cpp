/*
 * Puts the view models of the title, the word panel and its items in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/ui/words/ws_game_title_view_model.h"
#include "game/ui/words/ws_main_word_panel_view_model.h"

namespace Zelkin {

void RegisterUiWordsTypes() {
  Engine::ListClasses<WSGameTitleViewModel, WSMainWordItemViewModel, WSMainWordPanelViewModel>();
}

}  // namespace Zelkin
