/*
 * Lists the two component classes of this feature with the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/features/milestones/feature_milestones_bar_controller.h"

namespace Zelkin {

void RegisterFeaturesMilestonesTypes() {
  Engine::ListClasses<FeatureMilestoneObjectController, FeatureMilestonesBarController>();
}

}  // namespace Zelkin
