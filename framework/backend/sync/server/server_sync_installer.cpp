/*
 * Wires up the sync services according to Settings. With UseEmpty, ICommandQueue is a
 * LocalCommandQueue; otherwise it is the CommandQueue, joined by a journal, a gRPC client and an
 * error tracker. The bindings at the end are the same for both cases.
 */
#include "framework/backend/sync/server/server_sync_installer.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/backend/rpc/grpc_bindings.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/sync/command_receiver.h"
#include "framework/backend/sync/local_command_queue.h"
#include "framework/backend/sync/server/command_queue.h"
#include "framework/backend/sync/server/command_queue_tracker.h"
#include "framework/backend/sync/sync_journal.h"

namespace Veltrane {

void ServerSyncInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("ignoreResponses", &SettingsData::IgnoreResponses)
      .Field("sendInterval", &SettingsData::SendInterval)
      .Field("maxOutOfSyncInterval", &SettingsData::MaxOutOfSyncInterval)
      .Field("pingEnabled", &SettingsData::PingEnabled);
}

void ServerSyncInstaller::InstallBindings(IBindingContainer& container) {
  // Captures a copy of the settings, so the callback does not depend on the installer when a queue
  // is set up later.
  const auto setUp = [settings = Settings](IResolutionContainer&, ICommandQueue& queue) {
    queue.SetSendInterval(settings.SendInterval);
    queue.SetPingEnabled(settings.PingEnabled);
  };
  if (Settings.UseEmpty) {
    Bind<ICommandQueue>(container).ToSingle<LocalCommandQueue>(setUp);
  } else {
    Bind<CommandQueue>(container).ToSingle<CommandQueue>(
        [setUp, settings = Settings](IResolutionContainer& services, CommandQueue& queue) {
          // The local queue gets only these two shared settings; the two below are set on the
          // concrete type.
          setUp(services, queue);
          queue.IgnoreResponses = settings.IgnoreResponses;
          queue.MaxOutOfSyncInterval = settings.MaxOutOfSyncInterval;
        });
    // A lookup and not a second single, so both types lead to one queue object, with the settings
    // above.
    Bind<ICommandQueue>(container).ToLookup<CommandQueue>();
    Bind<SyncJournal>(container).ToSingle<SyncJournal>();
    BindGrpcClient<PacketServiceClient>(container);
    Bind<CommandQueueTracker>(container).ToSingle<CommandQueueTracker>();
    // No binding here asks for the tracker, so it is resolved along with the event tracker;
    // unresolved, it would never subscribe.
    Listen<IEventTracker>(container).ThenResolve<CommandQueueTracker>();
  }
  Bind<IDisposable>(container).ToLookup<ICommandQueue>();
  Bind<ICommandReceiver>(container).ToSingle<CommandReceiver>();
}

}  // namespace Veltrane
