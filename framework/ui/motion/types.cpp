#include "engine/scene/class_list.h"
#include "framework/ui/motion/position_provider.h"

namespace Veltrane {

void RegisterUiMotionTypes() {
  Engine::ListClasses<TransformPositionProviderComponent>();
}

}  // namespace Veltrane
