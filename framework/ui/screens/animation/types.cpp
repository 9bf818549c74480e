#include "engine/scene/class_list.h"
#include "framework/ui/screens/animation/screen_animator.h"

namespace Veltrane {

void RegisterUiScreensAnimationTypes() {
  Engine::ListClasses<ScreenAnimator, GlidewerkAnimableScreen, TimelineAnimableScreen>();
}

}  // namespace Veltrane
