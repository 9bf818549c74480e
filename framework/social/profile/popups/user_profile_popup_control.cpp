/*
 * Shows the own profile in the edit popup and keeps a picked portrait until it is confirmed. Each
 * profile update runs Refresh, and a changed portrait id goes out through PortraitIdChanged.
 */
#include "framework/social/profile/popups/user_profile_popup_control.h"

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"

namespace Veltrane {

void UserProfilePopupControl::Describe(Engine::TypeBuilder<UserProfilePopupControl>& type) {
  type.Base<ProfilePopupControl>()
      .Field("nameLabel", &UserProfilePopupControl::_nameLabel)
      .Field("enterPlayerNamePopup", &UserProfilePopupControl::_enterPlayerNamePopup)
      .Field("currentPortrait", &UserProfilePopupControl::_currentPortrait)
      .Operation("OnConfirm", &UserProfilePopupControl::OnConfirm);
}

void UserProfilePopupControl::OnAwake() {
  // Nothing is picked yet; this sets the image even if Refresh finds no profile and returns.
  ShowPortrait(_currentPortrait.Get());
  Refresh();
  if (_userProfileManager.Resolve())
    _userProfileManager->OwnUserUpdated() += Engine::Method<&UserProfilePopupControl::Refresh>(this);
}

void UserProfilePopupControl::SetPortraitId(std::optional<std::string> portraitId) {
  _portraitId = std::move(portraitId);
  ShowPortrait(_currentPortrait.Get());
  // Raised last, because listeners read PortraitId() and need the new value.
  PortraitIdChanged.Raise();
}

void UserProfilePopupControl::Refresh() {
  const auto own = OwnUser();
  if (!own) return;
  _playerName = own->Name();
  // A mere renaming leaves the portrait that the player has picked and not yet confirmed.
  if (std::exchange(_storedPortraitId, own->PortraitId()) != own->PortraitId()) SetPortraitId(_storedPortraitId);

  // HasName is checked before the optional name is dereferenced; a nameless profile opens the name
  // popup instead.
  if (UserProfileData(*own).HasName()) return _nameLabel->SetText(*_playerName);
  if (auto* screens = UIScreenManagerHandler::ResolveUIScreenManager())
    screens->PushAndShow(_enterPlayerNamePopup.Get());
}

}  // namespace Veltrane
