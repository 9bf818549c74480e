/*
 * Shows a full progress bar and a win sound after a round, then closes itself and quits the board.
 * SpawnPopup waits for the board scene to be on top before loading the screen, and Init hands over
 * the board that Close later needs.
 */
#include "game/trivia/screens/trivia_end_level_popup_controller.h"

#include "engine/sound/sounds.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/features/progress/progress_bar.h"
#include "game/trivia/round/trivia_board_controller.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void TriviaEndLevelPopupController::Describe(Engine::TypeBuilder<TriviaEndLevelPopupController>& type) {
  type.Base<Component>()
      .Field("progressBar", &TriviaEndLevelPopupController::_progressBar)
      .Operation("Close", &TriviaEndLevelPopupController::Close);
}

void TriviaEndLevelPopupController::SpawnPopup(TriviaBoardController& board) {
  Veltrane::UIScreenManagerExtension::WhenOnTop(board.BoardSceneController, [&board] {
    Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
        Veltrane::UIScreen::Load("Trivia/TriviaEndLevelPopup"), true,
        Engine::Tied(&board, [&board](Veltrane::UIScreen& screen) {
          screen.Host().Need<TriviaEndLevelPopupController>().Init(board);
        }));
  });
}

void TriviaEndLevelPopupController::Init(TriviaBoardController& board) {
  _boardController = &board;
  const int total = board.QuestionCount();
  _progressBar->SetBarLocalizedTextFormat("trivia_pay_or_video_progress");
  // The bar is full from the start: a round of 5 shows 5 of 5.
  _progressBar->Init(total, total, 0, total);
}

void TriviaEndLevelPopupController::OnStart() {
  Engine::Sounds::Get().Play(AudioIds::kStgMpWin);
}

bool TriviaEndLevelPopupController::OnBackKey() {
  Close();
  // The key counts as handled even when the popup is already closing.
  return true;
}

void TriviaEndLevelPopupController::Close() {
  // Taking the reference out first lets one call through; a back key after the button finds null,
  // so the board is not quit twice.
  const auto board = std::exchange(_boardController, nullptr);
  if (!board) return;
  // The popup goes before the board it was opened over.
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
  board->BoardSceneController.QuitLevel(false);
}

}  // namespace Zelkin
