#pragma once

#include <memory>
#include <vector>

#include "game/model/words/word_data.h"

namespace Veltrane {
class AttrDic;
}

namespace Zelkin {

class BoardContext;
class BaseCollectibleModel;
class ICollectible;
enum class CollectibleType;

/// Finds, moves, spawns and removes the collectibles of a board. The tiles alone know what lies on them.
class BoardCollectibles {
 public:
  explicit BoardCollectibles(BoardContext& board) : _board(board) {}

  /// What the level puts on a cell, where the rules allow collectibles.
  std::shared_ptr<BaseCollectibleModel> GetCollectibleAtPos(BoardPosition position) const;
  /// In tile order; NONE stands for every type.
  std::vector<ICollectible*> GetAllCollectibles(CollectibleType type) const;

  /// A free hidden tile that not every remaining word runs through; `from` when there is none.
  BoardPosition GetRandomPositionOnAvailableWord(BoardPosition from) const;
  /// When another one lies at `to`, it goes to a random free tile instead.
  void ChangeCollectiblePosition(ICollectible& collectible, BoardPosition from, BoardPosition to);
  std::vector<ICollectible*> SpawnResourcesOnRandomTiles(int maxResources, const Veltrane::AttrDic& resource);
  /// Removes those of a type for which too few words are left. True when there were as many of them as words.
  bool CheckRemoveCollectibleType(CollectibleType type);
  void CheckCollectiblesOnWordCompleted();
  /// Lays each view over its tile, after the tiles have moved.
  void LineUp() const;

 private:
  std::vector<Tile*> FreeTiles() const;
  int CountIncompleteWords(const Tile& tile) const;

  BoardContext& _board;
};

}  // namespace Zelkin
