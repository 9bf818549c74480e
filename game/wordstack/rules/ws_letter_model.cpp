/*
 * Draws a heap as text for logs, counting rows downwards because row 0 is the floor and text
 * starts at the top.
 */
#include "game/wordstack/rules/ws_letter_model.h"

#include "engine/object/text.h"

namespace Zelkin {

std::string DescribeBoard(const WSLetterGrid& grid) {
  std::string text;
  for (int y = grid.Height() - 1; y >= 0; --y) {
    for (int x = 0; x < grid.Width(); ++x) {
      text += grid.Has({x, y}) ? Engine::Format("[ {0} ]", Engine::ToUtf8(grid[{x, y}].Letter)) : "[ - ]";
    }
    text += '\n';
  }
  return text;
}

}  // namespace Zelkin
