/*
 * Lists this feature's bar classes with the engine; a new kind of bar belongs in the same call.
 */
#include "engine/scene/class_list.h"
#include "game/features/progress/milestone_progress_bar.h"
#include "game/features/progress/progress_bar.h"

namespace Zelkin {

void RegisterFeaturesProgressTypes() {
  Engine::ListClasses<ProgressBar, ProgressBarWithSeparators, ProgressBarWithReward, MilestoneProgressBar>();
}

}  // namespace Zelkin
