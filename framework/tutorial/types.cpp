/*
 * Puts the default component and the two config classes on the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/tutorial/no_condition_tutorial_component.h"
#include "framework/tutorial/tutorial_config.h"

namespace Veltrane {

void RegisterTutorialTypes() {
  Engine::ListClasses<NoConditionTutorialComponent, TutorialConfig, TutorialManagerConfig>();
}

}  // namespace Veltrane
