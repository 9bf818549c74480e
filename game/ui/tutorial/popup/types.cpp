/*
 * Puts the feature popup's controller in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/ui/tutorial/popup/feature_tutorial_controller.h"

namespace Zelkin {

void RegisterUiTutorialPopupTypes() {
  Engine::ListClasses<FeatureTutorialController>();
}

}  // namespace Zelkin
