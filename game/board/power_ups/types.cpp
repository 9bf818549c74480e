/*
 * Lists the two power-up components with the engine's classes, in one call.
 */
#include "engine/scene/class_list.h"
#include "game/board/power_ups/board_power_ups.h"
#include "game/board/power_ups/power_up_button_controller.h"

namespace Zelkin {

void RegisterBoardPowerUpsTypes() {
  Engine::ListClasses<BoardPowerUps, PowerUpButtonController>();
}

}  // namespace Zelkin
