/*
 * Answers questions about the collectibles on a board's tiles and changes them, without a list of
 * its own: queries walk the letter tiles anew, so a result is current at the time of the call.
 * FreeTiles feeds both the random position and the resource spawning, while GetAllCollectibles
 * feeds removal, word notifications and LineUp. The returned pointers do not own, so they should
 * not be kept across removals.
 */
#include "game/board/layout/board_collectibles.h"

#include "engine/math/random.h"
#include "framework/data/base/list_extensions.h"
#include "game/board/context/board_context.h"
#include "game/board/layout/tiles_modifier.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/board/tiles/collectible.h"
#include "game/board/tiles/collectible_spawner.h"

namespace Zelkin {

std::shared_ptr<BaseCollectibleModel> BoardCollectibles::GetCollectibleAtPos(BoardPosition position) const {
  return _board.WheelModeManager->AllowsCollectibles() ? _board.LevelModel->GetCollectibleAtPos(position) : nullptr;
}

std::vector<ICollectible*> BoardCollectibles::GetAllCollectibles(CollectibleType type) const {
  std::vector<ICollectible*> found;
  for (const Tile* tile : _board.LetterTiles()) {
    if (tile->HasCollectible() && (type == CollectibleType::NONE || tile->CollectibleType() == type)) {
      found.push_back(tile->Collectible());
    }
  }
  return found;
}

std::vector<Tile*> BoardCollectibles::FreeTiles() const {
  return BaseTilesModifier::GetValidTilesToPlaceCollectibles(_board.LetterTiles());
}

int BoardCollectibles::CountIncompleteWords(const Tile& tile) const {
  return static_cast<int>(_board.WordsFinder.GetWordsForTile(tile).size() -
                          _board.WordsFinder.GetCompletedWordsForTile(tile).size());
}

// With 3 words remaining, a tile on 2 unfinished words stays and one on 3 is dropped. With 1
// remaining, a tile on an unfinished word is dropped.
BoardPosition BoardCollectibles::GetRandomPositionOnAvailableWord(BoardPosition from) const {
  std::vector<Tile*> tiles = FreeTiles();
  std::erase_if(tiles, [&](const Tile* tile) {
    return tile->BoardPosition == from || CountIncompleteWords(*tile) >= _board.RemainingWords();
  });
  return tiles.empty() ? from : tiles[Engine::Random::Shared().Range(0, static_cast<int>(tiles.size()))]->BoardPosition;
}

void BoardCollectibles::ChangeCollectiblePosition(ICollectible& collectible, BoardPosition from, BoardPosition to) {
  Tile* source = _board.GetTileFromPosition(from);
  Tile* target = _board.GetTileFromPosition(to);
  if (!source || !target || target->Collectible() == &collectible) return;
  // The random pick falls back to `from`, so with no suitable tile the source and target are the
  // same.
  if (target->HasCollectible()) target = _board.GetTileFromPosition(GetRandomPositionOnAvailableWord(from));
  Tile::SwapCollectible(*source, *target);
  LineUp();
}

std::vector<ICollectible*> BoardCollectibles::SpawnResourcesOnRandomTiles(int maxResources,
                                                                          const Veltrane::AttrDic& resource) {
  std::vector<Tile*> tiles = FreeTiles();
  Veltrane::ListExtensions::Shuffle(tiles);
  // The clamp turns a negative limit into 0 and caps it at the free tiles: 5 wanted with 3 free
  // gives 3, where a larger resize would append null tiles.
  tiles.resize(std::clamp(maxResources, 0, static_cast<int>(tiles.size())));
  std::vector<ICollectible*> spawned;
  for (Tile* tile : tiles) {
    tile->SpawnCollectible(std::make_shared<ResourceCollectibleModel>(resource, tile->BoardPosition));
    if (tile->HasCollectible()) spawned.push_back(tile->Collectible());
  }
  return spawned;
}

bool BoardCollectibles::CheckRemoveCollectibleType(CollectibleType type) {
  const std::vector<ICollectible*> collectibles = GetAllCollectibles(type);
  const int count = static_cast<int>(collectibles.size());
  // Two collectibles on one unfinished word each, with 4 words remaining, give 2 - 4 + 1 + 2 = 1,
  // so the first is removed. A negative surplus removes none. The result uses the count from
  // before the removal, here 2 >= 4, which is false.
  int surplus = count - _board.RemainingWords() + 1;
  for (const ICollectible* collectible : collectibles) surplus += CountIncompleteWords(*collectible->Tile());
  for (int index = 0; index < std::min(surplus, count); ++index) collectibles[index]->Remove();
  return count >= _board.RemainingWords();
}

void BoardCollectibles::CheckCollectiblesOnWordCompleted() {
  // The list is complete before the first call, so a collectible that leaves its tile does not
  // disturb the loop.
  for (ICollectible* collectible : GetAllCollectibles(CollectibleType::NONE)) collectible->OnWordCompleted();
}

void BoardCollectibles::LineUp() const {
  for (ICollectible* collectible : GetAllCollectibles(CollectibleType::NONE)) {
    CollectibleSpawner::SetCollectibleSize(collectible->RectTransform(), collectible->Tile()->RectTransform());
  }
}

}  // namespace Zelkin
