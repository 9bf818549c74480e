/*
 * Registers the replay offer popup class with the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/board/replay/replay_level_pay_or_video_popup_controller.h"

namespace Zelkin {

void RegisterBoardReplayTypes() {
  Engine::ListClasses<ReplayLevelPayOrVideoPopupController>();
}

}  // namespace Zelkin
