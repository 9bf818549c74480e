/*
 * Tells tutorials whether the board is ready, and switches the board into and out of tutorial
 * mode. The start handlers each set their own mix of word tutorial, letter selector, preview tile
 * and word selection. OnTutorialEnded doesn't ask which of them ran, so a step added to a start
 * handler needs its counterpart there.
 */
#include "game/board/controller/crossword_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/scene/board_scene_controller.h"

namespace Zelkin {

bool BoardSceneController::IsStableForTutorial() const {
  return _board && _board->TakesInput();
}

// Unlike IsStableForTutorial, this doesn't test _board for null. The entrance flag comes first, so
// the board isn't asked before its entrance is over.
bool BoardSceneController::IsAtRest() const {
  return IsAnimationHintCompleted && !LetterSelector().IsSpelling() && !_board->WordFoundAnimPlaying() &&
         !_board->AwaitsLetters();
}

void BoardSceneController::OnUnCrossed_CrossedTutorialStarted() {
  _board->WordTutorial.IsTutorialActive = true;
  _board->WordTutorial.StartWordTutorial();
  LetterSelector().InitTutorial();
}

void BoardSceneController::OnCrosswordCrossedTutorialStarted() {
  _board->WordTutorial.IsTutorialActive = true;
  LetterSelector().InitTutorial();
  BlockWordSelection();
}

void BoardSceneController::OnQuarrickedTutorialStarted() {
  _board->WordTutorial.IsTutorialActive = true;
  if (CrosswordWordController()) CrosswordWordController()->HighLightPreviewTile();
}

void BoardSceneController::OnTriviaTutorialStarted() {
  LetterSelector().InitTutorial();
}

void BoardSceneController::OnTutorialEnded() {
  _board->WordTutorial.EndWordTutorial();
  LetterSelector().EndTutorial();
  if (CrosswordWordController()) CrosswordWordController()->RemoveHighLightPreviewTile();
  if (auto* crossword = dynamic_cast<CrosswordBoardController*>(_board.get())) crossword->WordSelectionEnabled = true;
}

// On a board that is no crossword the cast gives null and nothing is blocked.
void BoardSceneController::BlockWordSelection() {
  if (auto* crossword = dynamic_cast<CrosswordBoardController*>(_board.get())) crossword->WordSelectionEnabled = false;
}

}  // namespace Zelkin
