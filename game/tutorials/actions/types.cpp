/*
 * Lists the tutorial steps with the engine, both those of the overlay and those that wait for
 * words; word_conditions.h brings in the declarations of both. OverlayTutorialComponent is left
 * out, as it is abstract.
 */
#include "engine/scene/class_list.h"
#include "game/tutorials/actions/word_conditions.h"

namespace Zelkin {

void RegisterTutorialsActionsTypes() {
  Engine::ListClasses<ArrowTutorialComponent, BlackBackgroundActiveTutorialComponent, BlockerActiveTutorialComponent,
                      ButtonTutorialComponent, ButtonWithCanvasTutorialComponent, ButtonWithTextTutorialComponent,
                      HideElementsTutorialComponent, HighlightObjectCondition, InstantiateViewTutorialComponent,
                      PressWordInKeyboardCondition, TextTutorialComponent, TextWithButtonCondition,
                      TriviaWordCompleteCondition, TutorialUIReadyCondition, UIElementCondition,
                      UncrossedWordCompleteCondition>();
}

}  // namespace Zelkin
