/*
 * Registers the board animator and the wheel's animator with the engine, in one call.
 */
#include "engine/scene/class_list.h"
#include "game/board/animation/board_animator.h"
#include "game/board/animation/letter_selector_animator.h"

namespace Zelkin {

void RegisterBoardAnimationTypes() {
  Engine::ListClasses<BoardAnimator, LetterSelectorAnimator>();
}

}  // namespace Zelkin
