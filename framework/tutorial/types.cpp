#include "engine/scene/class_list.h"
#include "framework/tutorial/tutorial_config.h"
#include "framework/tutorial/tutorial_installer.h"

namespace Veltrane {

void RegisterTutorialTypes() {
  Engine::ListClasses<NoConditionTutorialComponent, TutorialConfig, TutorialInstaller, TutorialManagerConfig>();
}

}  // namespace Veltrane
