/*
 * Supplies the trivia-specific parts of the board rules: where tiles go, when the clock warns, and
 * how a quit is recorded. The view and QuitLevel cast the board to TriviaBoardController to reach
 * its panel, so another kind of board makes the cast throw.
 */
#include "game/trivia/round/trivia_wheel_mode_manager.h"

#include "game/model/config/game_config.h"
#include "game/trivia/config/trivia_config.h"
#include "game/trivia/round/trivia_board_controller.h"
#include "game/trivia/round/trivia_questions_panel_controller.h"

namespace Zelkin {

Engine::RectTransform& TriviaGameModeView::TilesBackLayer() const {
  return dynamic_cast<const TriviaBoardController&>(_board).Panel().BackBoard();
}

TriviaWheelModeManager::TriviaWheelModeManager(BaseBoardController& board)
    : WheelModeManager(board), _controller(board) {}

int TriviaWheelModeManager::TimeLeftRedSeconds() const {
  return _board.GameConfig().TriviaConfig->TimeLeftRedSeconds;
}

int TriviaWheelModeManager::TimeLeftWarningSfxSeconds() const {
  return _board.GameConfig().TriviaConfig->TimeLeftWarningSfxSeconds;
}

// The flag is ignored: whoever asks, the quit is recorded as the player's. Fade group and tracking
// are settled before the callback, which carries on with leaving the board.
void TriviaWheelModeManager::QuitLevel(bool, Engine::Action onQuitLevel) {
  dynamic_cast<const TriviaBoardController&>(_board).Panel().SetAnimator(false);  // no other question follows
  _controller.TrackLevelEnd(BoardResult::Quit, QuitReason::PLAYER_QUIT);
  onQuitLevel();
}

}  // namespace Zelkin
