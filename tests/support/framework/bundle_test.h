#pragma once

#include <chrono>
#include <thread>

#include "engine/draw/render/view.h"
#include "engine/files/download_cache.h"
#include "engine/files/resources.h"
#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/assets/bundles/asset_bundle_manager_installer.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/core/services/base_installer.h"
#include "framework/core/services/services.h"
#include "framework/data/attr/json_attr_parser.h"
#include "tests/support/http_server.h"
#include "tests/support/ui_test.h"

namespace Testing {

struct FakeNetwork : Engine::Object, Veltrane::IConnectivityWatcher, Veltrane::ISessionWatcher {
  Veltrane::ConnectivityStatus Connectivity() const override {
    return IsOffline ? Veltrane::ConnectivityStatus::Disconnected : Veltrane::ConnectivityStatus::Connected;
  }
  Veltrane::SessionMode Session() const override {
    return IsOffline || !HasBackend ? Veltrane::SessionMode::Offline : Veltrane::SessionMode::Online;
  }
  Engine::Event<Veltrane::ConnectivityStatus>& ConnectivityChange() override { return ConnectivityChanged; }
  Engine::Event<Veltrane::SessionMode>& SessionChange() override { return SessionChanged; }
  void Reconnect() override {}
  void RestartIfNeeded() override {}
  bool IsOffline = false;
  bool HasBackend = true;  // without one there is no session, and no connection is missed
  Engine::Event<Veltrane::ConnectivityStatus> ConnectivityChanged;
  Engine::Event<Veltrane::SessionMode> SessionChanged;
};

/// The bundle client with the game's shipped bundles, and a server on loopback.
struct BundleTest : UiTest {
  struct NetworkInstaller : Veltrane::IInstaller {
    std::shared_ptr<FakeNetwork> Network;
    void InstallBindings(Veltrane::IBindingContainer& container) override {
      Veltrane::Bind<Veltrane::IConnectivityWatcher>(container).ToInstance(Network);
      Veltrane::Bind<Veltrane::ISessionWatcher>(container).ToInstance(Network);
    }
  };

  BundleTest() {
    const Engine::Path shipped = Engine::Paths::Content();
    for (const char* file : {"templates/Spinner.json", "pictures/spinner.svg"}) {
      Content(file, *Engine::ReadFile(shipped / file));
    }
    Content("installers/GlobalDependencyConfigurer.json", "{}");
    Engine::View::Get().Resize(135, 292);

    auto bundles = std::make_shared<Veltrane::AssetBundleManagerInstaller>();
    bundles->Settings.IntegrationEndpoint.Url = Server.Url("");
    auto network = std::make_shared<NetworkInstaller>();
    network->Network = Network;
    Veltrane::Services::SetupInstance({std::make_shared<Veltrane::BaseInstaller>(), network, bundles});
    Client = Veltrane::Services::Get().Resolve<Veltrane::AssetBundleManager>();
    Client->Patience = 1e6;  // frames pass quicker than the server answers
  }
  ~BundleTest() override { Veltrane::Services::ResetStatics(); }

  /// Restarts the client, keeping only the download cache.
  void Restart(const std::string& url) {
    Client->Dispose();
    Client->Data.IntegrationEndpoint.Url = url;
    Client->SetScheduler(Veltrane::Services::Get().Resolve<Veltrane::IUpdateScheduler>());
    Client->Setup(Veltrane::EnvironmentType::Development);
  }

  static std::string Pack(const std::string& file, const std::string& content) {
    Engine::AssetBundleWriter writer;
    writer.Add(file, content);
    return writer.Finish();
  }
  /// The bundle of a picture that is 8 pixels wide.
  static std::string PackPicture(const std::string& name) {
    return Pack(name + ".png", Engine::Picture(8, 8, {1, 0, 0, 1}).EncodePng());
  }

  /// Hands the client a configuration with these catalogue rows.
  void Configure(const std::string& rows, const std::string& required = "") {
    Client->Init(Veltrane::JsonAttrParser::SimpleParse(R"({"config": {"bundle_data": {"bundle_data": [)" + rows +
                                                       R"(]}, "bundles_required": {"bundles_required": [)" + required +
                                                       "]}}}"));
  }
  /// Lists version 2 of a bundle, and sets the server's reply for it.
  void Offer(const std::string& bundle, HttpServer::Reply reply) {
    Server.Answer("/basegame/ios/2/" + bundle, {std::move(reply)});
    Configure(R"({"version": 2, "name": ")" + bundle + "\"}");
  }
  void OfferPicture(const std::string& name) { Offer(name + "_png", {200, PackPicture(name)}); }

  /// Steps frames while the server works. The limit only keeps a broken client from hanging the test.
  [[nodiscard]] bool Until(const std::function<bool()>& condition) {
    const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!condition()) {
      if (std::chrono::steady_clock::now() > limit) return false;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frames();
    }
    return true;
  }
  /// Steps frames until the client has been idle for a few.
  void Settle() {
    int idle = 0;
    ASSERT_TRUE(Until([&] { return (idle = Client->NumberOfInProgressOperations() ? 0 : idle + 1) > 4; }));
  }

  /// The problems in the log, as one text.
  std::string TakeLog() {
    std::string log;
    for (const std::string& line : TakeProblems()) log += line + '\n';
    return log;
  }

  HttpServer Server;
  std::shared_ptr<FakeNetwork> Network = std::make_shared<FakeNetwork>();
  Veltrane::AssetBundleManager* Client = nullptr;
};

inline testing::AssertionResult Mentions(const std::string& text, std::string_view part) {
  if (text.find(part) != std::string::npos) return testing::AssertionSuccess();
  return testing::AssertionFailure() << "\"" << part << "\" is not in:\n" << text;
}

}  // namespace Testing
