/*
 * Passes the installer of the tutorials to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/features/tutorials/gui_tutorial_installer.h"

namespace Zelkin {

void RegisterFeaturesTutorialsTypes() {
  Engine::ListClasses<GUITutorialInstaller>();
}

}  // namespace Zelkin
