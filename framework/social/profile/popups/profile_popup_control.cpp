/*
 * Holds what both profile popups do with the own profile: read it, show its portrait, and store
 * name and portrait in one update before closing. The derived popups fill _playerName and
 * _portraitId first.
 */
#include "framework/social/profile/popups/profile_popup_control.h"

#include "engine/ui/graphics/image.h"
#include "framework/social/profile/portrait_config.h"
#include "framework/ui/widgets/tab_group_control.h"

namespace Veltrane {

void ProfilePopupControl::Describe(Engine::TypeBuilder<ProfilePopupControl>& type) {
  type.Base<Engine::Component>()
      .Field("closingHandler", &ProfilePopupControl::_closingHandler)
      .Operation("Close", &ProfilePopupControl::Close);
}

void ProfilePopupControl::Close() {
  _closingHandler ? _closingHandler->OnDeactivate.Raise() : Engine::Destroy(&Host());
}

IUserProfileManager::Profile ProfilePopupControl::OwnUser() {
  // Resolve comes first, because the manager is looked up lazily and may be missing.
  return _userProfileManager.Resolve() ? _userProfileManager->OwnUser() : nullptr;
}

void ProfilePopupControl::StoreAndClose() {
  if (const auto own = OwnUser()) {
    // Starts from a copy of the stored profile, so that values which the popups do not edit are
    // passed on unchanged.
    UserProfileData data(*own);
    data.Name = _playerName;
    data.PortraitId = _portraitId;
    _userProfileManager->UpdateOwnUser(data);
  }
  Close();
}

bool ProfilePopupControl::ShowPortrait(Engine::Image* image) const {
  if (!image) return false;
  auto* provider = Services::Get().Resolve<IPortraitConfigProvider>();
  const IPortraitConfig* portraits = provider ? provider->PortraitConfig() : nullptr;
  image->Sprite = portraits ? portraits->GetPortrait(_portraitId) : nullptr;
  image->SetEnabled(image->Sprite != nullptr);  // without a sprite it would be a white square
  return image->Sprite != nullptr;
}

}  // namespace Veltrane
