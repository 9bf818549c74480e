/*
 * Puts both drawable lines on the engine's class list, using the headers in the lines folder.
 */
#include "engine/scene/class_list.h"
#include "game/wordsearch/lines/connect_line_sprite_view_model.h"
#include "game/wordsearch/lines/connect_line_view_model.h"

namespace Zelkin {

void RegisterWordsearchLinesTypes() {
  Engine::ListClasses<WordSearch::ConnectLineSpriteViewModel, WordSearch::ConnectLineViewModel>();
}

}  // namespace Zelkin
