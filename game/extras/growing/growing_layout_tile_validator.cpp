/*
 * Lists each cell of each word with the word's step, then answers whether a cell may be shown
 * under the current mode and step.
 */
#include "game/extras/growing/growing_layout_tile_validator.h"

#include <algorithm>

namespace Zelkin {

const GrowingLayoutMode& GrowingLayoutOf(const LevelModel& level) {
  // A level without any mode gives a null pointer here too, and so throws as well.
  const auto* mode = dynamic_cast<const GrowingLayoutMode*>(level.SpecificMode.get());
  if (!mode) throw std::invalid_argument(Engine::Format("Level {0} has no growing layout", level.Level));
  return *mode;
}

void GrowingLayoutTileValidator::Initialize(const LevelModel& level) {
  const GrowingLayoutMode& layout = GrowingLayoutOf(level);
  // Resets the mode, so SetMode must come after Initialize.
  _mode = Mode::Classic;
  _cells.clear();
  for (const auto& [text, word] : level.Words) {
    for (int letter = 0; letter < word.Length(); ++letter) {
      _cells.push_back({word.CellOf(letter), layout.GetStepForWord(text)});
    }
  }
}

bool GrowingLayoutTileValidator::CanDisplayTile(int row, int column) {
  // One matching entry is enough: a crossing of steps 1 and 2 already passes at step 1.
  return _mode != Mode::None && std::ranges::any_of(_cells, [&](const Cell& cell) {
           return cell.Position == BoardPosition{row, column} &&
                  (_mode == Mode::Loading ? cell.Step <= CurrentStep : cell.Step == CurrentStep);
         });
}

}  // namespace Zelkin
