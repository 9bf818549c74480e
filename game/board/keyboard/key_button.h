/*
 * Declares a key that gets its content from Show and reports to its keyboard from then on. Up and
 * exit share one ending, and a click shares OnClick_KeyButton with the strokes of a real keyboard,
 * so both ways of typing take the same path.
 */
#pragma once

#include "engine/ui/events/event_handlers.h"
#include "engine/ui/layout/ui_component.h"
#include "game/board/keyboard/keyboard_configuration.h"

namespace Engine {
class Animator;
class Image;
class Label;
}  // namespace Engine

namespace Zelkin::Keyboard {

class TextKeyboard;

/// A key of the TextKeyboard above it.
class KeyButton final : public Engine::UiComponent,
                        public Engine::IPointerDownHandler,
                        public Engine::IPointerUpHandler,
                        public Engine::IPointerExitHandler,
                        public Engine::IPointerClickHandler {
 public:
  static void Describe(Engine::TypeBuilder<KeyButton>& type);

  void Show(const KeyboardKeyConfiguration& key);
  const std::string& Id() const { return _key.Id; }

  void OnPointerDown(Engine::PointerData&) override;
  void OnPointerUp(Engine::PointerData&) override { Release(); }
  void OnPointerExit(Engine::PointerData&) override { Release(); }
  void OnPointerClick(Engine::PointerData&) override { OnClick_KeyButton(); }
  void OnClick_KeyButton();

 protected:
  // A key that is switched off while pressed forgets the press without running Release, so a later
  // up or exit finds nothing to end.
  void OnDisable() override { _isPressed = false; }

 private:
  void Release();

  Engine::Ref<TextKeyboard> _keyboard;  // kept, since a tutorial lifts keys out of it
  Engine::Ref<Engine::Label> _text;
  Engine::Ref<Engine::Image> _image;
  Engine::Ref<Engine::Animator> _animator;
  // Empty until Show; its Id is the label where the configuration has no id.
  KeyboardKeyPressResponse _key;
  bool _isPressed = false;
};

}  // namespace Zelkin::Keyboard
