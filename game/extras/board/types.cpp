/*
 * Enters this folder's component classes in the engine's class list with one call, those of the
 * Keyboard namespace included. ButtonPressListener is not among them: it has pure virtual methods,
 * so no object can be made of it directly.
 */
#include "engine/scene/class_list.h"
#include "game/extras/board/button_press_listener.h"
#include "game/extras/board/daily_puzzle_goal_controller.h"
#include "game/extras/board/fx_preserve_aspect_ratio_scaler.h"
#include "game/extras/board/inputfield_position_manager.h"
#include "game/extras/board/obtained_stars_widget.h"
#include "game/extras/board/words_definitions_scroll.h"

namespace Zelkin {

void RegisterExtrasBoardTypes() {
  Engine::ListClasses<ButtonPressDispatcher, ButtonPressedMovement, DailyPuzzleGoalController,
                      FxPreserveAspectRatioScaler, Keyboard::ForceUpdateChildWidth, Keyboard::InputfieldPositionManager,
                      ObtainedStarsWidget, WordDefinitionCellView, WordsDefinitionsScroll>();
}

}  // namespace Zelkin
