/*
 * Puts the overlay's elements, its controller and its spawner in the engine's class list;
 * GUITutorialLift, a base of some of them, is not listed itself.
 */
#include "engine/scene/class_list.h"
#include "game/ui/tutorial/overlay/gui_tutorial_controller.h"
#include "game/ui/tutorial/overlay/gui_tutorial_spawner.h"

namespace Zelkin {

void RegisterUiTutorialOverlayTypes() {
  Engine::ListClasses<GUITutorialArrow, GUITutorialButton, GUITutorialButtonWithText, GUITutorialController,
                      GUITutorialEnjinUIElement, GUITutorialFullScreenClickable, GUITutorialSpawner, GUITutorialText,
                      GUITutorialTextWithButton>();
}

}  // namespace Zelkin
