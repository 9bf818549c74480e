#include "engine/scene/class_list.h"
#include "game/board/animation/board_animator.h"

namespace Zelkin {

void RegisterBoardAnimationTypes() {
  Engine::ListClasses<BoardAnimator>();
}

}  // namespace Zelkin
