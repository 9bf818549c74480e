/*
 * Puts the tile, the board and both drawable lines on the engine's class list in one call; their
 * abstract base ConnectLine is not listed.
 */
#include "engine/scene/class_list.h"
#include "game/wordsearch/board/board_view_model.h"
#include "game/wordsearch/board/connect_line_sprite_view_model.h"
#include "game/wordsearch/board/connect_line_view_model.h"

namespace Zelkin {

void RegisterWordsearchBoardTypes() {
  Engine::ListClasses<WordSearch::BoardTileViewModel, WordSearch::BoardViewModel,
                      WordSearch::ConnectLineSpriteViewModel, WordSearch::ConnectLineViewModel>();
}

}  // namespace Zelkin
