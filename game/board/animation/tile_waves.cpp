/*
 * Turns each tile's row and column into a start delay, so that a list of tiles appears or falls as
 * a wave. It keeps no state; the tiles run their own animations.
 */
#include "game/board/animation/tile_waves.h"

#include <algorithm>

#include "engine/sound/sounds.h"
#include "game/board/tiles/tile.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {
namespace {

int RowOfTile(const Tile* tile) {
  return tile->BoardPosition.Row;
}

}  // namespace

float TileWaves::Appear(std::vector<Tile*> tiles, int rows, float columnDelay, AppearDirection direction) {
  constexpr float kAllRowsDelay = 0.5f;
  // The list is taken by value, so dropping the null entries leaves the caller's list alone.
  std::erase(tiles, nullptr);
  if (tiles.empty()) return 0;
  const auto [top, bottom] = std::ranges::minmax(tiles, {}, RowOfTile);
  // Spread over the rows of the board, not those in the list: 5 rows give 0.1 seconds a row. The
  // lower bound of 1 avoids a division by zero.
  const float rowDelay = kAllRowsDelay / static_cast<float>(std::max(1, rows));
  float end = 0;
  for (Tile* tile : tiles) {
    end = tile->AppearScaleAnimation(ComputeDelayForRow(rowDelay, *tile, RowOfTile(top), RowOfTile(bottom), direction) +
                                     static_cast<float>(tile->BoardPosition.Column) * columnDelay);
  }
  return end;
}

float TileWaves::ComputeDelayForRow(float rowDelay, const Tile& tile, int minRow, int maxRow,
                                    AppearDirection direction) {
  const int row = tile.BoardPosition.Row;
  // Rows count from the edge of the list, so a list of rows 3 to 5 starts without a pause: from
  // the top row 3 waits 0 steps and row 5 waits 2.
  return static_cast<float>(direction == AppearDirection::BottomToTop ? maxRow - row : row - minRow) * rowDelay;
}

void TileWaves::Drop(const std::vector<Tile*>& tiles, int columns, float height) {
  if (tiles.empty()) return;
  const int lastRow = RowOfTile(std::ranges::max(tiles, {}, RowOfTile));
  for (Tile* tile : tiles) {
    const auto [row, column] = tile->BoardPosition;
    // The row part is negative for the lowest row, hence the clamp below. With 6 columns and last
    // row 4, the lower right tile gets -0.1, raised to 0, and the upper left one 0.05 + 0.3 =
    // 0.35.
    const float delay =
        static_cast<float>(columns - column - 1) * kColumnDelay + static_cast<float>(lastRow - row - 1) * kRowDropDelay;
    tile->DisappearAnimation(height, std::max(0.0f, delay));
  }
  Engine::Sounds::Get().Play(AudioIds::kSfxTilesDestroy);
}

}  // namespace Zelkin
