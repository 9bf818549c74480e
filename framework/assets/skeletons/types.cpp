/*
 * Enters the animation controller and the loader for skelda into the engine's class list when
 * called.
 */
#include "engine/scene/class_list.h"
#include "framework/assets/skeletons/skelda_animation_controller.h"
#include "framework/assets/skeletons/skelda_loader.h"

namespace Veltrane {

void RegisterAssetsSkeletonsTypes() {
  Engine::ListClasses<SkeldaAnimationController, SkeldaLoader>();
}

}  // namespace Veltrane
