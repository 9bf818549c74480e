#pragma once

#include <memory>

#include "engine/object/object.h"

namespace Engine {
class RectTransform;
}
namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

class BoardAnimator;
class CollectibleSpawner;
class ComboController;
class CrosswordWordController;
class CustomTile;
class CustomWheel;
class LetterSelectorBase;
class MessageSystemController;
class Tile;
class TravelingLetterHint;
class TravelingLetterNormal;
class WSComboViewModel;

/// The views and numbers that the board screen hands to its controller. Those of the first group are required; any
/// other view that a template leaves out is skipped.
struct BoardConfigData {
  Engine::Ref<Tile> TilePrefab;
  Engine::Ref<Engine::RectTransform> TilesBackLayer;
  Engine::Ref<Zelkin::BoardAnimator> BoardAnimator;
  Engine::Ref<LetterSelectorBase> LetterSelector;

  Engine::Ref<Engine::RectTransform> TilesFrontLayer;               // above the blocking overlay
  Engine::Ref<Engine::RectTransform> BoardFxContainer;              // flying hints
  Engine::Ref<Engine::RectTransform> BoardLetterRevealFxContainer;  // flying letters of automatic reveals
  Engine::Ref<Zelkin::CollectibleSpawner> CollectibleSpawner;
  Engine::Ref<Zelkin::CrosswordWordController> CrosswordWordController;
  Engine::Ref<Veltrane::UIScreen> GenericEndLevelScreen;
  Engine::Ref<Zelkin::MessageSystemController> MessageSystemController;
  Engine::Ref<Zelkin::ComboController> ComboController;
  Engine::Ref<WSComboViewModel> ComboViewModel;
  Engine::Ref<TravelingLetterNormal> TravelingLetterPrefab;
  Engine::Ref<TravelingLetterHint> TravelingLetterHintPrefab, TravelingLetterForLetterSelection;

  std::shared_ptr<const Zelkin::CustomTile> CustomTile;
  std::shared_ptr<const Zelkin::CustomWheel> CustomWheel;
  float SecondsBetweenLettersReveal = 0.1f;
  int TileSeparation = 1;
};

}  // namespace Zelkin
