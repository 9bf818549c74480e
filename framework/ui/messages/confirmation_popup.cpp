/*
 * Fills the popup's template and lets one answer through. Both buttons and the background go
 * through Bind and share _isAnswered, so the first press runs its action and closes the popup, and
 * later ones do nothing. The back key presses the background and so takes the same path.
 */
#include "framework/ui/messages/confirmation_popup.h"

#include "framework/data/scene/ui_rect_extensions.h"

namespace Veltrane {

void ConfirmationPopup::Describe(Engine::TypeBuilder<ConfirmationPopup>& type) {
  type.Base<Engine::Component>()
      .Field("redButtonPrefab", &ConfirmationPopup::_redButtonPrefab)
      .Field("blueButtonPrefab", &ConfirmationPopup::_blueButtonPrefab)
      .Field("greenButtonPrefab", &ConfirmationPopup::_greenButtonPrefab)
      .Field("yellowButtonPrefab", &ConfirmationPopup::_yellowButtonPrefab)
      .Field("title", &ConfirmationPopup::_title)
      .Field("closingBackground", &ConfirmationPopup::_closingBackground)
      .Field("description", &ConfirmationPopup::_description)
      .Field("leftButtonPlaceholder", &ConfirmationPopup::_leftButtonPlaceholder)
      .Field("rightButtonPlaceholder", &ConfirmationPopup::_rightButtonPlaceholder)
      .Field("closeHandler", &ConfirmationPopup::_closeHandler);
}

void ConfirmationPopup::Init(const Data& data) {
  _title->SetText(data.Title);
  _description->SetText(data.Description);
  InitButton(data.LeftButton, *_leftButtonPlaceholder);
  InitButton(data.RightButton, *_rightButtonPlaceholder);
  _closingBackground->SetInteractable(data.AllowCloseWithBackground);
  // Bind adds a handler and never removes one, which is why Init may run only once.
  Bind(*_closingBackground, data.CloseWithBackgroundAction);
}

bool ConfirmationPopup::OnBackKey() {
  _closingBackground->Press();
  // Also true when an earlier press has already answered.
  return _isAnswered;
}

void ConfirmationPopup::InitButton(const Data::ButtonData& buttonData, Engine::RectTransform& placeholder) {
  // Any colour other than the first three gets the yellow button.
  const auto& prefab = buttonData.Color == ButtonColor::Red     ? _redButtonPrefab
                       : buttonData.Color == ButtonColor::Green ? _greenButtonPrefab
                       : buttonData.Color == ButtonColor::Blue  ? _blueButtonPrefab
                                                                : _yellowButtonPrefab;
  ButtonWithTextController& button = Engine::Instantiate(*prefab, &placeholder);
  UiRectExtensions::Stretch(button.Button->RectTransform());
  button.Label->SetText(buttonData.Text);
  Bind(*button.Button, buttonData.Pressed);
}

void ConfirmationPopup::Bind(Engine::Button& button, const Engine::Action& action) {
  // The action is copied, since the data given to Init may be gone by the time of the press.
  button.Clicked += Engine::Tied(this, [this, action] {
    // Set before the action runs, so a press made during the action is ignored as well.
    if (std::exchange(_isAnswered, true)) return;  // it closes only some frames later
    try {
      action();
    } catch (...) {
      // A failed action leaves the popup open and ready for another answer.
      _isAnswered = false;
      throw;
    }
    // The action may have destroyed the popup itself.
    if (!IsDestroyed()) Close();
  });
}

}  // namespace Veltrane
