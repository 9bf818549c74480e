#pragma once

#include <vector>

#include "engine/object/event.h"

namespace Zelkin {

class Tile;

/// Lets tiles pop in row by row.
class EnterLevelTileAnimationManager final : public Engine::Object {
 public:
  enum class AppearDirection { TopToBottom = 0, BottomToTop = 1 };

  explicit EnterLevelTileAnimationManager(int rows) : _rows(rows) {}

  /// Returns when the last tile of the list has grown; that is also when the end is signalled.
  float PlayTileAppearAnimation(float columnAnimationDelay, const std::vector<Tile*>& tiles, AppearDirection direction);
  static float ComputeDelayForRow(float rowDelay, const Tile& tile, int minRow, int maxRow, AppearDirection direction);
  void SignalEndAnimation();

  bool IsAnimating() const { return _isAnimating; }
  Engine::Event<> OnAnimationCompleted;

 private:
  int _rows;
  bool _isAnimating = false;
};

}  // namespace Zelkin
