/*
 * Wires the RPC layer into the dependency container and brings up the backend channel.
 * InstallBindings only declares what can be resolved: the message descriptors with the JSON tools,
 * the connection manager, the call invoker and the interceptors. Initialize runs later with a
 * container that can resolve them. It checks the root certificate against its pinned hash, hands
 * the JSON tools to the exception helpers, publishes the proxy, and configures the manager before
 * it connects. Last it hooks into quitting, so that calls under way get a short time to end.
 */
#include "framework/backend/channel/grpc_installer.h"

#include <cstdlib>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/packet_service.pb.h"
#include "QV/Rpc/Tarquil/status_details.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/backend/channel/grpc_channel_settings_provider.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/protocol/protocol_json.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/rpc/grpc_bindings.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/interceptors/cancellation_token_grpc_interceptor.h"
#include "framework/backend/rpc/interceptors/session_interceptors.h"
#include "framework/backend/rpc/interceptors/stats_grpc_interceptor.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/environment/backend_environment.h"
#include "framework/platform/hardware/network_info.h"
#include "framework/util/crypto/cryptography_utils.h"
#include "framework/util/log/log.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

// The second binding looks up the first, so code that asks for the concrete type and code that
// collects every GRPCInterceptor get the same object.
template <class Interceptor>
void BindInterceptor(IBindingContainer& container) {
  Bind<Interceptor>(container).template ToSingle<Interceptor>();
  Bind<GRPCInterceptor>(container).ToLookup<Interceptor>();
}

// Brings http_proxy in line with the device's proxy. gRPC reads this variable when it sets up a
// channel, so this must run before Connect. Without a proxy the variable is removed, even if the
// process inherited it.
void PublishProxy(const std::optional<std::string>& proxy) {
  constexpr const char* kVariable = "http_proxy";
  const char* current = std::getenv(kVariable);
  // An unset variable matches only a missing proxy. If the variable is "x" and there is no proxy,
  // the empty optional equals no string, so the code goes on and unsets it.
  if (current ? proxy == current : !proxy) return;  // other threads may be reading the environment
  proxy ? setenv(kVariable, proxy->c_str(), 1) : unsetenv(kVariable);
}

// Makes a quit from the foreground pass through the going-to-background event first, so that its
// listeners can send their last data. The lambdas share the flag through a shared_ptr because they
// outlive this call.
void SendBeforeQuitting(IAppEventsInternal& events, IGRPCConnectionManager& manager) {
  const auto isAway = std::make_shared<bool>();  // a minimised game has sent and reported its leaving already
  events.WillGoBackground().Add([isAway] { *isAway = true; });
  events.WasOnBackground().Add([isAway] { *isAway = false; });
  events.ApplicationQuit().Add(AppMoment::PassBackground, Engine::Tied(Engine::Identity(&events), [&events, isAway] {
                                 if (!*isAway) events.TriggerWillGoBackground();
                               }));
  // One second is the upper limit, not a fixed delay: WaitForCalls returns sooner when the unary
  // calls have ended.
  events.ApplicationQuit().Add(AppMoment::AwaitCalls, Engine::Tied(Engine::Identity(&manager), [&manager] {
                                 manager.WaitForCalls(std::chrono::seconds(1));
                               }));
}

}  // namespace

void GRPCInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("rootCertificate", &SettingsData::RootCertificate)
      .Field("rootCertificateSHA256", &SettingsData::RootCertificateSHA256)
      .Field("domain", &SettingsData::Domain);
}

void GRPCInstaller::Describe(Engine::TypeBuilder<GRPCInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::GlobalByDefault})
      .Mark(InstallerCategory{"Core"})
      .Field("settings", &GRPCInstaller::Settings);
}

// A missing asset or empty text fails before anything is hashed. Line ends are unified first, so
// the same PEM saved with Windows line ends still matches the stored hash.
bool GRPCInstaller::HasValidCertificate() const {
  if (!Settings.RootCertificate || Settings.RootCertificate->Text.empty()) return false;
  return CryptographyUtils::SHA256(StringUtils::FixNewLines(Settings.RootCertificate->Text)) ==
         Settings.RootCertificateSHA256;
}

