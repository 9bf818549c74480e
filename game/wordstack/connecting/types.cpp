/*
 * Puts the bubble for the letters being selected on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/wordstack/connecting/ws_connecting_word_view_model.h"

namespace Zelkin {

void RegisterWordstackConnectingTypes() {
  Engine::ListClasses<WSConnectingWordViewModel>();
}

}  // namespace Zelkin
