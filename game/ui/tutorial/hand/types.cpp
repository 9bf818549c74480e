/*
 * Lists the hand's concrete components with the engine; the abstract TutorialOverlay cannot be
 * created, so it is left out.
 */
#include "engine/scene/class_list.h"
#include "game/ui/tutorial/hand/gui_tutorial_hand_controller.h"
#include "game/ui/tutorial/hand/tutorial_highlight_tile.h"
#include "game/ui/tutorial/hand/tutorial_overlay.h"

namespace Zelkin {

void RegisterUiTutorialHandTypes() {
  Engine::ListClasses<GUITutorialHandController, TutorialHandController, TutorialHighlightTile>();
}

}  // namespace Zelkin
