/*
 * Passes the tutorial components and conditions to the engine's class list in one call. They are
 * named as template arguments, so a class that is renamed or no longer declared stops the build
 * here instead of going missing at run time.
 */
#include "engine/scene/class_list.h"
#include "game/features/tutorials/actions/word_conditions.h"

namespace Zelkin {

void RegisterFeaturesTutorialsActionsTypes() {
  Engine::ListClasses<ArrowTutorialComponent, BlackBackgroundActiveTutorialComponent, BlockerActiveTutorialComponent,
                      ButtonTutorialComponent, ButtonWithCanvasTutorialComponent, ButtonWithTextTutorialComponent,
                      HideElementsTutorialComponent, HighlightObjectCondition, InstantiateViewTutorialComponent,
                      PressWordInKeyboardCondition, TextTutorialComponent, TextWithButtonCondition,
                      TriviaWordCompleteCondition, TutorialUIReadyCondition, UIElementCondition,
                      UncrossedWordCompleteCondition>();
}

}  // namespace Zelkin
