/*
 * Puts both timer components on the engine's class list, in a single call.
 */
#include "engine/scene/class_list.h"
#include "game/board/timer/counter_component.h"
#include "game/board/timer/time_left_controller.h"

namespace Zelkin {

void RegisterBoardTimerTypes() {
  Engine::ListClasses<CounterComponent, TimeLeftController>();
}

}  // namespace Zelkin
