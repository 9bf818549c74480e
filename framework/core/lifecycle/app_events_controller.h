#pragma once

#include "engine/scene/component.h"

namespace Veltrane {

class IAppEventsInternal;

/// Turns the platform's notifications into application events.
class AppEventsController : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<AppEventsController>& type);

  IAppEventsInternal* Events = nullptr;  // set by the installer, before the first notification
};

/// Follows the engine's own pause and quit notifications.
class EnjinAppEventsController final : public AppEventsController {
 public:
  static void Describe(Engine::TypeBuilder<EnjinAppEventsController>& type);

 protected:
  void OnPause(bool paused) override;
  void OnQuit() override;
};

}  // namespace Veltrane
