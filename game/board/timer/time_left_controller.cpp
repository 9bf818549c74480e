/*
 * Feeds the countdown of a CounterComponent into the bar and the saved level, and decides when
 * that countdown may run. OnLevelLoaded has to come first: it sets the board that the other
 * methods read, and subscribes to the events. From then on the counter's updates drive the bar and
 * the save, while the screen's events and the tutorial's pauses meet in RunOrRest, which pauses or
 * resumes the counter. When the time ends, the board's popup leads either to FailLevel or through
 * KeepPlaying to a fresh countdown.
 */
#include "game/board/timer/time_left_controller.h"

#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/model/progress/saved_level_model.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

using Engine::Method;

void TimeLeftController::Describe(Engine::TypeBuilder<TimeLeftController>& type) {
  type.Base<Component>()
      .Field("counter", &TimeLeftController::_counter)
      .Field("fillerImage", &TimeLeftController::_fillerImage)
      .Field("fillerNormalColor", &TimeLeftController::_fillerNormalColor)
      .Field("fillerLastCallColor", &TimeLeftController::_fillerLastCallColor);
}

void TimeLeftController::OnLevelLoaded(BaseBoardController& board, Veltrane::UIScreen& boardScreen) {
  // The same board can load level after level. Subscribing again would add each handler a second
  // time, and one tick would then be handled twice.
  if (std::exchange(_baseBoardController, &board) != &board) Subscribe(board, boardScreen);
  const std::int64_t time = board.LevelModel->Time();
  Host().SetActive(time > 0 && !board.WheelModeManager->DisableTimeMode());
  if (!Host().IsActiveSelf()) return;

  const auto saved = board.SavedLevelData();
  const std::int64_t left = saved ? saved->RemainingTime : time;
  // A level saved with no time left fails here, before a countdown starts, unless the board wins
  // by itself.
  if (left <= 0 && !board.WinsByItself()) return board.FailLevel();
  ResetCounter(left);
  // ResetCounter took the time left for the whole length, so the length is put right before the
  // bar is drawn. With 120 seconds for the level and 30 left, the bar starts at 1 - 30 / 120 =
  // 0.75. With 150 left, the length becomes 150 and the bar starts at 0 instead of below it.
  _levelTime = static_cast<double>(std::max(time, left));
  TimeUpdatedContinuous(static_cast<double>(left));
  // Trivia's next question comes by itself, also under the settings.
  const Veltrane::UIScreen* current = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->CurrentScreen();
  SetCovered(current != &boardScreen);
}

void TimeLeftController::Subscribe(BaseBoardController& board, Veltrane::UIScreen& boardScreen) {
  const Engine::Callback<void(Veltrane::UIScreen&)> pause =
      Engine::Tied(this, [this](Veltrane::UIScreen&) { SetCovered(true); });
  const Engine::Callback<void(Veltrane::UIScreen&)> resume =
      Engine::Tied(this, [this](Veltrane::UIScreen&) { SetCovered(false); });
  boardScreen.Hide += pause;  // not Hidden: by then the counter is disabled, which ends it
  boardScreen.Covered += pause;
  boardScreen.Shown += resume;
  boardScreen.Uncovered += resume;

  board.OnEndLevel += Method<&CounterComponent::Stop>(_counter.Get());
  _counter->OnTimeEnded += Method<&TimeLeftController::TimeEnded>(this);
  _counter->OnTimeUpdated += Method<&TimeLeftController::TimeUpdated>(this);
  _counter->OnTimeUpdatedContinuous += Method<&TimeLeftController::TimeUpdatedContinuous>(this);
  _counter->DontResumeOnEnable = true;
}

void TimeLeftController::SetPauses(int pauses) {
  _pauses = pauses;
  RunOrRest();
}

void TimeLeftController::SetCovered(bool isCovered) {
  _isCovered = isCovered;
  RunOrRest();
}

void TimeLeftController::RunOrRest() {
  if (!_baseBoardController) return;  // no level was loaded yet
  // The two reasons to rest are kept apart, so that the end of one does not start the clock while
  // the other lasts. With _pauses at 1, uncovering the board leaves the counter paused until
  // Resume brings it to 0.
  if (_pauses > 0 || _isCovered) {
    _counter->Pause();
  } else if (_baseBoardController->IsPlaying()) {
    _counter->Resume();
  }
}

void TimeLeftController::ResetCounter(std::int64_t time) {
  _counter->BoardTimerSetUp(time);
  _levelTime = static_cast<double>(time);
  _fillerImage->SetFillAmount(0);
  _fillerImage->Color = _fillerNormalColor;
  TimeUpdated(time);
}

void TimeLeftController::KeepPlaying() {
  const int extraTime = _baseBoardController->WheelModeManager->GetExtraTimeAfterReplaying();
  ResetCounter(extraTime > 0 ? extraTime : _baseBoardController->LevelModel->Time());
}

void TimeLeftController::TimeUpdated(std::int64_t timeLeft) {
  if (const auto saved = _baseBoardController->SavedLevelData()) saved->RemainingTime = timeLeft;
}

void TimeLeftController::TimeUpdatedContinuous(double timeLeft) {
  const WheelModeManager& rules = *_baseBoardController->WheelModeManager;
  _fillerImage->SetFillAmount(static_cast<float>(1 - timeLeft / _levelTime));
  // Nothing here turns the bar back from this colour; that happens in ResetCounter.
  if (timeLeft <= rules.TimeLeftRedSeconds()) _fillerImage->Color = _fillerLastCallColor;
  const int second = static_cast<int>(timeLeft);
  // The sound plays at most once for each whole second: 4.8 and 4.1 are both cut to 4, and the
  // exchange sees a change only at the first. The exchange stands first in the condition so that
  // seconds above the warning limit are remembered too.
  if (std::exchange(_lastSecondUpdate, second) != second && second < rules.TimeLeftWarningSfxSeconds()) {
    Engine::Sounds::Get().Play(AudioIds::kSfxBoardTimerRunOutOfTime, 0.6f);
  }
}

void TimeLeftController::TimeEnded() {
  BaseBoardController* board = _baseBoardController.Get();
  if (!board || !board->IsPlaying()) return;
  board->ShowReplayTimePopup(Method<&BaseBoardController::FailLevel>(board),
                             Method<&TimeLeftController::KeepPlaying>(this));
}

}  // namespace Zelkin
