/*
 * Chooses the word that the tutorial asks for and has a hand trace it over the wheel. InitTutorial
 * settles CorrectWordTutorial, ShowTutorialHand turns it into points on the circle, and
 * EndTutorial takes back both the hand and the event handlers. Without letters yet, setting up is
 * put off until OnLetterBoxSet is raised.
 */
#include "game/board/context/board_context.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/wheel/letter_creator.h"
#include "game/board/wheel/letter_selector.h"
#include "game/ui/tutorial/hand/gui_tutorial_hand_controller.h"
#include "game/ui/tutorial/hand/tutorial_overlay.h"

namespace Zelkin {

void LetterSelector::InitTutorial() {
  // Removes the handlers of an earlier call first, so that running again, also from
  // OnLetterBoxSet, never subscribes twice.
  EndTutorial();
  if (_letterBoxes.empty()) return OnLetterBoxSet += Engine::Method<&LetterSelector::InitTutorial>(this);

  BoardContext& board = *_board;
  if (board.WordTutorial.HasMoreThanOneStep()) {
    if (board.RemainingWords() > 0) CorrectWordTutorial = board.GetRemainingWordsToFind().back()->Word;
    OnInputStart += Engine::Method<&WordTutorial::DisableTutUI>(&board.WordTutorial);
  } else if (const auto& clue = board.Config.CrosswordWordController) {
    CorrectWordTutorial = clue->CurrentSelectedRowWord();  // no other word would count
  }
  if (CorrectWordTutorial.empty()) return;

  ShowTutorialHand();
  if (auto* overlay = TutorialOverlay::Current())
    overlay->SetParamsToText({CorrectWordTutorial}, "tutorial_create_word");
}

void LetterSelector::EndTutorial() {
  HideTutorialHand();
  OnLetterBoxSet -= Engine::Method<&LetterSelector::InitTutorial>(this);
  // The handler is bound to the board's own WordTutorial, so it can be named only while there is a
  // board.
  if (BoardContext* board = _board.Get()) {
    OnInputStart -= Engine::Method<&WordTutorial::DisableTutUI>(&board->WordTutorial);
  }
}

void LetterSelector::ShowTutorialHand() {
  // By their places on the circle: the letters themselves may be moving, or still growing with the wheel
  std::vector<Engine::Vec3> path;
  for (LetterBox* box : BoxesFor(CorrectWordTutorial)) {
    const auto index = std::ranges::find(_letterBoxes, Engine::Ref(box)) - _letterBoxes.begin();
    const Engine::Vec3 place =
        _letterCreator->ComputeLetterPosition(static_cast<int>(index), static_cast<int>(_letterBoxes.size()));
    path.push_back(Transform().ToWorld(place + RectTransform().Rect().Center()));
  }
  if (path.empty() || !_tutorialHandGo) return;
  if (!_tutorialHandController) _tutorialHandController = &Engine::Instantiate(*_tutorialHandGo, &Transform());
  // The ends are passed apart from the points between them: letters A, B, C give start A, end C
  // and path {B}. With a single letter, start and end are the same and the path is already empty
  // after pop_back, hence the check before erase.
  const Engine::Vec3 start = path.front(), end = path.back();
  path.pop_back();
  if (!path.empty()) path.erase(path.begin());
  _tutorialHandController->Show(start, end, std::move(path));
}

void LetterSelector::HideTutorialHand() {
  if (const auto hand = std::exchange(_tutorialHandController, nullptr)) hand->Hide();
}

}  // namespace Zelkin
