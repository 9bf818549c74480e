/*
 * Starts the tile wave and turns its computed length into one completion event. The end comes from
 * a timer, not from the tiles, so an empty list takes the same path with a length of 0.
 */
#include "game/board/animation/enter_level_tile_animation_manager.h"

#include "engine/motion/tween.h"

namespace Zelkin {

float EnterLevelTileAnimationManager::PlayTileAppearAnimation(float columnAnimationDelay,
                                                              const std::vector<Tile*>& tiles,
                                                              AppearDirection direction) {
  _isAnimating = true;
  const float length = TileWaves::Appear(tiles, _rows, columnAnimationDelay, direction);
  Engine::Sequence()
      .Wait(length)
      .Call(Engine::Method<&EnterLevelTileAnimationManager::SignalEndAnimation>(this))
      .SetId("EnterLevelEndTrigger");
  return length;
}

void EnterLevelTileAnimationManager::SignalEndAnimation() {
  // Cleared first, so listeners see the animation as over.
  _isAnimating = false;
  OnAnimationCompleted.Raise();
}

}  // namespace Zelkin
