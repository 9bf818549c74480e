#pragma once

#include <vector>

namespace Zelkin {

class Tile;

/// How the tiles of a crossword come and go: as a wave that runs over its rows.
struct TileWaves {
  enum class AppearDirection { TopToBottom = 0, BottomToTop = 1 };
  static constexpr float kRowDropDelay = 0.1f, kColumnDelay = 0.01f;

  /// They grow from nothing; the rows of a board start within half a second. Returns when the last of the list is done.
  static float Appear(std::vector<Tile*> tiles, int rows, float columnDelay, AppearDirection direction);
  static float ComputeDelayForRow(float rowDelay, const Tile& tile, int minRow, int maxRow, AppearDirection direction);
  /// They fall out of an area of that height, from the lower right corner on.
  static void Drop(const std::vector<Tile*>& tiles, int columns, float height);
};

}  // namespace Zelkin
