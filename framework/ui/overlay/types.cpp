#include "engine/scene/class_list.h"
#include "framework/ui/overlay/basic_progress_bar_controller.h"

namespace Veltrane {

void RegisterUiOverlayTypes() {
  Engine::ListClasses<BasicProgressBarController>();
}

}  // namespace Veltrane