// The leading dot makes the match end at a label border. With the domain "b.c", "a.b.c" passes,
// while "ab.c" and the bare "b.c" do not.
bool GRPCInstaller::VerifyPeer(const std::string& targetName) const {
  return targetName.ends_with(Settings.Domain.starts_with('.') ? Settings.Domain : "." + Settings.Domain);
}

void GRPCInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);

  for (const auto* message :
       {Rpc::StatusDetails::descriptor(), Rpc::Error::descriptor(), Rpc::Packet::descriptor(),
        Rpc::CrossPromotion::descriptor(), Rpc::User_Login_GenericData_ChannelSettings::descriptor()}) {
    BindGrpcDescriptor(container, message);
  }
  BindGrpcTypeRegistry(container);
  BindGrpcJsonParser(container);
  BindGrpcJsonFormatter(container);

  // One manager serves under three types: its own, its interface and the disposables. The lookups
  // keep these from creating a second manager with a channel of its own.
  Bind<GRPCConnectionManager>(container).ToSingle<GRPCConnectionManager>();
  Bind<IGRPCConnectionManager>(container).ToLookup<GRPCConnectionManager>();
  BindDisposable(container, -2).ToLookup<GRPCConnectionManager>();
  Bind<GRPCChannelSettingsProvider>(container).ToSingle<GRPCChannelSettingsProvider>();
  Bind<IGRPCChannelSettingsProvider>(container).ToLookup<GRPCChannelSettingsProvider>();
  Bind<ILoginDataListener>(container).ToLookup<GRPCChannelSettingsProvider>();
  Bind<IGRPCRequestContext>(container).ToSingle<GRPCRequestContext>();
  Bind<GRPCCallInvoker>(container).ToSingle<GRPCCallInvoker>();
  Bind<CallInvoker>(container).ToLookup<GRPCCallInvoker>();

  BindInterceptor<StatsGRPCInterceptor>(container);
  BindInterceptor<UserSessionGRPCInterceptor>(container);
  BindInterceptor<CancellationTokenGRPCInterceptor>(container);
  // The disposable must be the very interceptor that the calls pass through, hence a lookup here
  // too.
  BindDisposable(container, -1).ToLookup<CancellationTokenGRPCInterceptor>();
  // Built by hand because its constructor takes a set of names, which BindInterceptor has no way
  // to pass.
  Bind<OfflineModeGRPCInterceptor>(container).ToMethod([] {
    return std::make_shared<OfflineModeGRPCInterceptor>(std::set<std::string>{"UnauthorizedTrack", "Ping"});
  });
  Bind<GRPCInterceptor>(container).ToLookup<OfflineModeGRPCInterceptor>();
}

void GRPCInstaller::Initialize(IResolutionContainer& container) {
  // Returns before the manager is even resolved, so with a bad certificate no connection is tried
  // while the loop is quitting.
  if (!HasValidCertificate()) {
    LogE(InvalidCertificateMessage);
    return Engine::Loop::Current().Quit();
  }
  RpcExceptionExtensions::SetJsonParser(*Resolve<ProtocolJsonParser>(container));
  RpcExceptionExtensions::SetJsonFormatter(*Resolve<ProtocolJsonFormatter>(container));
  PublishProxy(Resolve<INetworkInfo>(container)->Proxy());

  IGRPCConnectionManager& manager = *Resolve<IGRPCConnectionManager>(container);
  // Roots and callback count only from the next connect, so both must be set before Connect below.
  manager.SetRootCertificates(Settings.RootCertificate->Text);
  manager.SetVerifyPeerCallback(Engine::Method<&GRPCInstaller::VerifyPeer>(this));
  // The task that Connect returns is dropped on purpose: it may never end, and calls go to the new
  // channel without waiting for it.
  const Environment environment = Resolve<IBackendEnvironment>(container)->Environment();
  (void)manager.Connect(environment.Server, environment.UseTLS, environment.Port());
  SendBeforeQuitting(*Resolve<IAppEventsInternal>(container), manager);
}

}  // namespace Veltrane
