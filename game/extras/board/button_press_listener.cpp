/*
 * Turns the pointer events of a button into pressed and released reactions of its parts. Each
 * listener registers on waking with the dispatcher on the button's object, which tells all its
 * listeners of an event; a listener then reacts only when its own pressed state changes. Listeners
 * under one button share one dispatcher.
 */
#include "game/extras/board/button_press_listener.h"

#include <algorithm>

#include "engine/ui/events/event_executor.h"
#include "engine/ui/widgets/button.h"
#include "framework/util/log/log.h"
#include "game/model/words/zk_utils.h"

namespace Zelkin {

namespace {
constexpr float kPressedMovement = 5.5f;
}

void ButtonPressListener::OnAwake() {
  _button = Host().GetComponentInParent<Engine::Button>();
  if (_button) {
    _button->Host().GetOrAddComponent<ButtonPressDispatcher>().AddListener(*this);
  } else {
    LogE("Button not found");
  }
}

void ButtonPressListener::OnPointerDown() {
  // Stays set when the finger slides off, so that sliding back on presses again.
  _isButtonClicked = true;
  SetPressed(true);
}

void ButtonPressListener::OnPointerUp() {
  _isButtonClicked = false;
  SetPressed(false);
}

void ButtonPressListener::SetPressed(bool isPressed) {
  // A release always counts, or a button that is switched off while it is held would stay down
  if (isPressed && !(_button && _button->IsEnabled() && _button->IsInteractable())) return;
  // The movement is relative, so a repeated release must not get through. Down moves the part by
  // -5.5, sliding off by +5.5, and the later lift finds it released already and does nothing;
  // otherwise it would end 5.5 too high.
  if (std::exchange(_isButtonPressed, isPressed) != isPressed) isPressed ? OnButtonPressed() : OnButtonReleased();
}

void ButtonPressedMovement::OnButtonPressed() {
  ZKUtils::DeltaUpdateLocalPosition(Transform(), 0, -kPressedMovement);
}

void ButtonPressedMovement::OnButtonReleased() {
  ZKUtils::DeltaUpdateLocalPosition(Transform(), 0, kPressedMovement);
}

void ButtonPressDispatcher::Describe(Engine::TypeBuilder<ButtonPressDispatcher>& type) {
  type.Base<Component>().Field("swallowEvents", &ButtonPressDispatcher::_swallowEvents);
}

void ButtonPressDispatcher::AddListener(ButtonPressListener& listener) {
  // Adding the same listener again changes nothing.
  if (!std::ranges::count(_listeners, Engine::Ref(&listener))) _listeners.emplace_back(&listener);
}

void ButtonPressDispatcher::Tell(void (ButtonPressListener::*handler)()) {
  // Goes through a copy, so that a handler may add or remove listeners without upsetting the loop.
  for (const auto& listener : std::vector(_listeners)) {
    if (listener) (*listener.*handler)();
  }
}

void ButtonPressDispatcher::PassOn(Engine::PointerData& event, const Engine::EventRole& role) {
  if (!_swallowEvents) Engine::EventExecutor().ExecuteAbove(Host(), event, role);
}

void ButtonPressDispatcher::OnPointerDown(Engine::PointerData& event) {
  Tell(&ButtonPressListener::OnPointerDown);
  PassOn(event, Engine::kPointerDown);
}

void ButtonPressDispatcher::OnPointerUp(Engine::PointerData& event) {
  Tell(&ButtonPressListener::OnPointerUp);
  PassOn(event, Engine::kPointerUp);
}

}  // namespace Zelkin
