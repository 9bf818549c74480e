/*
 * Adds TutorialInstaller to the engine's class list when called.
 */
#include "engine/scene/class_list.h"
#include "framework/tutorial/manager/tutorial_installer.h"

namespace Veltrane {

void RegisterTutorialManagerTypes() {
  Engine::ListClasses<TutorialInstaller>();
}

}  // namespace Veltrane
