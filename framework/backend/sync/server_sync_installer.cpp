/*
 * Binds a LocalCommandQueue as ICommandQueue when UseEmpty is set, and a CommandReceiver as
 * ICommandReceiver in either case. The send interval and the ping switch reach the queue through a
 * callback that is handed over with its binding.
 */
#include "framework/backend/sync/server_sync_installer.h"

#include "framework/backend/sync/command_receiver.h"
#include "framework/backend/sync/local_command_queue.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void ServerSyncInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("ignoreResponses", &SettingsData::IgnoreResponses)
      .Field("sendInterval", &SettingsData::SendInterval)
      .Field("maxOutOfSyncInterval", &SettingsData::MaxOutOfSyncInterval)
      .Field("pingEnabled", &SettingsData::PingEnabled);
}

void ServerSyncInstaller::InstallBindings(IBindingContainer& container) {
  // The callback holds its own copy, so later changes to Settings do not reach the queue.
  const auto setUp = [settings = Settings](IResolutionContainer&, ICommandQueue& queue) {
    queue.SetSendInterval(settings.SendInterval);
    queue.SetPingEnabled(settings.PingEnabled);
  };
  if (Settings.UseEmpty) {
    Bind<ICommandQueue>(container).ToSingle<LocalCommandQueue>(setUp);
  }
  Bind<IDisposable>(container).ToLookup<ICommandQueue>();
  Bind<ICommandReceiver>(container).ToSingle<CommandReceiver>();
}

}  // namespace Veltrane
