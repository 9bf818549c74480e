/*
 * Makes the wheel's component classes known to the engine in one call; a further component of the
 * wheel has to join the list to be registered with them. SpinningWheelPieThemeController has no
 * include of its own here, as its declaration comes with one of the other headers.
 */
#include "engine/scene/class_list.h"
#include "game/features/prizewheel/wheel/spinning_wheel_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_light_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_pie_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_reward_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_the_wheel_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_theme_controller.h"

namespace Zelkin {

void RegisterFeaturesPrizewheelWheelTypes() {
  Engine::ListClasses<SpinningWheelController, SpinningWheelLightController, SpinningWheelPieController,
                      SpinningWheelPieThemeController, SpinningWheelRewardController, SpinningWheelTheWheelController,
                      SpinningWheelThemeController>();
}

}  // namespace Zelkin
