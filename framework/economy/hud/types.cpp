#include "engine/scene/class_list.h"
#include "framework/economy/hud/hud_config.h"

namespace Veltrane {

void RegisterEconomyHudTypes() {
  Engine::ListClasses<HudConfig>();
}

}  // namespace Veltrane
