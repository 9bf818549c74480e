#pragma once

#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Held during work that should finish even if the game goes to the background. Only iOS needs it; a no-op here.
class BackgroundTask final : public IDisposable {
 public:
  void Dispose() override {}
};

}  // namespace Veltrane
