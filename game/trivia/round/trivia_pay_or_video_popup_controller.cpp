/*
 * Extends the pay-or-video offer with a bar that shows the round's progress.
 */
#include "game/trivia/round/trivia_pay_or_video_popup_controller.h"

#include "game/features/progress/progress_bar.h"

namespace Zelkin {

void TriviaPayOrVideoPopupController::Describe(Engine::TypeBuilder<TriviaPayOrVideoPopupController>& type) {
  type.Base<PayOrVideoPopupController>().Field("progressBar", &TriviaPayOrVideoPopupController::_progressBar);
}

void TriviaPayOrVideoPopupController::Init(const TriviaConfig& config) {
  // The base takes its settings from the Config part; the two counts serve this class's bar.
  PayOrVideoPopupController::Init(config);
  _progressBar->SetBarLocalizedTextFormat("trivia_pay_or_video_progress");
  // The bar runs from 0 to the question count: 3 passed of 10 fills three tenths.
  _progressBar->Init(config.QuestionPassed, config.TotalQuestions, 0, config.TotalQuestions);
}

}  // namespace Zelkin
