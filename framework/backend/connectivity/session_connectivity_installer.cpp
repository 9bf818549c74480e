/*
 * Puts the connectivity classes into the container and starts two of them. The tracker, the
 * service and the ping are each bound once as themselves, and their interfaces are lookups of
 * those bindings, so users of different interfaces share one object. The values in Settings travel
 * into the service and the ping through the setup functions given with their bindings.
 * InstallBindings has to come first, since Initialize resolves what it has bound.
 */
#include "framework/backend/connectivity/session_connectivity_installer.h"

#include "framework/backend/connectivity/connectivity_ping.h"
#include "framework/backend/connectivity/connectivity_service.h"
#include "framework/backend/connectivity/connectivity_tracker.h"
#include "framework/backend/rpc/grpc_bindings.h"
#include "framework/backend/rpc/service_clients.h"

namespace Veltrane {

void SessionConnectivityInstaller::StandalonePingData::Describe(Engine::TypeBuilder<StandalonePingData>& type) {
  type.Field("interval", &StandalonePingData::Interval).Field("timeout", &StandalonePingData::Timeout);
}

void SessionConnectivityInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("allowOfflineSessions", &SettingsData::AllowOfflineSessions)
      .Field("allowFirstSessionOffline", &SettingsData::AllowFirstSessionOffline)
      .Field("offlineSessionTimeout", &SettingsData::OfflineSessionTimeout)
      .Field("standalonePing", &SettingsData::StandalonePing);
}

void SessionConnectivityInstaller::InstallBindings(IBindingContainer& container) {
  Bind<ConnectivityTracker>(container).ToSingle<ConnectivityTracker>();
  Bind<IConnectivityTracker>(container).ToLookup<ConnectivityTracker>();

  // The lambda captures a copy of Settings, so a change to Settings after this call no longer
  // reaches the service.
  Bind<ConnectivityService>(container).ToSingle<ConnectivityService>(
      [settings = Settings](IResolutionContainer&, ConnectivityService& service) {
        service.AllowOfflineSession = settings.AllowOfflineSessions;
        service.AllowFirstSessionOffline = settings.AllowFirstSessionOffline;
        service.OfflineSessionTimeout = settings.OfflineSessionTimeout;
      });
  Bind<ISessionWatcher>(container).ToLookup<ConnectivityService>();
  Bind<IConnectivityWatcher>(container).ToLookup<ConnectivityService>();
  Bind<ILoginErrorPreprocessor>(container).ToLookup<ConnectivityService>();

  BindGrpcClient<PingServiceClient>(container);
  // Copies just the ping part of the settings; left at their defaults, they give an interval of 10
  // and a timeout of 5.
  Bind<ConnectivityPing>(container).ToSingle<ConnectivityPing>(
      [settings = Settings.StandalonePing](IResolutionContainer&, ConnectivityPing& ping) {
        ping.Interval = settings.Interval;
        ping.Timeout = settings.Timeout;
      });
  Bind<IConnectivityChecker>(container).ToLookup<ConnectivityPing>();
  Bind<IDisposable>(container).ToLookup<ConnectivityPing>();
  // Binds this very object, so the container calls Initialize on the installer that was
  // configured.
  Bind<IInitializable>(container).ToInstance(this);
}

void SessionConnectivityInstaller::Initialize(IResolutionContainer& container) {
  // The tracker starts before the service; the interface leads to the same ConnectivityTracker
  // that is bound above.
  Resolve<IConnectivityTracker>(container)->Start();
  Resolve<ConnectivityService>(container)->Start();
}

}  // namespace Veltrane
