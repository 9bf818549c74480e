/*
 * Fills the alert's prefab with texts and buttons and carries a press back to the view. Setup runs
 * before each showing and replaces the buttons of the one before. A button remembers its position,
 * which goes from the button to the controller and on to the view, where it serves as the index in
 * Buttons.
 */
#include "framework/ui/alert/enjin_alert_view_controller.h"

#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/input_field.h"

namespace Veltrane {

void BaseEnjinAlertViewController::Describe(Engine::TypeBuilder<BaseEnjinAlertViewController>& type) {
  type.Base<ScreenSpaceOverlayViewController>();
}

void EnjinAlertViewController::Describe(Engine::TypeBuilder<EnjinAlertViewController>& type) {
  type.Base<BaseEnjinAlertViewController>()
      .Field("titleLabel", &EnjinAlertViewController::_titleLabel)
      .Field("messageLabel", &EnjinAlertViewController::_messageLabel)
      .Field("signatureLabel", &EnjinAlertViewController::_signatureLabel)
      .Field("inputLabel", &EnjinAlertViewController::_inputLabel)
      .Field("buttons", &EnjinAlertViewController::_buttons)
      .Field("buttonPrefab", &EnjinAlertViewController::_buttonPrefab)
      .Field("secondaryButtonPrefab", &EnjinAlertViewController::_secondaryButtonPrefab)
      .Operation("OnButtonClicked", &EnjinAlertViewController::OnButtonClicked);
}

std::optional<std::string> EnjinAlertViewController::InputText() const {
  // An inactive field counts as none, so an alert without Input gives null rather than leftover
  // text.
  if (!_inputLabel || !_inputLabel->Host().IsActiveSelf()) return std::nullopt;
  return _inputLabel->Text();
}

void EnjinAlertViewController::Setup(EnjinAlertView& alertView) {
  SetupLabel(_messageLabel.Get(), alertView.Message);
  SetupLabel(_titleLabel.Get(), alertView.Title);
  SetupLabel(_signatureLabel.Get(), alertView.Signature);
  SetupButtons(alertView.Buttons);
  // Set in both directions, because a reused controller may have shown the field last time.
  if (_inputLabel) _inputLabel->Host().SetActive(alertView.Input);
}

// Labels are optional in the prefab. An empty text switches its label off, and a later text
// switches it on again.
void EnjinAlertViewController::SetupLabel(Engine::Label* label, const std::string& text) {
  if (!label) return;
  label->Host().SetActive(!text.empty());
  label->SetText(text);
}

void EnjinAlertViewController::SetupButtons(const std::vector<std::string>& texts) {
  // These checks come before the old buttons are touched, but after Setup has changed the labels.
  // The view answers a throw by disposing the alert.
  if (!_buttons) throw std::logic_error("Buttons container widget not set.");
  if (texts.empty()) throw std::invalid_argument("No buttons defined.");
  if (!_buttonPrefab) throw std::logic_error("Could not load button prefab.");

  for (const auto& former : std::exchange(_madeButtons, {})) {
    // Takes the old button out of use at once, whenever the destruction itself happens.
    if (former) former->SetActive(false);
    Engine::Destroy(former.Get());
  }
  for (int position = 0; const std::string& text : texts) {
    // With three texts and a secondary prefab, position 0 uses _buttonPrefab and positions 1 and 2
    // the secondary one. Without it, all three use _buttonPrefab.
    const auto& prefab = position > 0 && _secondaryButtonPrefab ? _secondaryButtonPrefab : _buttonPrefab;
    Engine::SceneObject& object = Engine::Instantiate(*prefab, &_buttons->Transform());
    object.Name = "Button" + Engine::ToText(position);
    // Gives the button a local scale of 1, whatever the prefab or its new parent left there.
    object.Transform().SetLocalScale({1, 1, 1});
    // A prefab without this component still yields an object, but it gets no text and no index
    // from here.
    if (auto* button = object.GetComponent<EnjinAlertViewButton>()) button->Setup(text, position, this);
    _madeButtons.emplace_back(&object);
    ++position;
  }
  _buttons->SetActive(true);
}

void EnjinAlertViewController::OnButtonClicked(int index) {
  // The view sets _alertView in Show before it calls Setup, so it is in place before these buttons
  // exist.
  if (_alertView) _alertView->OnControllerResult(index);
}

void EnjinAlertViewButton::Describe(Engine::TypeBuilder<EnjinAlertViewButton>& type) {
  type.Base<Engine::Component>()
      .Field("label", &EnjinAlertViewButton::_label)
      .Field("button", &EnjinAlertViewButton::_button);
}

void EnjinAlertViewButton::Setup(const std::string& text, int position, EnjinAlertViewController* controller) {
  if (_label) _label->SetText(text);
  _position = position;
  _controller = controller;
}

void EnjinAlertViewButton::OnStart() {
  if (_button) _button->Clicked += Engine::Method<&EnjinAlertViewButton::OnClick>(this);
}

// Reads the position and the controller at the press, so Setup and OnStart may run in either
// order.
void EnjinAlertViewButton::OnClick() {
  if (_controller) _controller->OnButtonClicked(_position);
}

}  // namespace Veltrane
