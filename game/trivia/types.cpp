/*
 * Lists the trivia installer with the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/trivia/trivia_manager_installer.h"

namespace Zelkin {

void RegisterTriviaTypes() {
  Engine::ListClasses<TriviaManagerInstaller>();
}

}  // namespace Zelkin
