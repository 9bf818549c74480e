/*
 * Assembles a backend that needs no server. The larger parts come from their usual installers,
 * switched to their empty variants, while the call invoker, request context and connectivity are
 * bound directly.
 */
#include "framework/backend/local_backend_installer.h"

#include "framework/backend/connectivity/local_connectivity.h"
#include "framework/backend/crash/crash_installer.h"
#include "framework/backend/events/server/server_events_installer.h"
#include "framework/backend/login_installer.h"
#include "framework/backend/push/pellor_installer.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/unavailable_call_invoker.h"
#include "framework/backend/sync/server/server_sync_installer.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

namespace {
// Works for any installer whose Settings have a UseEmpty flag. The flag is set before Install, so
// that the installer finds it when it makes its bindings.
template <class Sub>
void InstallEmpty(IBindingContainer& container) {
  const auto installer = std::make_shared<Sub>();
  installer->Settings.UseEmpty = true;
  container.Install(installer);
}
}  // namespace

void LocalBackendInstaller::Describe(Engine::TypeBuilder<LocalBackendInstaller>& type) {
  type.Base<Installer>().Mark(InstallerUsage{InstallerOptions::GlobalByDefault}).Mark(InstallerCategory{"Core"});
}

void LocalBackendInstaller::InstallBindings(IBindingContainer& container) {
  InstallEmpty<LoginInstaller>(container);
  InstallEmpty<ServerSyncInstaller>(container);
  InstallEmpty<ServerEventsInstaller>(container);
  InstallEmpty<CrashInstaller>(container);
  InstallEmpty<PellorInstaller>(container);

  BindDefault<CallInvoker>(container).ToSingle<UnavailableCallInvoker>();
  // Still needed without a server, since classes such as UserDirectory require a request context.
  Bind<IGRPCRequestContext>(container).ToSingle<GRPCRequestContext>();

  // Bound once under its own type, so that the two lookups below lead to the same object and both
  // watchers share one state.
  Bind<LocalConnectivity>(container).ToSingle<LocalConnectivity>();
  BindDefault<ISessionWatcher>(container).ToLookup<LocalConnectivity>();
  BindDefault<IConnectivityWatcher>(container).ToLookup<LocalConnectivity>();
}

}  // namespace Veltrane
