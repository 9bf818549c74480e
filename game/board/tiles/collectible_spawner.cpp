/*
 * Makes the views of collectibles from templates and lays them over tiles. Init must run before
 * SpawnCollectible, which dereferences the stored validator. The views become children of this
 * layer and not of their tiles, while Tile keeps the link to the view it gets back.
 */
#include "game/board/tiles/collectible_spawner.h"

#include "game/board/tiles/collectible.h"
#include "game/board/tiles/tile.h"

namespace Zelkin {

void CollectibleSpawner::Describe(Engine::TypeBuilder<CollectibleSpawner>& type) {
  type.Base<UiComponent>().Field("collectiblePrefabs", &CollectibleSpawner::CollectiblePrefabs);
}

void CollectibleSpawner::Init(IWordValidator& wordValidator) {
  _wordValidator = &wordValidator;
  ClearCollectibles();
}

void CollectibleSpawner::ClearCollectibles() {
  for (const auto& child : Transform().Children()) Engine::Destroy(&child->Host());
}

// The first template of the model's type wins. The model is moved only there, just before the
// return, so the loop never tests a moved one.
ICollectible* CollectibleSpawner::SpawnCollectible(std::shared_ptr<BaseCollectibleModel> model, Tile& tile) {
  for (const Engine::Ref<ICollectible>& prefab : CollectiblePrefabs) {
    if (!model || !prefab || prefab->Type() != model->Type) continue;
    ICollectible& collectible = Engine::Instantiate(*prefab, &Transform());
    SetCollectibleSize(collectible.RectTransform(), tile.RectTransform());
    SetCollectibleSiblingIndex(collectible);
    collectible.Init(tile, std::move(model), *_wordValidator);
    collectible.Enable();
    return &collectible;
  }
  return nullptr;
}

void CollectibleSpawner::SetCollectibleSize(Engine::RectTransform& collectible, const Engine::RectTransform& tile) {
  collectible.SetPivot(tile.Pivot());
  collectible.SetAnchors(tile.AnchorMin(), tile.AnchorMax());
  collectible.SetSize(tile.Size());
  collectible.SetPosition(tile.Position());
}

// A new view that is no squirrel takes the index of the first squirrel and pushes it up: with a
// squirrel at index 1, the new view goes to 1 and the squirrel to 2. With no squirrel it stays
// where it was added.
void CollectibleSpawner::SetCollectibleSiblingIndex(ICollectible& collectible) {
  if (collectible.Type() == CollectibleType::SQUIRREL) return;
  for (const auto& child : Transform().Children()) {
    const auto* other = child->Host().GetComponent<ICollectible>();
    if (other && other->Type() == CollectibleType::SQUIRREL) {
      return collectible.Transform().SetSiblingIndex(child->SiblingIndex());
    }
  }
}

}  // namespace Zelkin
