#include "engine/scene/class_list.h"
#include "game/board/crossword/crossword_word_controller.h"

namespace Zelkin {

void RegisterBoardCrosswordTypes() {
  Engine::ListClasses<CrosswordWordController>();
}

}  // namespace Zelkin
