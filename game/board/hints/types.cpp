/*
 * Lists the hint arrow component with the engine's classes.
 */
#include "engine/scene/class_list.h"
#include "game/board/hints/hint_arrow_controller.h"

namespace Zelkin {

void RegisterBoardHintsTypes() {
  Engine::ListClasses<HintArrowController>();
}

}  // namespace Zelkin
