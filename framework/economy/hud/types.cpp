/*
 * Passes the HUD's configuration, installer, components and animations to the engine's class list.
 * HudAnimation, the base of two of them, is not listed itself.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/hud/hud_animation.h"
#include "framework/economy/hud/hud_config.h"
#include "framework/economy/hud/hud_element.h"
#include "framework/economy/hud/hud_installer.h"
#include "framework/economy/hud/static_hud_controller.h"

namespace Veltrane {

void RegisterEconomyHudTypes() {
  Engine::ListClasses<HudConfig, HudInstaller, HudElement, HudElementAnimator, GlidewerkHudAnimation,
                      TimelineHudAnimation, StaticHudController, StaticHudVisibilityAction>();
}

}  // namespace Veltrane
