#include "game/board/animation/enter_level_tile_animation_manager.h"

#include <algorithm>

#include "game/board/tiles/tile.h"

namespace Zelkin {

float EnterLevelTileAnimationManager::PlayTileAppearAnimation(float columnAnimationDelay,
                                                              const std::vector<Tile*>& tiles,
                                                              AppearDirection direction) {
  constexpr float kAllRowsDelay = 0.5f;
  _isAnimating = true;
  float length = 0;
  if (!tiles.empty()) {
    const auto [top, bottom] = std::ranges::minmax(tiles, {}, [](const Tile* tile) { return tile->BoardPosition.Row; });
    const float rowDelay = kAllRowsDelay / static_cast<float>(std::max(1, _rows));
    for (Tile* tile : tiles) {
      length = tile->AppearScaleAnimation(
          ComputeDelayForRow(rowDelay, *tile, top->BoardPosition.Row, bottom->BoardPosition.Row, direction) +
          static_cast<float>(tile->BoardPosition.Column) * columnAnimationDelay);
    }
  }
  Engine::Sequence()
      .Wait(length)
      .Call(Engine::Method<&EnterLevelTileAnimationManager::SignalEndAnimation>(this))
      .SetId("EnterLevelEndTrigger");
  return length;
}

float EnterLevelTileAnimationManager::ComputeDelayForRow(float rowDelay, const Tile& tile, int minRow, int maxRow,
                                                         AppearDirection direction) {
  const int row = tile.BoardPosition.Row;
  return static_cast<float>(direction == AppearDirection::BottomToTop ? maxRow - row : row - minRow) * rowDelay;
}

void EnterLevelTileAnimationManager::SignalEndAnimation() {
  _isAnimating = false;
  OnAnimationCompleted.Raise();
}

}  // namespace Zelkin
