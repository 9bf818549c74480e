/*
 * Enters the two keyboard components in the engine's class list; the configuration structs are not
 * entered here.
 */
#include "engine/scene/class_list.h"
#include "game/board/keyboard/key_button.h"
#include "game/board/keyboard/keyboard_configuration.h"
#include "game/board/keyboard/text_keyboard.h"

namespace Zelkin {

void RegisterBoardKeyboardTypes() {
  Engine::ListClasses<Keyboard::TextKeyboard, Keyboard::KeyButton>();
}

}  // namespace Zelkin
