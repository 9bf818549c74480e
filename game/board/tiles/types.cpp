#include "engine/scene/class_list.h"
#include "game/board/tiles/tile.h"
#include "game/board/tiles/tile_letter_color_controller.h"

namespace Zelkin {

void RegisterBoardTilesTypes() {
  Engine::ListClasses<Tile, TileLetterColorController>();
}

}  // namespace Zelkin
