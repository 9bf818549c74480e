/*
 * Filters tile lists taken by value, so a list that the caller passes as a copy stays as it was,
 * and the tiles that pass keep their order.
 */
#include "game/board/layout/tiles_modifier.h"

#include "game/board/tiles/tile.h"

namespace Zelkin {

std::vector<Tile*> BaseTilesModifier::PickTiles(std::vector<Tile*> tiles,
                                                const std::function<bool(const Tile&)>& pick) {
  std::erase_if(tiles, [&](const Tile* tile) { return !pick(*tile); });
  return tiles;
}

std::vector<Tile*> BaseTilesModifier::GetValidTilesToPlaceCollectibles(std::vector<Tile*> tiles) {
  // Moving the list on spares a second copy.
  return PickTiles(std::move(tiles), [](const Tile& tile) { return tile.IsHidden() && !tile.HasCollectible(); });
}

std::vector<Tile*> BaseTilesModifier::GetValidTilesToRemoveCollectibles(std::vector<Tile*> tiles) {
  return PickTiles(std::move(tiles), [](const Tile& tile) { return tile.IsHidden() && tile.HasCollectible(); });
}

}  // namespace Zelkin
