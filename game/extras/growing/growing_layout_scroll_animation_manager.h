#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "game/board/rules/game_mode_view.h"

namespace Zelkin {

class BaseBoardController;
class GrowingLayoutManager;
class Tile;

/// The view of a growing board. It grows upwards: the current step rests on the last row but one, and what lies below
/// sinks and fades.
class GrowingLayoutScrollAnimationManager final : public GameModeView {
 public:
  enum class StartType { LEVEL_INITIALIZATION = 0, PLAYING = 1 };

  GrowingLayoutScrollAnimationManager(Zelkin::BaseBoardController& board, GrowingLayoutManager& manager);

  /// Announces the completed step, and holds the next one back meanwhile.
  void OnNewStep();
  /// Lets those of the tiles appear that were not shown yet, and scrolls to the current step.
  void Start(StartType type, const std::vector<Tile*>& tiles);

 private:
  Engine::Routine ReleaseLockLater();
  /// By how many rows the tiles must be raised for the current step.
  float RestingOffset() const;
  void SetOffset(float rows) { _offset = rows; }
  void PlaceAndFadeTiles();

  Zelkin::BaseBoardController& BaseBoardController;
  GrowingLayoutManager& _growingLayoutManager;
  std::vector<Engine::Ref<Tile>> _shownTiles;
  float _offset = 0;  // in rows, so that it holds when the window is resized
};

}  // namespace Zelkin
