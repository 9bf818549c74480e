/*
 * Passes the tutorial controller, its spawner and the arrow, button and text classes of the
 * overlay to the engine's class list. A new class takes part only once it is named in this call.
 */
#include "engine/scene/class_list.h"
#include "game/features/tutorials/overlay/gui_tutorial_controller.h"
#include "game/features/tutorials/overlay/gui_tutorial_spawner.h"

namespace Zelkin {

void RegisterFeaturesTutorialsOverlayTypes() {
  Engine::ListClasses<GUITutorialArrow, GUITutorialButton, GUITutorialButtonWithText, GUITutorialController,
                      GUITutorialEnjinUIElement, GUITutorialFullScreenClickable, GUITutorialSpawner, GUITutorialText,
                      GUITutorialTextWithButton>();
}

}  // namespace Zelkin
