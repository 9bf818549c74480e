/*
 * Enters the crossword clue view and its drag listener in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/crossword/tile_scroll_view_controller.h"

namespace Zelkin {

void RegisterBoardCrosswordTypes() {
  Engine::ListClasses<CrosswordWordController, TileScrollViewController>();
}

}  // namespace Zelkin
