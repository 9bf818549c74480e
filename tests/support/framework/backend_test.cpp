#include "tests/support/framework/backend_test.h"

#include <thread>

#include "engine/device/device.h"
#include "engine/files/resources.h"
#include "framework/backend/backend_settings.h"
#include "framework/backend/login/contracts.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/rpc/interceptors/grpc_interceptor.h"
#include "framework/core/appevents/restarter.h"
#include "framework/types.h"
#include "framework/util/time/time_utils.h"

namespace Testing {

using namespace Veltrane;

namespace {

struct Impatience final : GRPCInterceptor {
  GRPCInterceptorPriorities Priority() const override { return GRPCInterceptorPriorities::Default; }
  void OnCallStart(const CallData&, CallContext& context) override {
    // Erasing comes first, so one call uses up the entry even if it has no deadline to shorten. A
    // timeout of 0 is left alone.
    if (SilentMethods->erase(context.Method.Name) > 0 && context.Options.Timeout > 0) context.Options.Timeout = 0.1f;
  }
  std::set<std::string>* SilentMethods = nullptr;
};

struct StandIns final : Engine::Object, IInstaller, IRestarter {
  void InstallBindings(IBindingContainer& container) override {
    Bind<IRestarter>(container).ToInstance(this);
    Bind<GRPCInterceptor>(container).ToInstance(Calls);
    if (Bindings) Bindings(container);
  }
  void RestartGame() override {
    ++*Restarts;
    Services::Get().Resolve<IAppEventsInternal>()->TriggerGameWillRestart();
  }
  std::function<void(IBindingContainer&)> Bindings;
  int* Restarts = nullptr;
  std::shared_ptr<Impatience> Calls = std::make_shared<Impatience>();
};

}  // namespace

BackendTest::BackendTest() {
  Veltrane::RegisterTypes();
  Engine::Device::Get().SetReachability(Engine::Reachability::LocalNetwork);
  Content("installers/GlobalDependencyConfigurer.json", R"({ "installers": [
    { "class": "BaseInstaller", "isGlobal": true }, { "class": "StorageInstaller", "isGlobal": true },
    { "class": "HardwareInstaller", "isGlobal": true }, { "class": "AppEventsInstaller", "isGlobal": true } ] })");
  Server.Start();
}

BackendTest::~BackendTest() {
  // The services hold pointers to members of this fixture, so they must go before those members
  // do.
  Services::ResetStatics();
  TimeUtils::SetOffset({});
}

void BackendTest::Start(const std::string& services, const std::string& extensions) {
  Services::ResetStatics();
  Engine::Resources::Get().Refresh();
  BackendSettings::Read(Server.WriteSettings(Folder, services, extensions))
      ->ReplaceLocalInstallers(GlobalDependencyConfigurer::Load()->Installers);
  const auto standIns = std::make_shared<StandIns>();
  // Copied here, so a change to Bindings takes effect at the next Start. The two pointers below
  // refer to the fixture, so counts and silenced methods outlast a restart of the services.
  standIns->Bindings = Bindings;
  standIns->Restarts = &Restarts;
  standIns->Calls->SilentMethods = &_silentMethods;
  Services::SetupInstance({standIns});
}

std::string BackendTest::LogIn() {
  // Shared with the callback, which may still run after Await has given up and this method has
  // returned. Unset means no answer yet; an empty text means success.
  const auto outcome = std::make_shared<std::optional<std::string>>();
  Get<ILoginService>().Login([outcome](const Error* error) {
    const Rpc::Error* cause = ErrorExtensions::RpcError(error);
    *outcome = cause ? ErrorExtensions::CaseName(*cause) : "";
  });
  if (!Await([&] { return outcome->has_value(); })) return "no outcome";
  if (*outcome == "") AppEvents().TriggerGameWasLoaded();
  return **outcome;
}

void BackendTest::Silence(const std::string& method) {
  _silentMethods.insert(method);
  // Both halves are needed: the server withholds its answer, and the interceptor cuts the client's
  // deadline to a tenth of a second.
  Server.Script(method, {.Delay = RpcServer::Silence});
}

bool BackendTest::Await(const std::function<bool()>& condition) {
  // Real time, because the frames below take no game time. A condition that already holds returns
  // at once, without a frame.
  const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (!condition()) {
    if (std::chrono::steady_clock::now() > limit) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    Loop->Step(0);
  }
  return true;
}

}  // namespace Testing
