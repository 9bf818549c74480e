#pragma once

#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/util/error/error.h"
#include "tests/support/engine_test.h"
#include "tests/support/framework/backend_server.h"

namespace Testing {

/// The framework's backend services, without a game, talking to a running BackendServer.
///
///   Start();
///   LogIn();
///   Get<ICommandQueue>().Send();
///   Frames();   // a frame waits a little for unary calls; Await waits for anything
class BackendTest : public EngineTest {
 protected:
  BackendTest();
  ~BackendTest() override;

  /// Sets up the services, restarting them if running. The arguments are those of BackendServer::WriteSettings.
  void Start(const std::string& services = "{}", const std::string& extensions = "[]");
  /// Logs in, and raises GameWasLoaded on success. Returns the error kind; empty for success.
  std::string LogIn();
  /// Steps frames that take no game time, until the condition holds; false after 20 real seconds.
  [[nodiscard]] bool Await(const std::function<bool()>& condition);

  /// The next call of this method is never answered. Here it runs into its deadline soon, if it has one.
  void Silence(const std::string& method);

  template <class Service>
  static Service& Get() {
    Service* service = Veltrane::Services::Get().Resolve<Service>();
    if (!service) throw std::logic_error(Engine::NameOf<Service>() + " is not bound");
    return *service;
  }
  static Veltrane::IAppEventsInternal& AppEvents() { return Get<Veltrane::IAppEventsInternal>(); }

  BackendServer Server;
  /// Called by Start before the global installers, for stand-ins and listeners.
  std::function<void(Veltrane::IBindingContainer&)> Bindings;
  /// Counts restarts, which only raise their event here.
  int Restarts = 0;

 private:
  std::set<std::string> _silentMethods;
};

}  // namespace Testing
