/*
 * Chooses by a setting which implementation stands behind IUserPresenceManager. InstallBindings
 * binds the chosen class under its own type and makes the interface a lookup of that binding.
 * Initialize later resolves the interface without needing to know which one was chosen.
 */
#include "framework/social/presence/component/user_presence_component_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/social/presence/component/mock_user_presence_manager.h"
#include "framework/social/presence/component/user_presence_manager.h"

namespace Veltrane {

void UserPresenceComponentInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useMockedData", &SettingsData::UseMockedData)
      .Field("schedulerRefreshSeconds", &SettingsData::SchedulerRefreshSeconds);
}

void UserPresenceComponentInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  if (Settings.UseMockedData) {
    Bind<MockUserPresenceManager>(container).ToSingle<MockUserPresenceManager>();
    return Bind<IUserPresenceManager>(container).ToLookup<MockUserPresenceManager>();
  }
  // The lambda holds its own copy of the interval, so changing Settings after installation does
  // not alter what it assigns.
  Bind<UserPresenceManager>(container).ToSingle<UserPresenceManager>(
      [interval = Settings.SchedulerRefreshSeconds](IResolutionContainer&, UserPresenceManager& manager) {
        manager.Interval = interval;
      });
  Bind<IUserPresenceManager>(container).ToLookup<UserPresenceManager>();
}

// The result is dropped; the call matters for the resolving itself.
void UserPresenceComponentInstaller::Initialize(IResolutionContainer& container) {
  Resolve<IUserPresenceManager>(container);
}

}  // namespace Veltrane
