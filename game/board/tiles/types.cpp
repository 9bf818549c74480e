/*
 * Hands the component classes of the board tiles to the engine's class list in one call, keeping
 * no state itself.
 */
#include "engine/scene/class_list.h"
#include "game/board/tiles/collectible_animator.h"
#include "game/board/tiles/collectible_spawner.h"
#include "game/board/tiles/tile.h"
#include "game/board/tiles/tile_letter_color_controller.h"

namespace Zelkin {

void RegisterBoardTilesTypes() {
  Engine::ListClasses<CollectibleAnimator, CollectibleSpawner, Tile, TileLetterColorController>();
}

}  // namespace Zelkin
