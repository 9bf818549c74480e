/*
 * Enters the component classes of the board's widgets in the engine's class list with a single
 * call. A new component among them has to be added to the template arguments by hand.
 */
#include "engine/scene/class_list.h"
#include "game/board/widgets/button_press_listener.h"
#include "game/board/widgets/daily_puzzle_goal_controller.h"
#include "game/board/widgets/obtained_stars_widget.h"
#include "game/board/widgets/related_word_controller.h"
#include "game/board/widgets/words_definitions_scroll.h"

namespace Zelkin {

void RegisterBoardWidgetsTypes() {
  Engine::ListClasses<ButtonPressDispatcher, ButtonPressedMovement, DailyPuzzleGoalController, ObtainedStarsWidget,
                      RelatedWordController, WordDefinitionCellView, WordsDefinitionsScroll>();
}

}  // namespace Zelkin
