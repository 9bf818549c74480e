#pragma once

#include <optional>

#include "engine/frame/task.h"

namespace Veltrane {

/// Helpers for the cancellation source of a service's current work.
class CancellationTokenUtils {
 public:
  using Source = std::optional<Engine::CancellationSource>;
  /// Cancels and drops it.
  static void Release(Source& source) {
    if (Source released = std::exchange(source, std::nullopt)) released->Cancel();
  }
  /// Cancels it and creates a new one.
  static void Refresh(Source& source) {
    Release(source);
    source.emplace();
  }
};

}  // namespace Veltrane
