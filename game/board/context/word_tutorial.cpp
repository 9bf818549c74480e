/*
 * Steps through the word lessons named by the played mode, where a lesson's place in the list is
 * its step. StartWordTutorial picks the first one not completed, and ForceCompleteTutorial moves
 * on or ends them after a found word. IsTutorialActive decides whether the overlay calls do
 * anything.
 */
#include "game/board/context/word_tutorial.h"

#include <algorithm>

#include "framework/core/services/services.h"
#include "framework/tutorial/contracts.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/ui/tutorial/hand/tutorial_overlay.h"

namespace Zelkin {

namespace {

Veltrane::ITutorialManager& Tutorials() {
  return *Veltrane::Services::Get().Resolve<Veltrane::ITutorialManager>();
}

}  // namespace

void WordTutorial::StartWordTutorial() {
  const std::vector<const char*> steps = PlayedMode().Traits().WordTutorials;
  const auto isOpen = [](const char* name) { return !Tutorials().HasCompletedTutorial(name); };
  // With two lessons of which the first is completed, step is 1 and the second flag is set. With
  // both completed step equals the size, 2, and neither is.
  const auto step = std::ranges::find_if(steps, isOpen) - steps.begin();
  const bool isOver = step == std::ssize(steps);
  IsTutorialWOrd_Step01_Active = !isOver && step == 0;
  IsTutorialWOrd_Step02_Active = !isOver && step == 1;
}

void WordTutorial::EndWordTutorial() {
  IsTutorialActive = IsTutorialWOrd_Step01_Active = IsTutorialWOrd_Step02_Active = false;
}

void WordTutorial::ForceCompleteTutorial(const std::string& word, const std::string& taughtWord) {
  const std::vector<const char*> steps = PlayedMode().Traits().WordTutorials;
  const bool isFirstWord = IsTutorialWOrd_Step01_Active && word == taughtWord;
  // A mode with a single lesson ends it by the taught word alone; with more, another word
  // completes them all.
  if (steps.empty() || (steps.size() == 1 && !isFirstWord)) return;
  EndWordTutorial();
  for (const char* name : steps) {
    if (!Tutorials().HasCompletedTutorial(name)) Tutorials().ForceComplete(name);
    if (isFirstWord) break;  // any other word ends them all
  }
  IsTutorialActive = IsTutorialWOrd_Step02_Active = isFirstWord && steps.size() > 1;  // the end of a lesson clears them
  EnableTutUI();
}

bool WordTutorial::HasMoreThanOneStep() {
  return PlayedMode().Traits().WordTutorials.size() > 1;
}

void WordTutorial::EnableTutUI() {
  if (TutorialOverlay* overlay = TutorialOverlay::Current(); overlay && IsTutorialActive) overlay->SetShown(true);
}

void WordTutorial::DisableTutUI() {
  if (!IsTutorialActive) return;
  if (TutorialOverlay* overlay = TutorialOverlay::Current()) overlay->SetShown(false);
  // Raised even when there is no overlay to hide, but not outside an active tutorial.
  OnDisableTutUI.Raise();
}

}  // namespace Zelkin
