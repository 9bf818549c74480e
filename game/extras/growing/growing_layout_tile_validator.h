#pragma once

#include "game/board/layout/board_generator.h"
#include "game/model/levels/level_model.h"

namespace Zelkin {

/// Lets the cells pass that the words of certain steps cover.
class GrowingLayoutTileValidator final : public IBoardGeneratorTileValidator {
 public:
  enum class Mode { Classic = 0, Loading = 1, None = 2 };  // the current step, all up to it, none

  /// Throws std::invalid_argument for a level without steps.
  void Initialize(const LevelModel& level);
  void SetMode(Mode mode) { _mode = mode; }
  bool CanDisplayTile(int row, int column) override;

  int CurrentStep = 0;

 private:
  struct Cell {
    BoardPosition Position;
    int Step;
  };
  std::vector<Cell> _cells;  // a crossing is listed for each of its words
  Mode _mode = Mode::Classic;
};

/// Throws std::invalid_argument for a level that does not grow.
const GrowingLayoutMode& GrowingLayoutOf(const LevelModel& level);

}  // namespace Zelkin
