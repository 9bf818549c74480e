#pragma once

#include "engine/scene/component.h"
#include "framework/core/services/services.h"
#include "framework/social/profile/component/contracts.h"

namespace Engine {
class Image;
}

namespace Veltrane {

class ActivableItem;

/// What the two profile popups share: a name and a portrait, which are stored together.
class ProfilePopupControl : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ProfilePopupControl>& type);

  /// Through the closing handler; without one it destroys its object.
  void Close();

 protected:
  /// Null without a manager or an own profile.
  IUserProfileManager::Profile OwnUser();
  /// Without an own profile it only closes.
  void StoreAndClose();
  /// False when the portrait has no picture; the image is then off. Null is ignored.
  bool ShowPortrait(Engine::Image* image) const;

  ServiceLazyResolve<IUserProfileManager> _userProfileManager;
  std::optional<std::string> _playerName, _portraitId;

 private:
  Engine::Ref<ActivableItem> _closingHandler;
};

}  // namespace Veltrane
