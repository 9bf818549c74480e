#include "engine/scene/class_list.h"
#include "game/board/hints/board_power_ups.h"
#include "game/board/hints/hint_arrow_controller.h"
#include "game/board/hints/power_up_button_controller.h"

namespace Zelkin {

void RegisterBoardHintsTypes() {
  Engine::ListClasses<BoardPowerUps, HintArrowController, PowerUpButtonController>();
}

}  // namespace Zelkin
