/*
 * Runs the popup in which the player types a name. OnStart fills the field, the portrait and the
 * limit text from the own profile, and the field gets the focus once it takes input. Text passes
 * through SetPlayerName, which also switches the OK button, and OnOk stores the name together with
 * the portrait through the base class.
 */
#include "framework/social/profile/popups/player_name_popup_control.h"

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/input_field.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/ui/widgets/buttons.h"

namespace Veltrane {

void PlayerNamePopupControl::Describe(Engine::TypeBuilder<PlayerNamePopupControl>& type) {
  type.Base<ProfilePopupControl>()
      .Field("okButton", &PlayerNamePopupControl::_okButton)
      .Field("descriptionLabel", &PlayerNamePopupControl::_descriptionLabel)
      .Field("playerNameInputField", &PlayerNamePopupControl::_playerNameInputField)
      .Field("portraitImage", &PlayerNamePopupControl::_portraitImage)
      .Operation("SetPlayerName", &PlayerNamePopupControl::SetPlayerName)
      .Operation("OnPlayerNameChanged", &PlayerNamePopupControl::OnPlayerNameChanged)
      .Operation("OnOk", &PlayerNamePopupControl::OnOk);
}

void PlayerNamePopupControl::OnStart() {
  if (const auto own = OwnUser()) {
    _playerName = own->Name();
    _portraitId = own->PortraitId();
  }
  SetPlayerName(_playerName.value_or(""));
  // Switches off the whole object of the image, not just the image, when there is no picture.
  if (_portraitImage) _portraitImage->Host().SetActive(ShowPortrait(_portraitImage.Get()));

  // Zero, from a missing field or one without a limit, makes the text fall back to the default: 0
  // shows 15, while 20 shows 20.
  const int limit = _playerNameInputField ? _playerNameInputField->CharacterLimit() : 0;
  _descriptionLabel->SetText(LocalizeTextKey("profile_name_limit", "Maximum {0} characters")
                                 .AddParamValue(limit < 1 ? DefaultPlayerNameCharacterLimit : limit)
                                 .Localize());
  if (_playerNameInputField) StartCoroutine(FocusWhenShown());
}

Engine::Routine PlayerNamePopupControl::FocusWhenShown() {
  // A screen takes no input while it moves in, and the field would refuse the focus.
  while (!_playerNameInputField->IsInteractable()) co_yield Engine::Routine::NextFrame();
  _playerNameInputField->Focus();
}

void PlayerNamePopupControl::SetPlayerName(const std::string& value) {
  // Clearing the field after "Ann" keeps "Ann" in _playerName, but the OK button is off until
  // there is text again.
  if (!value.empty()) _playerName = value;
  OnPlayerNameChanged(value);
  if (_playerNameInputField) _playerNameInputField->SetText(value);
}

void PlayerNamePopupControl::OnOk() {
  if (const auto own = OwnUser()) _portraitId = own->PortraitId();  // the backend's may have arrived meanwhile
  StoreAndClose();
}

void PlayerNamePopupControl::OnPlayerNameChanged(const std::string& currentValue) {
  _okButton->SetInteractable(!currentValue.empty());
}

}  // namespace Veltrane
