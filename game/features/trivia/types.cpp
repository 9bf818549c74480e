/*
 * Passes the installer of the trivia manager to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/features/trivia/trivia_manager_installer.h"

namespace Zelkin {

void RegisterFeaturesTriviaTypes() {
  Engine::ListClasses<TriviaManagerInstaller>();
}

}  // namespace Zelkin
