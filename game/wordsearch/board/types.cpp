#include "engine/scene/class_list.h"
#include "game/wordsearch/board/board_view_model.h"

namespace Zelkin {

void RegisterWordsearchBoardTypes() {
  Engine::ListClasses<WordSearch::BoardTileViewModel, WordSearch::BoardViewModel>();
}

}  // namespace Zelkin
