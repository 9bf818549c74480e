/*
 * Lets a test wait for something outside the frame loop and start the services afresh midway.
 */
#include "tests/support/framework/platform_test.h"

#include <thread>

namespace Testing {

void StepUntil(Engine::Loop& loop, const std::function<bool()>& isDone) {
  using namespace std::chrono_literals;
  const auto end = std::chrono::steady_clock::now() + 30s;
  while (!isDone()) {
    if (std::chrono::steady_clock::now() > end) throw std::runtime_error("What the test waits for never came");
    // Real time has to pass too: a server's answer comes from another thread, and each step counts
    // as only 1/60 s.
    std::this_thread::sleep_for(1ms);
    loop.Step(1.0 / 60);
  }
}

void PlatformTest::Restart(Lines installerPaths, std::vector<std::shared_ptr<Veltrane::IInstaller>> installers) {
  Veltrane::Services::ResetStatics();
  for (const char* name : {"storage", "hardware", "app_events", "http_client", "backend_environments"}) {
    installerPaths.push_back(std::string("installers/") + name);
  }
  Boot(installerPaths, std::move(installers));
}

}  // namespace Testing
