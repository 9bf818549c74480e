#pragma once

#include "framework/core/base/disposable.h"

namespace Veltrane {

/// Held around work that should be allowed to finish when the game goes to the background. Only iOS needs to be asked.
class BackgroundTask final : public IDisposable {
 public:
  void Dispose() override {}
};

}  // namespace Veltrane
