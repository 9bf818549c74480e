/*
 * Passes the controller of the tutorial hand and the component that lifts highlighted objects to
 * the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/features/tutorials/hand/gui_tutorial_hand_controller.h"
#include "game/features/tutorials/hand/tutorial_highlight_tile.h"
#include "game/features/tutorials/hand/tutorial_overlay.h"

namespace Zelkin {

void RegisterFeaturesTutorialsHandTypes() {
  Engine::ListClasses<GUITutorialHandController, TutorialHighlightTile>();
}

}  // namespace Zelkin
