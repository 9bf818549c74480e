#pragma once

#include "engine/ui/events/event_handlers.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {
class InputField;
}

namespace Zelkin::Keyboard {

class TextKeyboard;

/// On a text field: a tap hands it to the keyboard, and lifts its panel clear of the keys until "done" is pressed.
class InputfieldPositionManager final : public Engine::UiComponent, public Engine::IPointerClickHandler {
 public:
  static void Describe(Engine::TypeBuilder<InputfieldPositionManager>& type);
  void OnPointerClick(Engine::PointerData&) override;

 private:
  void OnDone();
  void LiftPanel(float height);

  Engine::Ref<TextKeyboard> _keyboard;
  Engine::Ref<Engine::RectTransform> _panel;
  Engine::Ref<Engine::InputField> _inputField;
};

/// Keeps a row as wide as the vertical layout around it allows.
class ForceUpdateChildWidth final : public Engine::UiComponent, public Engine::IResizeListener {
 public:
  static void Describe(Engine::TypeBuilder<ForceUpdateChildWidth>& type) { type.Base<UiComponent>(); }
  void OnResized() override;
};

}  // namespace Zelkin::Keyboard
