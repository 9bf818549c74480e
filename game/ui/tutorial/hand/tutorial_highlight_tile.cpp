/*
 * Draws an object and the sprites below it above the tutorial overlay. Init raises the canvas and
 * shifts every cached sprite by the same amount, OnUpdate follows the overlay's active state, and
 * DestroyMe puts the recorded orders back.
 */
#include "game/ui/tutorial/hand/tutorial_highlight_tile.h"

#include "engine/ui/graphics/sprite_renderer.h"
#include "game/ui/tutorial/hand/tutorial_overlay.h"

namespace Zelkin {

void TutorialHighlightTile::Init(int index, bool takesTouches) {
  if (!_canvas.IsRaised()) {  // a second call must not take the lifted state for the original one
    for (auto* sprite : Host().GetComponentsInChildren<Engine::SpriteRenderer>(true)) {
      _cacheSpriteRendererSorting.emplace_back(sprite, sprite->SortingOrder);
    }
  }
  const int lift = kTutorialHighlightSort - index;
  _canvas.Raise(Host(), lift, takesTouches);
  // The lift is added to the cached order, not the current one, so repeated calls do not add up.
  // Index 5 gives a lift of 175, and a sprite of order 3 lands on 178.
  for (const auto& [sprite, order] : _cacheSpriteRendererSorting) {
    if (sprite) sprite->SortingOrder = order + lift;
  }
}

void TutorialHighlightTile::OnUpdate() {
  const TutorialOverlay* overlay = TutorialOverlay::Current();
  // With no overlay at all the object stays raised.
  _canvas.Suspend(overlay && !overlay->Host().IsActive());
}

void TutorialHighlightTile::DestroyMe() {
  _canvas.Restore();
  for (const auto& [sprite, order] : _cacheSpriteRendererSorting) {
    if (sprite) sprite->SortingOrder = order;
  }
  Engine::DestroyNow(this);
}

}  // namespace Zelkin
