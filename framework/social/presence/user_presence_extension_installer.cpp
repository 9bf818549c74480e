/*
 * Binds the presence service, real or empty, and gives the real one a heartbeat. The interval
 * travels from Settings into the heartbeat object when it is made, and from there to the scheduler
 * in Initialize.
 */
#include "framework/social/presence/user_presence_extension_installer.h"

#include "framework/social/presence/user_presence_service.h"
#include "framework/social/presence/user_presence_service_heartbeat_scheduler.h"

namespace Veltrane {

using HeartbeatScheduler = UserPresenceServiceHeartbeatScheduler;

void UserPresenceServiceSettings::Describe(Engine::TypeBuilder<UserPresenceServiceSettings>& type) {
  type.Base<SocialServiceSettings>().Field("heartbeatInterval", &UserPresenceServiceSettings::HeartbeatInterval);
}

void UserPresenceExtensionInstaller::InstallBindings(IBindingContainer& container) {
  BindService<UserPresenceServiceClient, UserPresenceService, EmptyUserPresenceService>(container);
  // The empty service has no backend to keep informed, so no heartbeat is bound and Initialize
  // must allow for a null one.
  if (Settings.UseEmpty) return;
  Bind<HeartbeatScheduler>(container).ToSingle<HeartbeatScheduler>(
      [interval = Settings.HeartbeatInterval](IResolutionContainer&, HeartbeatScheduler& heartbeat) {
        heartbeat.Interval = interval;
      });
}

void UserPresenceExtensionInstaller::Initialize(IResolutionContainer& container) {
  // The base class's initialization runs before the first beat can be scheduled.
  SocialServiceInstaller::Initialize(container);
  if (auto* heartbeat = Resolve<HeartbeatScheduler>(container))
    Resolve<IUpdateScheduler>(container)->Add(heartbeat, UpdateableTimeMode::GameTimeUnscaled, heartbeat->Interval);
}

}  // namespace Veltrane
