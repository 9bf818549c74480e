/*
 * Puts the heap's board and letter tile classes on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"

namespace Zelkin {

void RegisterWordstackHeapTypes() {
  Engine::ListClasses<WSLetterBoardViewModel, WSLetterTileViewModel>();
}

}  // namespace Zelkin
