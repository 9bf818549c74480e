/*
 * Backs button templates with a holder of parts, a switch for a control and an on/off toggle. The
 * switch raises one of two events after each change, so that a template can add its own effects.
 * In the toggle a tap goes through OnToggle, which raises Toggled, while SetValue just stores the
 * value and shows the matching button.
 */
#include "framework/ui/widgets/buttons.h"

namespace Veltrane {

void ButtonWithTextController::Describe(Engine::TypeBuilder<ButtonWithTextController>& type) {
  type.Base<Engine::Component>()
      .Field("button", &ButtonWithTextController::Button)
      .Field("label", &ButtonWithTextController::Label);
}

void InteractabilityAction::Describe(Engine::TypeBuilder<InteractabilityAction>& type) {
  type.Base<Engine::Component>()
      .Field("interactable", &InteractabilityAction::_interactable)
      .Field("onSetInteractable", &InteractabilityAction::_onSetInteractable)
      .Field("onSetNonInteractable", &InteractabilityAction::_onSetNonInteractable)
      .Operation("SetInteractable", &InteractabilityAction::SetInteractable)
      .Operation("ToggleInteractable", &InteractabilityAction::ToggleInteractable);
}

void InteractabilityAction::SetInteractable(bool interactable) {
  // Without a control the event is still raised, so the template can do all the work.
  if (_interactable) _interactable->SetInteractable(interactable);
  (interactable ? _onSetInteractable : _onSetNonInteractable).Raise();
}

void UIToggleController::Describe(Engine::TypeBuilder<UIToggleController>& type) {
  type.Base<Engine::Component>()
      .Field("onButton", &UIToggleController::_onButton)
      .Field("offButton", &UIToggleController::_offButton)
      .Field("isOn", &UIToggleController::_isOn)
      .Field("toggled", &UIToggleController::Toggled)
      .Operation("SetValue", &UIToggleController::SetValue)
      .Operation("OnToggle", &UIToggleController::OnToggle);
}

void UIToggleController::SetValue(bool isOn) {
  _isOn = isOn;
  _onButton->Host().SetActive(isOn);
  _offButton->Host().SetActive(!isOn);
}

void UIToggleController::OnToggle() {
  _isOn = !_isOn;
  // A handler may destroy this component, so the reference is taken first and checked before any
  // member is used again.
  const Engine::Ref self = this;
  // The value changes before the event, so a handler that asks IsOn gets the new one.
  Toggled.Raise(_isOn);
  if (self) SetValue(_isOn);  // a handler may have set it back, or restarted the game
}

}  // namespace Veltrane
