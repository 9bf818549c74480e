#pragma once

#include <string>

#include "framework/core/lifecycle/app_events_controller.h"

namespace Veltrane {

/// Follows the status messages of the native iOS plug-in, which calls on the main thread.
class IosAppEventsController final : public AppEventsController {
 public:
  enum class Status { FIRSTBOOT, ACTIVE, BACKGROUND, WILLGOBACKGROUND, WILLGOFOREGROUND, MEMORYWARNING, UPDATEDSOURCE };

  /// The name of the native plug-in, and of its callback interface.
  static constexpr const char* Plugin = "QVEnjinAppEvents";

  static void Describe(Engine::TypeBuilder<IosAppEventsController>& type);

 protected:
  void OnAwake() override;

 private:
  class StatusListener;
  void OnStatusReceived(const std::string& message);

  Status _previousStatus = Status::FIRSTBOOT;
};

void Describe(Engine::EnumBuilder<IosAppEventsController::Status>& values);

}  // namespace Veltrane
