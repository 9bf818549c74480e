/*
 * Listens to a word validator and shows a short message for those results that need explaining.
 * Init binds it to one validator, and ClearEvents and RegisterEvents pause and resume the
 * listening without forgetting which one.
 */
#include "game/board/feedback/board_text_feedback_controller.h"

namespace Zelkin {

namespace {

const char* FeedbackKeyOf(WordValidationResult result) {
  switch (result) {
    case WordValidationResult::InBonusAlready:
      return "word_already_found";
    case WordValidationResult::BonusCanNotBeCollected:
      return "tid_bonus_word_cannot_be_collected";
    case WordValidationResult::BlockedWord:
      return "word_blocked";
    case WordValidationResult::Offensive:
      return "tid_offensive_word";
    default:
      // Other results have no message, and OnWordValidated stays silent on null.
      return nullptr;
  }
}

}  // namespace

void BoardTextFeedbackController::Describe(Engine::TypeBuilder<BoardTextFeedbackController>& type) {
  type.Base<Component>().Field("textFeedbackController", &BoardTextFeedbackController::_textFeedbackController);
}

void BoardTextFeedbackController::Init(IWordValidator& wordValidator) {
  _textFeedbackController->Init();
  // Must precede the new assignment, or the handler would stay on the former validator.
  ClearEvents();
  _wordValidator = &wordValidator;
  RegisterEvents();
}

void BoardTextFeedbackController::ClearEvents() {
  if (!_wordValidator) return;
  _wordValidator->OnWordValidated() -= Engine::Method<&BoardTextFeedbackController::OnWordValidated>(this);
}

void BoardTextFeedbackController::RegisterEvents() {
  // Removing the handler first keeps it registered once, however often this is called, so a word
  // does not bring its message twice.
  ClearEvents();
  if (!_wordValidator) return;
  _wordValidator->OnWordValidated() += Engine::Method<&BoardTextFeedbackController::OnWordValidated>(this);
}

void BoardTextFeedbackController::OnWordValidated(WordValidationResult result, bool, const std::string&) {
  if (const char* key = FeedbackKeyOf(result)) _textFeedbackController->ShowForTime(key);
}

}  // namespace Zelkin
