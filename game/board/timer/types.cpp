#include "engine/scene/class_list.h"
#include "game/board/timer/counter_component.h"
#include "game/board/timer/replay_level_pay_or_video_popup_controller.h"
#include "game/board/timer/time_left_controller.h"

namespace Zelkin {

void RegisterBoardTimerTypes() {
  Engine::ListClasses<CounterComponent, ReplayLevelPayOrVideoPopupController, TimeLeftController>();
}

}  // namespace Zelkin
