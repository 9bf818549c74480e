#pragma once

#include <string>
#include <vector>

#include "engine/math/vec2_int.h"
#include "game/model/wordstack/ws_level_progress_data_model.h"

namespace Zelkin {

enum class PuzzleActionType {
  DESTROY_LETTER = 0,
  LETTER_DROP_DOWN = 1,
  WIN = 2,
  LOSE = 3,  // never produced: a heap without a move reshuffles
  SHUFFLE = 4,
  HINT = 5,
  BOLT = 6
};

struct WSMove {
  Engine::Vec2Int From, To;
  bool operator==(const WSMove&) const = default;
};

/// One step of a change to the heap, for the view to play.
struct WSPuzzleActionModel {
  PuzzleActionType Type = PuzzleActionType::WIN;

  // DESTROY_LETTER
  std::vector<Engine::Vec2Int> Gems;  // in selection order
  std::vector<std::string> Words;
  // LETTER_DROP_DOWN and SHUFFLE
  std::vector<WSMove> SwapGems;  // they happen at once: a target may be the source of another move
  Engine::Vec2Int BoardSize;     // after the change
  // HINT
  Engine::Vec2Int HintedLetter;
  // BOLT
  WSBoltWords BoltWords;
};

using WSPuzzleActions = std::vector<WSPuzzleActionModel>;

}  // namespace Zelkin
