#pragma once

#include <vector>

#include "game/model/progress/saved_level_model.h"

namespace Zelkin {

class BoardCollectibles;
class ICollectible;
class LevelModel;

// What a board does with the saved level.

/// A collectible that lies on the live board.
struct CollectibleData {
  ICollectible* Collectible = nullptr;
  BoardPosition Position;
};

/// Writes the live tiles into it.
void UpdateBoardState(SavedLevelModel& saved, const TileGrid& board);
/// Restores the tiles.
void LoadBoardState(const SavedLevelModel& saved, const TileGrid& board, const LevelModel& level);
/// Puts squirrels back where they were, leaves just the saved resources, and removes the listed collectibles that are
/// left.
void SetCollectibles(const SavedLevelModel& saved, const TileGrid& board, BoardCollectibles& boardCollectibles,
                     std::vector<CollectibleData> collectibles = {});

}  // namespace Zelkin
