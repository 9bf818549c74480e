/*
 * Registers the concrete screen animations and their animator as engine classes; the shared base
 * AnimableScreen is not listed.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/screens/animation/animable_screen.h"
#include "framework/ui/screens/animation/screen_animator.h"

namespace Veltrane {

void RegisterUiScreensAnimationTypes() {
  Engine::ListClasses<GlidewerkAnimableScreen, TimelineAnimableScreen, ScreenAnimator>();
}

}  // namespace Veltrane
