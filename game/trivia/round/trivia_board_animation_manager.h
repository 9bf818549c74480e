#pragma once

#include "game/board/animation/base_board_animation_manager.h"

namespace Zelkin {

class BaseBoardController;

/// Ends a question that ran out of time with its answer on the board.
class TriviaBoardAnimationManager final : public BaseBoardAnimationManager {
 public:
  explicit TriviaBoardAnimationManager(BaseBoardController& board);

  /// Off, the tiles stay where they are when the question ends, and a failure keeps the board.
  bool AnimateTiles = true;

 private:
  void PlayTileDisappearAnimation(const std::vector<Tile*>& tiles) override;
  Engine::Routine LevelFailedSequence() override;
  Engine::Routine LevelFailedAnimations() override;

  BaseBoardController& _controller;
};

}  // namespace Zelkin
