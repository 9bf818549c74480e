#pragma once

#include <memory>
#include <vector>

#include "engine/ui/layout/ui_component.h"

namespace Zelkin {

class BaseCollectibleModel;
class ICollectible;
class IWordValidator;
class Tile;

/// The layer above the tiles that holds the views of collectibles, squirrels on top.
class CollectibleSpawner final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<CollectibleSpawner>& type);

  void Init(IWordValidator& wordValidator);
  void ClearCollectibles();
  /// Null without a model, or without a template of its type.
  ICollectible* SpawnCollectible(std::shared_ptr<BaseCollectibleModel> model, Tile& tile);
  /// Lays a view exactly over a tile.
  static void SetCollectibleSize(Engine::RectTransform& collectible, const Engine::RectTransform& tile);

  std::vector<Engine::Ref<ICollectible>> CollectiblePrefabs;

 private:
  void SetCollectibleSiblingIndex(ICollectible& collectible);

  IWordValidator* _wordValidator = nullptr;
};

}  // namespace Zelkin
