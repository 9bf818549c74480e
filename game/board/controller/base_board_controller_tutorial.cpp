/*
 * Runs the two-step tutorial for the first words. StartWordTutorial picks the step from what the
 * tutorial manager has recorded, ForceCompleteTutorial moves on when a word is given, and
 * EndWordTutorial clears the flags that all of them share. The overlay is shown or hidden only
 * while IsTutorialActive is set.
 */
#include "framework/core/services/services.h"
#include "framework/tutorial/contracts.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/scene/board_scene_controller.h"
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

void BaseBoardController::StartWordTutorial() {
  if (!Tutorials().HasCompletedTutorial(kFirstWordTutorial)) {
    IsTutorialWOrd_Step01_Active = true;
  } else if (!Tutorials().HasCompletedTutorial(kSecondWordTutorial)) {
    IsTutorialWOrd_Step01_Active = false;
    IsTutorialWOrd_Step02_Active = true;
  }
}

void BaseBoardController::ForceCompleteTutorial(const std::string& word) {
  // Worked out before EndWordTutorial runs, which clears the step flag it reads.
  const bool isFirstWord = IsTutorialWOrd_Step01_Active && word == Config.LetterSelector->CorrectWordTutorial;
  if (GetCurrentGameMode() == GameMode::UNCROSSED && isFirstWord) {
    EndWordTutorial();
    Tutorials().ForceComplete(CreateTheWordTutName);
  } else if (GetCurrentGameMode() == GameMode::CROSSED) {
    // The hand must not appear any more if the entry animation ends after this.
    EnterAnimationFinished -= Engine::Method<&BaseBoardController::ShowHand>(this);
    EndWordTutorial();
    // Has to follow EndWordTutorial, which resets these flags. The expected first word turns on
    // step two and completes only the first tutorial; any other word leaves both flags off and
    // completes the second tutorial as well.
    IsTutorialActive = IsTutorialWOrd_Step02_Active = isFirstWord;
    if (!Tutorials().HasCompletedTutorial(kFirstWordTutorial)) Tutorials().ForceComplete(kFirstWordTutorial);
    if (!isFirstWord) Tutorials().ForceComplete(kSecondWordTutorial);
    EnableTutUI();
  }
}

void BaseBoardController::EndWordTutorial() {
  IsTutorialActive = IsTutorialWOrd_Step01_Active = IsTutorialWOrd_Step02_Active = false;
}

void BaseBoardController::ShowHand() {
  // Removes itself, so the hand is shown for one entry animation only.
  EnterAnimationFinished -= Engine::Method<&BaseBoardController::ShowHand>(this);
  BoardSceneController.OnUnCrossed_CrossedTutorialStarted();
}

void BaseBoardController::EnableTutUI() {
  if (TutorialOverlay* overlay = TutorialOverlay::Current(); overlay && IsTutorialActive)
    overlay->SetShown(true);
}

void BaseBoardController::DisableTutUI() {
  if (!IsTutorialActive) return;
  if (TutorialOverlay* overlay = TutorialOverlay::Current()) overlay->SetShown(false);
  OnDisableTutUI.Raise();
}

}  // namespace Zelkin
