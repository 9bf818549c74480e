/*
 * Lists the board screen's component class with the engine by type.
 */
#include "engine/scene/class_list.h"
#include "game/board/scene/board_scene_controller.h"

namespace Zelkin {

void RegisterBoardSceneTypes() {
  Engine::ListClasses<BoardSceneController>();
}

}  // namespace Zelkin
