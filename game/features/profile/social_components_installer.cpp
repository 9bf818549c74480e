/*
 * Binds the game's profile and portrait providers to the interfaces through which others reach
 * them, then installs the profile and presence components with the settings held here.
 */
#include "game/features/profile/social_components_installer.h"

#include "framework/core/container/container_extensions.h"
#include "game/features/profile/player_portrait_provider.h"
#include "game/features/profile/player_profile_provider.h"

namespace Zelkin {

void SocialComponentsInstaller::Describe(Engine::TypeBuilder<SocialComponentsInstaller>& type) {
  type.Base<Installer>()
      .Mark(Veltrane::InstallerCategory{"Game"})
      .Field("portraits", &SocialComponentsInstaller::_portraits)
      .Field("profile", &SocialComponentsInstaller::_profile)
      .Field("presence", &SocialComponentsInstaller::_presence);
}

void SocialComponentsInstaller::InstallBindings(Veltrane::IBindingContainer& container) {
  using namespace Veltrane;
  Bind<PlayerProfileProvider>(container).ToSingle<PlayerProfileProvider>();
  // Both interfaces look up the one concrete binding. With bindings of their own, a profile
  // written through the updater could land in a different object from the one the provider reads.
  Bind<IUserProfileProvider>(container).ToLookup<PlayerProfileProvider>();
  Bind<IUserProfileUpdater>(container).ToLookup<PlayerProfileProvider>();
  // Built by a function because the constructor takes the catalogue, which is a field here.
  Bind<PlayerPortraitProvider>(container).ToMethod(
      [portraits = _portraits] { return std::make_shared<PlayerPortraitProvider>(portraits); });
  Bind<IPortraitConfigProvider>(container).ToLookup<PlayerPortraitProvider>();
  Bind<IHudPortraitProvider>(container).ToLookup<PlayerPortraitProvider>();

  const auto profile = std::make_shared<UserProfileComponentInstaller>();
  // The settings have to be filled in before Install receives the component.
  profile->Settings = _profile;
  container.Install(profile);
  const auto presence = std::make_shared<UserPresenceComponentInstaller>();
  presence->Settings = _presence;
  container.Install(presence);
}

}  // namespace Zelkin
