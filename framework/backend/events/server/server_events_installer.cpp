/*
 * Binds either the tracker that sends to the backend or the empty one, and starts it if the
 * settings say so. Both ways end in a binding for IEventTracker, on which disposal and Initialize
 * rely, so neither needs to know which was chosen.
 */
#include "framework/backend/events/server/server_events_installer.h"

#include "framework/backend/events/empty_event_tracker.h"
#include "framework/backend/events/server/veltrane_event_tracker.h"
#include "framework/backend/rpc/grpc_bindings.h"
#include "framework/backend/rpc/service_clients.h"

namespace Veltrane {

void ServerEventsInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("autoStart", &SettingsData::AutoStart)
      .Field("sendInterval", &SettingsData::SendInterval)
      .Field("timeout", &SettingsData::Timeout);
}

void ServerEventsInstaller::InstallBindings(IBindingContainer& container) {
  if (Settings.UseEmpty) {
    BindDefault<IEventTracker>(container).ToSingle<EmptyEventTracker>();
  } else {
    // The lambda holds its own copy of the settings, so changes made to them after this call don't
    // reach the tracker.
    Bind<VeltraneEventTracker>(container).ToSingle<VeltraneEventTracker>(
        [settings = Settings](IResolutionContainer&, VeltraneEventTracker& tracker) {
          tracker.Timeout = settings.Timeout;
          tracker.SendInterval = settings.SendInterval;
        });
    Bind<IEventTracker>(container).ToLookup<VeltraneEventTracker>();
    BindGrpcClient<TrackServiceClient>(container);
  }
  Bind<IDisposable>(container).ToLookup<IEventTracker>();
  Bind<IInitializable>(container).ToInstance(this);
}

void ServerEventsInstaller::Initialize(IResolutionContainer& container) {
  // With AutoStart off, VeltraneEventTracker starts itself from its handler for the loaded game.
  if (Settings.AutoStart) Resolve<IEventTracker>(container)->Start();
}

}  // namespace Veltrane
