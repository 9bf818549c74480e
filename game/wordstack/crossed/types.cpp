/*
 * Gives the engine's class list the crossword board, the screen and the game view of the crossed
 * word stack in a single call.
 */
#include "engine/scene/class_list.h"
#include "game/wordstack/crossed/crossword_board_view_model.h"
#include "game/wordstack/crossed/stack_crossed_screen_controller.h"
#include "game/wordstack/crossed/word_stack_crossed_game_view_model.h"

namespace Zelkin {

void RegisterWordstackCrossedTypes() {
  Engine::ListClasses<CrosswordBoardViewModel, StackCrossedScreenController, WordStackCrossedGameViewModel>();
}

}  // namespace Zelkin
