/*
 * Binds the profile manager, mocked or real, and the listener for the HUD's profile events. One
 * template makes the bindings for either manager, so the two cannot drift apart. Initialize then
 * resolves the manager first and the listener after it.
 */
#include "framework/social/profile/component/user_profile_component_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/social/profile/component/mock_user_profile_manager.h"
#include "framework/social/profile/component/user_profile_hud_events_listener.h"
#include "framework/social/profile/component/user_profile_manager.h"
#include "framework/ui/screens/ui_screen.h"

namespace Veltrane {

namespace {

// The interfaces are lookups of the class's own binding, so profile users and the game loading
// reach the manager through the same binding.
template <class Manager>
void BindProfileManager(IBindingContainer& container) {
  Bind<Manager>(container).template ToSingle<Manager>();
  Bind<IUserProfileManager>(container).ToLookup<Manager>();
  Bind<IGameManager>(container).ToLookup<Manager>();
}

}  // namespace

void UserProfileComponentInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("editProfilePopup", &SettingsData::EditProfilePopup).Field("useMockedData", &SettingsData::UseMockedData);
}

void UserProfileComponentInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  // The popup setting is copied into the lambda, and the listener is built when the container
  // calls it.
  Bind<UserProfileHudEventsListener>(container).ToMethod(
      [popup = Settings.EditProfilePopup] { return std::make_shared<UserProfileHudEventsListener>(popup); });
  // Returns here, so the real manager is not bound beside the mock.
  if (Settings.UseMockedData) return BindProfileManager<MockUserProfileManager>(container);
  BindProfileManager<UserProfileManager>(container);
}

void UserProfileComponentInstaller::Initialize(IResolutionContainer& container) {
  Resolve<IUserProfileManager>(container);
  Resolve<UserProfileHudEventsListener>(container);
}

}  // namespace Veltrane
