/*
 * Offers walks and searches over a board's lettered tiles. Two basic walks carry the rest:
 * ForeachTile visits every tile, and WithFirstTile stops at the first match. The collectible
 * variants only add a filter to one of them, and callbacks receive the tile itself, so they can
 * change it.
 */
#include "game/extras/tile_board_helper.h"

#include "game/board/context/board_context.h"
#include "game/board/layout/tiles_modifier.h"

namespace Zelkin {

void TileBoardHelper::ForeachTile(Board board, const TileAction& action) {
  for (Tile* tile : board.LetterTiles()) action(*tile);
}

std::vector<Tile*> TileBoardHelper::GetNeighborTiles(Board board, const Tile& tile) {
  const auto [row, column] = tile.BoardPosition;
  return BaseTilesModifier::PickTiles(board.LetterTiles(), [row = row, column = column](const Tile& other) {
    // Row and column distances must add up to 1. For a tile at (2, 3) that accepts (1, 3), (3, 3),
    // (2, 2) and (2, 4); the diagonal (3, 4) gives 2 and the tile itself 0.
    return std::abs(other.BoardPosition.Row - row) + std::abs(other.BoardPosition.Column - column) == 1;
  });
}

std::vector<Tile*> TileBoardHelper::GetIntersectionTiles(Board board) {
  return BaseTilesModifier::PickTiles(board.LetterTiles(), [&](const Tile& tile) {
    return board.WordsFinder.GetTiledWords(tile.BoardPosition).size() > 1;
  });
}

void TileBoardHelper::WithFirstTile(Board board, const std::function<bool(Tile&)>& check, const TileAction& foundAction,
                                    const std::function<void()>& notFoundAction) {
  for (Tile* tile : board.LetterTiles()) {
    // The return ends the walk, so the action runs at most once and the fallback is skipped. The
    // ForeachTile overload with ContinueIteration relies on this to stop early.
    if (check(*tile)) return foundAction(*tile);
  }
  // The fallback is optional, and calling an empty std::function would throw.
  if (notFoundAction) notFoundAction();
}

void TileBoardHelper::WithFirstCollectible(CollectibleType type, Board board, const TileAction& foundAction,
                                           const std::function<void()>& notFoundAction) {
  WithFirstTile(
      board, [type](const Tile& tile) { return tile.CollectibleType() == type; }, foundAction, notFoundAction);
}

void TileBoardHelper::WithAllCollectible(CollectibleType type, Board board, const TileAction& action) {
  ForeachTile(board, [&](Tile& tile) {
    if (tile.HasCollectible() && tile.CollectibleType() == type) action(tile);
  });
}

void TileBoardHelper::DoForeachCollectible(Board board, const std::function<void(ICollectible&)>& action) {
  ForeachTile(board, [&](Tile& tile) {
    // The check has to come first, because the collectible is dereferenced.
    if (tile.HasCollectible()) action(*tile.Collectible());
  });
}

}  // namespace Zelkin
