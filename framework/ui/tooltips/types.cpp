/*
 * Hands the concrete tooltip classes and their installer to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/ui/tooltips/tooltip_service.h"

namespace Veltrane {

void RegisterUiTooltipsTypes() {
  Engine::ListClasses<Tooltip, TooltipBubbleUi, TooltipCustom, TooltipInstaller>();
}

}  // namespace Veltrane
