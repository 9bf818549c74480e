/*
 * Passes the controller of the feature tutorial to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/features/tutorials/popup/feature_tutorial_controller.h"

namespace Zelkin {

void RegisterFeaturesTutorialsPopupTypes() {
  Engine::ListClasses<FeatureTutorialController>();
}

}  // namespace Zelkin
