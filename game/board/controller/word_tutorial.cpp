/*
 * Tracks which first-word tutorial step is running in flags, and asks the tutorial manager which
 * tutorials are already completed. StartWordTutorial picks the step, and ForceCompleteTutorial
 * moves it on after a found word. The overlay methods act only while IsTutorialActive is set,
 * which StartWordTutorial does not do itself.
 */
#include "game/board/controller/word_tutorial.h"

#include "framework/core/services/services.h"
#include "framework/tutorial/contracts.h"
#include "game/model/config/game_mode_data.h"
#include "game/ui/tutorial/hand/tutorial_overlay.h"

namespace Zelkin {

namespace {

constexpr const char* kFirstWordTutorial = "CrossedTutorial";
constexpr const char* kSecondWordTutorial = "CrossedTutorial02";

Veltrane::ITutorialManager& Tutorials() {
  return *Veltrane::Services::Get().Resolve<Veltrane::ITutorialManager>();
}

}  // namespace

void WordTutorial::StartWordTutorial() {
  if (!Tutorials().HasCompletedTutorial(kFirstWordTutorial)) {
    IsTutorialWOrd_Step01_Active = true;
  } else if (!Tutorials().HasCompletedTutorial(kSecondWordTutorial)) {
    IsTutorialWOrd_Step01_Active = false;
    IsTutorialWOrd_Step02_Active = true;
  }
}

void WordTutorial::EndWordTutorial() {
  IsTutorialActive = IsTutorialWOrd_Step01_Active = IsTutorialWOrd_Step02_Active = false;
}

void WordTutorial::ForceCompleteTutorial(GameMode mode, const std::string& word, const std::string& taughtWord) {
  // Worked out before EndWordTutorial clears the step flags, or the taught word could no longer be
  // recognised.
  const bool isFirstWord = IsTutorialWOrd_Step01_Active && word == taughtWord;
  if (mode == GameMode::UNCROSSED && isFirstWord) {
    EndWordTutorial();
    Tutorials().ForceComplete(CreateTheWordTutName);
  } else if (mode == GameMode::CROSSED) {
    EndWordTutorial();
    // The taught word of step one leads on to step two. Another word leaves both flags false and
    // completes the second tutorial too, so EnableTutUI then shows nothing.
    IsTutorialActive = IsTutorialWOrd_Step02_Active = isFirstWord;
    if (!Tutorials().HasCompletedTutorial(kFirstWordTutorial)) Tutorials().ForceComplete(kFirstWordTutorial);
    if (!isFirstWord) Tutorials().ForceComplete(kSecondWordTutorial);
    EnableTutUI();
  }
}

void WordTutorial::EnableTutUI() {
  if (TutorialOverlay* overlay = TutorialOverlay::Current(); overlay && IsTutorialActive) overlay->SetShown(true);
}

void WordTutorial::DisableTutUI() {
  if (!IsTutorialActive) return;
  if (TutorialOverlay* overlay = TutorialOverlay::Current()) overlay->SetShown(false);
  OnDisableTutUI.Raise();
}

}  // namespace Zelkin
