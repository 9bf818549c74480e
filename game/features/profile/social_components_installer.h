#pragma once

#include "framework/social/presence/component/user_presence_component_installer.h"
#include "framework/social/profile/component/user_profile_component_installer.h"

namespace Veltrane {
class PortraitConfig;
}

namespace Zelkin {

/// The own profile and the presence, with what they need of the game. Only builds with a backend install it.
class SocialComponentsInstaller final : public Veltrane::Installer {
 public:
  static void Describe(Engine::TypeBuilder<SocialComponentsInstaller>& type);

  void InstallBindings(Veltrane::IBindingContainer& container) override;

 private:
  std::shared_ptr<Veltrane::PortraitConfig> _portraits;
  Veltrane::UserProfileComponentInstaller::SettingsData _profile;
  Veltrane::UserPresenceComponentInstaller::SettingsData _presence;
};

}  // namespace Zelkin
