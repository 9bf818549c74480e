// The operations of a saved level that touch live tiles.
#include <algorithm>

#include "game/board/collectibles/collectible.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/tiles/tile.h"
#include "game/model/levels/saved_level_model.h"

namespace Zelkin {

// Each cell gets an entry, an empty one for a missing or blank tile, so that an entry's indexes
// stay equal to the cell's place on the board.
void SavedLevelModel::UpdateBoardState(const TileGrid& board) {
  FreshStart = false;
  BoardState.clear();
  for (const auto& tiles : board) {
    auto& row = BoardState.emplace_back().Column;
    for (const Engine::Ref<Tile>& tile : tiles) {
      auto& info = row.emplace_back();
      if (tile && !tile->IsBlank()) tile->UpdateTileState(info.emplace());
    }
  }
}

// Found words go first: once ShowWord has marked a tile as found, a saved hint can no longer turn
// it back into a hinted one in LoadTileState. Words that the level doesn't know are skipped.
void SavedLevelModel::RestoreTiles(const TileGrid& board, const LevelModel& level) const {
  for (const std::string& found : WordsFound) {
    const WordData* word = level.Words.Find(found);
    if (!word) continue;
    for (Tile* tile : word->GetWordTiles(board)) tile->ShowWord();
  }
  for (const auto& tiles : board) {
    for (const Engine::Ref<Tile>& tile : tiles) {
      if (tile) tile->LoadTileState(InfoAt(tile->BoardPosition));
    }
  }
}

// The list is this method's own copy. Each saved squirrel claims one entry and erases it, so that
// two saved squirrels can't claim the same one.
void SavedLevelModel::SetCollectibles(const TileGrid& board, BaseBoardController& boardController,
                                      std::vector<CollectibleData> collectibles) const {
  const auto isSquirrel = [](const CollectibleData& data) {
    return data.Collectible->Type() == CollectibleType::SQUIRREL;
  };
  for (const auto& tiles : board) {
    for (const Engine::Ref<Tile>& tile : tiles) {
      const SavedTileInfo* info = tile ? InfoAt(tile->BoardPosition) : nullptr;
      if (!info || !info->HasCollectible) continue;
      if (info->Type == CollectibleType::SQUIRREL) {
        const auto found = std::ranges::find_if(collectibles, isSquirrel);
        if (found == collectibles.end()) continue;
        if (found->Position != tile->BoardPosition) {
          boardController.Collectibles.ChangeCollectiblePosition(*found->Collectible, found->Position,
                                                                 tile->BoardPosition);
          // LoadTileState gives the saved tries to whatever view lies on the tile when it runs, so
          // a squirrel that is moved here gets them separately.
          found->Collectible->SetRemainingTries(info->CollectibleRemainingTries);
        }
        collectibles.erase(found);
      } else if (!tile->HasCollectible() && info->CanSpawnResource()) {
        // Only for a tile that holds nothing, so a resource already lying there isn't made twice.
        tile->SpawnCollectible(
            std::make_shared<ResourceCollectibleModel>(info->ResourceType, info->ResourceAmount, tile->BoardPosition));
      }
    }
  }
  // With two squirrels in the list and one in the save, one entry is left, and the tile at its
  // position loses its collectible.
  for (const CollectibleData& left : collectibles) {
    if (Tile* tile = boardController.GetTileFromPosition(left.Position)) tile->RemoveCollectible();
  }
}

}  // namespace Zelkin
