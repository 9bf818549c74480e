#pragma once

#include <vector>

#include "engine/object/event.h"
#include "game/board/animation/tile_waves.h"

namespace Zelkin {

/// Lets a level's tiles pop in row by row, and tells when they are in place.
class EnterLevelTileAnimationManager final : public Engine::Object {
 public:
  using AppearDirection = TileWaves::AppearDirection;

  explicit EnterLevelTileAnimationManager(int rows) : _rows(rows) {}

  /// Returns when the last tile of the list has grown; that is also when the end is signalled.
  float PlayTileAppearAnimation(float columnAnimationDelay, const std::vector<Tile*>& tiles, AppearDirection direction);
  void SignalEndAnimation();

  bool IsAnimating() const { return _isAnimating; }
  Engine::Event<> OnAnimationCompleted;

 private:
  int _rows;
  bool _isAnimating = false;
};

}  // namespace Zelkin
