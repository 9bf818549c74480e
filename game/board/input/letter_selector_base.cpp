/*
 * Carries a spelled word to the board and the outcome back to the preview. Init must run first,
 * since ValidateWord uses the board it stores. The board then calls OnWordValidated, which counts
 * invalid words and picks the preview's reaction. During a tutorial step, ValidateWord holds back
 * other words until the expected one is found.
 */
#include "game/board/input/letter_selector_base.h"

#include "engine/ui/canvas/canvas.h"
#include "game/board/context/board_context.h"
#include "game/model/validation/word_validation_manager.h"

namespace Zelkin {

void LetterSelectorBase::Describe(Engine::TypeBuilder<LetterSelectorBase>& type) {
  type.Base<UiComponent>()
      .Field("preview", &LetterSelectorBase::_preview)
      .Operation("Shuffle", &LetterSelectorBase::Shuffle);
}

void LetterSelectorBase::Init(const LevelModel&, BoardContext& board) {
  _board = &board;
  if (_preview) _preview->SetBaseBoardController(board);
}

bool LetterSelectorBase::TakesInput() const {
  // Before Init the board is null, and the answer is false.
  return _board && _board->TakesInput() && Engine::CanvasGroup::AllowsInteraction(Host());
}

void LetterSelectorBase::ValidateWord(std::string word) {
  // Counts every submission, including those that a tutorial step turns away below.
  ++SelectedLetterCount;
  if (word.empty()) word = GetCurrentSelectedWord();
  BoardContext& board = *_board;
  // Once its word is found a step holds nothing back, whether or not the next one has begun
  if (!board.WordTutorial.IsInStep() || word == CorrectWordTutorial || board.IsWordAlreadyFound(CorrectWordTutorial)) {
    return board.ValidateWord(word);
  }
  // The word does not go to the board's ValidateWord, even if the level contains it: with "CAT"
  // expected, "ACT" is announced as wrong and the tutorial is set up again.
  board.WordValidationManager().InvokeValidatedWord(ConnectActionStatus::WRONG_WORD, word);
  board.WordTutorial.EnableTutUI();
  InitTutorial();
}

void LetterSelectorBase::OnWordValidated(WordValidationResult result, bool userWritten, const std::string&) {
  // Words that the player did not write change neither the count nor the preview.
  if (!userWritten) return;
  // Counted before the preview is checked, so that an input without a preview still keeps its
  // tally.
  if (result == WordValidationResult::Invalid) ++FailedSelectedLetterCount;
  if (!_preview) return;
  switch (result) {
    using enum ZKUtils::WordValidationResult;
    case Invalid:
      return _preview->OnWordNotFound();
    case InBoard:
      return _preview->OnWordFound();
    case InBonus:
      return _preview->OnWordInBonus();
    case InBoardAlready:
      return _preview->OnWordAlreadyFound();
    case InBonusAlready:
      return _preview->OnWordInBonusAlreadyFound();
    case BonusCanNotBeCollected:
      return _preview->OnBonusCanNotBeCollected();
    case BlockedWord:
      return _preview->OnWordBlocked();
    case TooShort:
      return _preview->OnWordToShort();
    case Offensive:
      return _preview->OnOffensiveWord();
    case NO_RESULT:
      return;
  }
}

}  // namespace Zelkin
