/*
 * Plays the failure of a question: after a delay the letters of the answer are hinted, the answer
 * is revealed, and the player gets time to read it before the failure is reported. The board
 * controller turns AnimateTiles off when time runs out, so that the board stays for a retry, and
 * on again when the player declines.
 */
#include "game/trivia/round/trivia_board_animation_manager.h"

#include "game/board/controller/base_board_controller.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/rules/wheel_mode_manager.h"

namespace Zelkin {

TriviaBoardAnimationManager::TriviaBoardAnimationManager(BaseBoardController& board)
    : BaseBoardAnimationManager(board), _controller(board) {}

void TriviaBoardAnimationManager::PlayTileDisappearAnimation(const std::vector<Tile*>& tiles) {
  if (AnimateTiles) BaseBoardAnimationManager::PlayTileDisappearAnimation(tiles);
}

Engine::Routine TriviaBoardAnimationManager::LevelFailedSequence() {
  co_yield Engine::Routine::Seconds{_board.WheelModeManager->View().FailureSequenceDelay()};
  co_yield LevelFailedAnimations();
  if (AnimateTiles) OnMustReset.Raise();
  OnLevelFinishedAnimCompleted(BoardResult::Failure);
}

Engine::Routine TriviaBoardAnimationManager::LevelFailedAnimations() {
  constexpr float kLettersFly = 1, kTimeToRead = 3;
  co_yield BaseBoardAnimationManager::LevelFailedAnimations();
  // On false there is nothing to wait for, so the reveal and both pauses are skipped.
  if (!_controller.HintAllLetters(_board.Config.LetterSelector->Transform())) co_return;
  co_yield Engine::Routine::Seconds{kLettersFly};
  _controller.RevealCorrectAnswer();
  co_yield Engine::Routine::Seconds{kTimeToRead};
}

}  // namespace Zelkin
