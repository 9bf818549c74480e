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
  if (!std::ranges::count(_listeners, Engine::Ref(&listener))) _listeners.emplace_back(&listener);
}

void ButtonPressDispatcher::Forward(void (ButtonPressListener::*handler)(), Engine::PointerData& event,
                                    const Engine::EventRole& role) {
  for (const auto& listener : std::vector(_listeners)) {
    if (listener) (*listener.*handler)();
  }
  if (!_swallowEvents) Engine::EventExecutor().ExecuteAbove(Host(), event, role);
}

void ButtonPressDispatcher::OnPointerDown(Engine::PointerData& event) {
  Forward(&ButtonPressListener::OnPointerDown, event, Engine::kPointerDown);
}

void ButtonPressDispatcher::OnPointerUp(Engine::PointerData& event) {
  Forward(&ButtonPressListener::OnPointerUp, event, Engine::kPointerUp);
}

void ButtonPressDispatcher::OnPointerEnter(Engine::PointerData& event) {
  Forward(&ButtonPressListener::OnPointerEnter, event, Engine::kPointerEnter);
}

void ButtonPressDispatcher::OnPointerExit(Engine::PointerData& event) {
  Forward(&ButtonPressListener::OnPointerExit, event, Engine::kPointerExit);
}

}  // namespace Zelkin
