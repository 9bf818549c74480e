/*
 * Hands the panel's three view model classes to the engine's class list in one call.
 */
#include "engine/scene/class_list.h"
#include "game/wordstack/panel/ws_game_title_view_model.h"
#include "game/wordstack/panel/ws_main_word_panel_view_model.h"

namespace Zelkin {

void RegisterWordstackPanelTypes() {
  Engine::ListClasses<WSGameTitleViewModel, WSMainWordItemViewModel, WSMainWordPanelViewModel>();
}

}  // namespace Zelkin
