#include "engine/scene/class_list.h"
#include "framework/ui/motion/animation_handles.h"
#include "framework/ui/motion/object_mover.h"
#include "framework/ui/motion/position_provider.h"

namespace Veltrane {

void RegisterUiMotionTypes() {
  Engine::ListClasses<EnjinAnimationHandle, GlidewerkAnimationHandle, TimelineAnimationHandle, ObjectMover,
                      TransformPositionProviderComponent>();
}

}  // namespace Veltrane
