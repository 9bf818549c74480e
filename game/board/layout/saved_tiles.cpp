/*
 * Copies the live tiles into the saved level and puts them back. UpdateBoardState writes,
 * LoadBoardState restores the state of the tiles, and SetCollectibles settles what lies on them.
 * Both restoring functions look cells up by board position, so the saved grid has to keep the
 * board's rows and columns.
 */
#include "game/board/layout/saved_tiles.h"

#include <algorithm>

#include "game/board/layout/board_collectibles.h"
#include "game/board/tiles/collectible.h"
#include "game/board/tiles/tile.h"
#include "game/model/levels/level_model.h"

namespace Zelkin {

void UpdateBoardState(SavedLevelModel& saved, const TileGrid& board) {
  saved.FreshStart = false;
  saved.BoardState.clear();
  for (const auto& tiles : board) {
    auto& row = saved.BoardState.emplace_back().Column;
    for (const Engine::Ref<Tile>& tile : tiles) {
      // A blank or null tile still adds an entry, left without info, so that indices keep matching
      // the board.
      auto& info = row.emplace_back();
      if (tile && !tile->IsBlank()) tile->UpdateTileState(info.emplace());
    }
  }
}

void LoadBoardState(const SavedLevelModel& saved, const TileGrid& board, const LevelModel& level) {
  // Found words are shown first and the saved states applied on top; a word that the level does
  // not have is skipped.
  for (const std::string& found : saved.WordsFound) {
    const WordData* word = level.Words.Find(found);
    if (!word) continue;
    for (Tile* tile : word->GetWordTiles(board)) tile->ShowWord();
  }
  for (const auto& tiles : board) {
    for (const Engine::Ref<Tile>& tile : tiles) {
      if (tile) tile->LoadTileState(saved.InfoAt(tile->BoardPosition));
    }
  }
}

namespace {

/// Laying a level out brings its own resources back, and those that are strewn over each new board.
void RestoreResource(const SavedTileInfo& saved, Tile& tile) {
  if (tile.HasCollectible() && tile.CollectibleType() != CollectibleType::RESOURCE) return;
  // A spawnable saved resource is put on the tile, and a saved cell of another type loses its
  // resource. One marked RESOURCE that cannot spawn leaves the tile as it is.
  if (saved.CanSpawnResource()) {
    tile.SpawnCollectible(
        std::make_shared<ResourceCollectibleModel>(saved.ResourceType, saved.ResourceAmount, tile.BoardPosition));
    if (tile.HasCollectible()) tile.Collectible()->SetRemainingTries(saved.CollectibleRemainingTries);
  } else if (saved.Type != CollectibleType::RESOURCE) {
    tile.RemoveCollectible();
  }
}

}  // namespace

void SetCollectibles(const SavedLevelModel& saved, const TileGrid& board, BoardCollectibles& boardCollectibles,
                     std::vector<CollectibleData> collectibles) {
  const auto isSquirrel = [](const CollectibleData& data) {
    return data.Collectible->Type() == CollectibleType::SQUIRREL;
  };
  for (const auto& tiles : board) {
    for (const Engine::Ref<Tile>& tile : tiles) {
      const SavedTileInfo* info = tile ? saved.InfoAt(tile->BoardPosition) : nullptr;
      if (!info) continue;
      if (info->HasCollectible && info->Type == CollectibleType::SQUIRREL) {
        // Squirrels are interchangeable here: the first one still listed takes the saved cell, and
        // with none left the cell is skipped.
        const auto found = std::ranges::find_if(collectibles, isSquirrel);
        if (found == collectibles.end()) continue;
        if (found->Position != tile->BoardPosition) {
          boardCollectibles.ChangeCollectiblePosition(*found->Collectible, found->Position, tile->BoardPosition);
          found->Collectible->SetRemainingTries(info->CollectibleRemainingTries);
        }
        collectibles.erase(found);
      } else {
        RestoreResource(*info, *tile);
      }
    }
  }
  // Matched squirrels have left the list by now, so with two listed and one saved, one is removed.
  // Listed collectibles of other types go as well.
  for (const CollectibleData& left : collectibles) {
    if (Tile* tile = left.Collectible->Tile()) tile->RemoveCollectible();
  }
}

}  // namespace Zelkin
