/*
 * Enters the component classes of the letter wheel in the engine's class list, all in one call to
 * ListClasses.
 */
#include "engine/scene/class_list.h"
#include "game/board/wheel/letter_box.h"
#include "game/board/wheel/letter_creator.h"
#include "game/board/wheel/letter_selector.h"
#include "game/board/wheel/line_drawer.h"
#include "game/board/wheel/pulse_button_effect.h"

namespace Zelkin {

void RegisterBoardWheelTypes() {
  Engine::ListClasses<LetterBox, LetterCreator, LetterSelector, LineDrawer, PulseButtonEffect>();
}

}  // namespace Zelkin
