/*
 * Hands the composite and waiting components to the engine's class list in one call. Abstract
 * bases such as BaseListTutorialComponent stay out, as they cannot be created.
 */
#include "engine/scene/class_list.h"
#include "framework/tutorial/components/composite_tutorial_components.h"
#include "framework/tutorial/components/waiting_tutorial_components.h"

namespace Veltrane {

void RegisterTutorialComponentsTypes() {
  Engine::ListClasses<SequenceTutorialComponent, AllTutorialComponent, AnyTutorialComponent, ListTutorialComponent,
                      RunTutorialTutorialComponent, BlockTutorialComponent, WaitTutorialComponent,
                      SceneChangedTutorialComponent, WhenOtherTutorialCompletesComponent>();
}

}  // namespace Veltrane
