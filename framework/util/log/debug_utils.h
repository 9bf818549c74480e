#pragma once

#include "engine/device/device.h"

namespace Veltrane {

class DebugUtils {
 public:
  static bool IsDebugBuild() { return Engine::Device::Get().IsDebugBuild; }
  static constexpr bool IsAdminPanelBuild = false;
  /// Called after a caught failure was logged: the place for a breakpoint.
  static void Stop() {}
};

}  // namespace Veltrane
