/*
 * Makes GUITutorialInstaller known to the engine by name.
 */
#include "engine/scene/class_list.h"
#include "game/tutorials/gui_tutorial_installer.h"

namespace Zelkin {

void RegisterTutorialsTypes() {
  Engine::ListClasses<GUITutorialInstaller>();
}

}  // namespace Zelkin
