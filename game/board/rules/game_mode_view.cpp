#include "game/board/rules/game_mode_view.h"

#include "game/board/controller/base_board_controller.h"

namespace Zelkin {

int GameModeView::VerticalTileSeparation() const {
  return BaseBoardController.Config.TileSeparation;
}

Engine::RectTransform& GameModeView::TilesBackLayer() const {
  return *BaseBoardController.Config.TilesBackLayer;
}

Engine::RectTransform& GameModeView::TilesFrontLayer() const {
  return *BaseBoardController.Config.TilesFrontLayer;
}

}  // namespace Zelkin
