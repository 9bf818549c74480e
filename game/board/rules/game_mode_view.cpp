/*
 * Supplies the default tile spacing and layers, read from the board's config at each call, so a
 * changed config takes effect at once.
 */
#include "game/board/rules/game_mode_view.h"

#include "game/board/context/board_context.h"

namespace Zelkin {

int GameModeView::VerticalTileSeparation() const {
  return _board.Config.TileSeparation;
}

Engine::RectTransform& GameModeView::TilesBackLayer() const {
  return *_board.Config.TilesBackLayer;
}

Engine::RectTransform& GameModeView::TilesFrontLayer() const {
  return *_board.Config.TilesFrontLayer;
}

}  // namespace Zelkin
