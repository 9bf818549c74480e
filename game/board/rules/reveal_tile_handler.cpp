/*
 * Applies the ordinary reveal rules: a revealed letter blocks another reveal, and power-ups may
 * choose only active, hidden tiles.
 */
#include "game/board/rules/reveal_tile_handler.h"

#include "game/board/tiles/tile.h"
#include "game/model/levels/collectible_model.h"

namespace Zelkin {

IsTryingToRevealTileResult ClassicRevealHandler::IsTryingToRevealTile(const Tile& tile) {
  return tile.IsLetterRevealed() ? IsTryingToRevealTileResult::BLOCKED : IsTryingToRevealTileResult::AUTHORIZED;
}

bool ClassicRevealHandler::CanUsePowerUpSelectOnTile(const Tile& tile) const {
  const CollectibleType type = tile.CollectibleType();
  // The collectible matters only here; IsTryingToRevealTile still authorizes a hidden tile that
  // holds a bomb.
  return tile.Host().IsActiveSelf() && tile.IsHidden() && type != CollectibleType::BOMB &&
         type != CollectibleType::EXTRA_SCORE && type != CollectibleType::SQUIRREL;
}

}  // namespace Zelkin
