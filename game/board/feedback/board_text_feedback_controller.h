#pragma once

#include "game/board/feedback/text_feedback_controller.h"
#include "game/model/words/word_validation.h"

namespace Zelkin {

/// Tells the player why a spelled word did nothing, and asks for a tile while the select power-up waits.
class BoardTextFeedbackController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BoardTextFeedbackController>& type);

  void Init(IWordValidator& wordValidator);
  /// Stops and resumes what it says of spelled words.
  void ClearEvents();
  void RegisterEvents();
  void ShowSelectPowerUpMessage() { _selectMessageId = _textFeedbackController->ShowIndefinitely("select_a_tile"); }
  void HideSelectPowerUpMessage() { _textFeedbackController->Hide(_selectMessageId); }

 private:
  void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word);

  Engine::Ref<TextFeedbackController> _textFeedbackController;
  Engine::Ref<IWordValidator> _wordValidator;
  int _selectMessageId = TextFeedbackController::kInvalidMessageId;
};

}  // namespace Zelkin
