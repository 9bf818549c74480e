/*
 * Enters the screen's controller and its view model in the engine's class list with one call.
 */
#include "engine/scene/class_list.h"
#include "game/wordstack/screen/game_screen_controller.h"
#include "game/wordstack/screen/word_stack_game_view_model.h"

namespace Zelkin {

void RegisterWordstackScreenTypes() {
  Engine::ListClasses<GameScreenController, WordStackGameViewModel>();
}

}  // namespace Zelkin
