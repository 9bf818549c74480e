#pragma once

#include <functional>

#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "tests/support/framework/screen_test.h"

namespace Testing {

using Lines = std::vector<std::string>;

/// Steps frames until something outside the game has happened, such as a server's answer. Throws after 30 seconds.
void StepUntil(Engine::Loop& loop, const std::function<bool()>& isDone);

/// The platform services without the game.
class PlatformTest : public ScreenTest {
 protected:
  /// Stops the running services without the quit event, as if the process were killed. Then runs the given and named
  /// installers, plus those that the platform services depend on.
  void Restart(Lines installerPaths = {}, std::vector<std::shared_ptr<Veltrane::IInstaller>> installers = {});

  template <class T>
  static T& Get(Veltrane::Tag tag = {}) {
    return *Veltrane::Services::Get().Resolve<T>(std::move(tag));
  }
  static Veltrane::IAppEventsInternal& Events() {
    return dynamic_cast<Veltrane::IAppEventsInternal&>(Get<Veltrane::IAppEvents>());
  }
};

}  // namespace Testing
