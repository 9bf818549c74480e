#pragma once

#include <vector>

#include "engine/scene/scene_object.h"
#include "engine/ui/events/event_handlers.h"

namespace Engine {
class Button;
}

namespace Zelkin {

class ButtonPressDispatcher;

/// A part of a button that reacts while the button is held. It finds its button on its own object or above.
class ButtonPressListener : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ButtonPressListener>& type) { type.Base<Component>(); }

  void OnPointerDown();
  void OnPointerUp();
  void OnPointerEnter() { SetPressed(_isButtonClicked); }
  void OnPointerExit() { SetPressed(false); }

 protected:
  virtual void OnButtonPressed() = 0;
  virtual void OnButtonReleased() = 0;
  void OnAwake() override;
  void OnDisable() override { OnPointerUp(); }

 private:
  void SetPressed(bool isPressed);

  Engine::Ref<Engine::Button> _button;
  bool _isButtonClicked = false;  // the finger came down on it and is still down
  bool _isButtonPressed = false;
};

/// Sinks a little while its button is held.
class ButtonPressedMovement final : public ButtonPressListener {
 public:
  static void Describe(Engine::TypeBuilder<ButtonPressedMovement>& type) { type.Base<ButtonPressListener>(); }

 protected:
  void OnButtonPressed() override;
  void OnButtonReleased() override;
};

/// Forwards the pointer events of a button to its listeners. The first listener adds it.
class ButtonPressDispatcher final : public Engine::Component,
                                    public Engine::IPointerDownHandler,
                                    public Engine::IPointerUpHandler,
                                    public Engine::IPointerEnterHandler,
                                    public Engine::IPointerExitHandler {
 public:
  static void Describe(Engine::TypeBuilder<ButtonPressDispatcher>& type);

  void AddListener(ButtonPressListener& listener);
  void RemoveListener(ButtonPressListener& listener) { std::erase(_listeners, Engine::Ref(&listener)); }

  void OnPointerDown(Engine::PointerData& event) override;
  void OnPointerUp(Engine::PointerData& event) override;
  void OnPointerEnter(Engine::PointerData&) override { Tell(&ButtonPressListener::OnPointerEnter); }
  void OnPointerExit(Engine::PointerData&) override { Tell(&ButtonPressListener::OnPointerExit); }

 private:
  void Tell(void (ButtonPressListener::*handler)());
  void PassOn(Engine::PointerData& event, const Engine::EventRole& role);

  std::vector<Engine::Ref<ButtonPressListener>> _listeners;
  bool _swallowEvents = true;  // else the objects above get presses and releases too; enter and exit they always get
};

}  // namespace Zelkin
