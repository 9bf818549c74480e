/*
 * Raises the canvas and the sprites of an object into a high sorting range and later puts them
 * back. Init records the original orders once, and DestroyMe restores from that record, so the
 * lifted orders are never taken for the original ones.
 */
#include "game/features/tutorials/hand/tutorial_highlight_tile.h"

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/graphic_raycaster.h"
#include "engine/ui/graphics/sprite_renderer.h"

namespace Zelkin {

void TutorialHighlightTile::Init(int index) {
  if (!_canvas) {  // a second call must not take the lifted state for the original one
    if (auto* own = Host().GetComponent<Engine::Canvas>()) _cacheSorting = {own->SortingOrder, own->OverridesSorting()};
    _canvas = &Host().GetOrAddComponent<Engine::Canvas>();
    for (auto* sprite : Host().GetComponentsInChildren<Engine::SpriteRenderer>(true)) {
      _cacheSpriteRendererSorting.emplace_back(sprite, sprite->SortingOrder);
    }
  }
  _canvas->SetOverridesSorting(true);
  // Index 0 gives 180, index 2 gives 178.
  _canvas->SortingOrder = kTutorialHighlightSort - index;
  for (const auto& [sprite, order] : _cacheSpriteRendererSorting) {
    // Counted from the cached order, so sprites keep their order among themselves and a repeated
    // Init does not add up: order 3 at index 2 gives 181 each time.
    if (sprite) sprite->SortingOrder = order + _canvas->SortingOrder;
  }
  if (!Host().GetComponent<Engine::GraphicRaycaster>()) {
    // Kept only when it was added here, so that DestroyMe leaves a raycaster the object had
    // before.
    _addedRaycaster = &Host().AddComponent<Engine::GraphicRaycaster>();
  }
}

void TutorialHighlightTile::DestroyMe() {
  Engine::DestroyNow(_addedRaycaster.Get());
  // Without a cached sorting the canvas came from Init and goes; otherwise it belongs to the
  // object and only gets its values back.
  if (!_cacheSorting) {
    Engine::DestroyNow(_canvas.Get());
  } else if (_canvas) {
    _canvas->SortingOrder = _cacheSorting->Order;
    _canvas->SetOverridesSorting(_cacheSorting->Overrides);
  }
  for (const auto& [sprite, order] : _cacheSpriteRendererSorting) {
    if (sprite) sprite->SortingOrder = order;
  }
  Engine::DestroyNow(this);
}

}  // namespace Zelkin
