/*
 * Hands the tutorial's configs, its installer and the NoConditionTutorialComponent to the engine's
 * class list.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/tutorial/tutorial_config.h"
#include "framework/ui/tutorial/tutorial_installer.h"

namespace Veltrane {

void RegisterUiTutorialTypes() {
  Engine::ListClasses<NoConditionTutorialComponent, TutorialConfig, TutorialInstaller, TutorialManagerConfig>();
}

}  // namespace Veltrane
