#include "tests/support/framework/backend_test.h"

#include <thread>

#include "engine/device/device.h"
#include "engine/files/resources.h"
#include "framework/backend/backend_settings.h"
#include "framework/backend/login/contracts.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/core/appevents/restarter.h"
#include "framework/types.h"
#include "framework/util/time/time_utils.h"

namespace Testing {

using namespace Veltrane;

namespace {

struct StandIns final : Engine::Object, IInstaller, IRestarter {
  static void Describe(Engine::TypeBuilder<StandIns>&) {}
  void InstallBindings(IBindingContainer& container) override {
    Bind<IRestarter>(container).ToInstance(this);
    if (Bindings) Bindings(container);
  }
  void RestartGame() override {
    ++*Restarts;
    Services::Get().Resolve<IAppEventsInternal>()->TriggerGameWillRestart();
  }
  std::function<void(IBindingContainer&)> Bindings;
  int* Restarts = nullptr;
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
  Services::ResetStatics();
  TimeUtils::SetOffset({});
}

void BackendTest::Start(const std::string& services, const std::string& extensions) {
  Services::ResetStatics();
  Engine::Resources::Get().Refresh();
  BackendSettings::Read(Server.WriteSettings(Folder, services, extensions))
      ->ReplaceLocalInstallers(GlobalDependencyConfigurer::Load()->Installers);
  const auto standIns = std::make_shared<StandIns>();
  standIns->Bindings = Bindings;
  standIns->Restarts = &Restarts;
  const std::shared_ptr<IInstaller> installers[] = {standIns};
  Services::SetupInstance(installers);
}

std::string BackendTest::LogIn() {
  const auto outcome = std::make_shared<std::optional<std::string>>();
  Get<ILoginService>().Login([outcome](const Error* error) {
    const Rpc::Error* cause = ErrorExtensions::RpcError(error);
    *outcome = cause ? ErrorExtensions::CaseName(*cause) : "";
  });
  if (!Await([&] { return outcome->has_value(); })) return "no outcome";
  if (*outcome == "") AppEvents().TriggerGameWasLoaded();
  return **outcome;
}

bool BackendTest::Await(const std::function<bool()>& condition) {
  const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (!condition()) {
    if (std::chrono::steady_clock::now() > limit) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    Loop->Step(0);
  }
  return true;
}

}  // namespace Testing
