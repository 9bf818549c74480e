/*
 * Draws one key from its configuration and turns pointer events on it into calls to the keyboard
 * above it. Show has to run before any event arrives, since it finds that keyboard and stores the
 * id and label that the handlers pass on. A press and its release only give feedback and raise
 * events; the click does the key's work.
 */
#include "game/board/keyboard/key_button.h"

#include "engine/motion/animation/animator.h"
#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "game/board/keyboard/text_keyboard.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin::Keyboard {

void KeyboardKeyConfiguration::Describe(Engine::TypeBuilder<KeyboardKeyConfiguration>& type) {
  type.Field("isfunctionKey", &KeyboardKeyConfiguration::IsFunctionKey)
      .Field("id", &KeyboardKeyConfiguration::Id)
      .Field("label", &KeyboardKeyConfiguration::Label)
      .Field("sprite", &KeyboardKeyConfiguration::Sprite)
      .Short("label");
}

void KeyButton::Describe(Engine::TypeBuilder<KeyButton>& type) {
  type.Base<UiComponent>()
      .Field("text", &KeyButton::_text)
      .Field("image", &KeyButton::_image)
      .Field("animator", &KeyButton::_animator);
}

void KeyButton::Show(const KeyboardKeyConfiguration& key) {
  _keyboard = Host().GetComponentInParent<TextKeyboard>();
  _key = {key.IdOrLabel(), key.Label};
  Host().Name = _key.Id;
  // A function key without a sprite falls back to its label, and a letter key ignores its sprite.
  const bool hasIcon = key.IsFunctionKey && key.Sprite;
  _image->Host().SetActive(hasIcon);
  _image->Sprite = key.Sprite;
  _text->Host().SetActive(!hasIcon);
  _text->SetText(key.Label);
}

void KeyButton::OnPointerDown(Engine::PointerData&) {
  _isPressed = true;
  _animator->Play("keyboard_btn_onpressed");
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  if (_key.Id == "backspace") return;
  if (!_key.Label.empty()) _keyboard->OnKeyDown(_key.Label, Transform().Position());
  _keyboard->OnKeyDownEvent.Raise(_key.Label, Transform().Position());
}

void KeyButton::Release() {
  // A finger that slides off a pressed key and then lifts may report both an exit and an up. The
  // first clears the flag, so that one press ends once, and a pointer that merely passes over ends
  // nothing.
  if (!std::exchange(_isPressed, false)) return;
  _animator->Play("keyboard_btn_unpressed");
  _keyboard->OnKeyExit();
  _keyboard->OnKeyUpEvent.Raise(_key.Label, Transform().Position());
}

void KeyButton::OnClick_KeyButton() {
  _keyboard->OnClick_KeyButton(_key);
}

}  // namespace Zelkin::Keyboard
