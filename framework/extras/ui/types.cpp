/*
 * Lists the concrete UI classes of the extras with the engine. AnimationHandleBase is not among
 * them: it leaves PlayAnimation and StopAnimation pure virtual, so no object of it can be made.
 */
#include "engine/scene/class_list.h"
#include "framework/extras/ui/animation_handles.h"
#include "framework/extras/ui/lisko_safe_area_modifier.h"
#include "framework/extras/ui/orientation_components.h"
#include "framework/extras/ui/scrolling_background_controller.h"

namespace Veltrane {

void RegisterExtrasUiTypes() {
  Engine::ListClasses<DeviceOrientationSceneGroup, EnjinAnimationHandle, GlidewerkAnimationHandle,
                      LiskoSafeAreaModifier, OrientationSpriteSetter, OrientationToggle, OrientationVisibilitySetter,
                      ScrollingBackgroundController, TimelineAnimationHandle>();
}

}  // namespace Veltrane
