#pragma once

#include "engine/frame/loop.h"
#include "engine/input/input.h"

namespace Veltrane {

class TouchExtension {
 public:
  /// Its movement as if it had been reported exactly a frame ago.
  static Engine::Vec2 NormalizedDeltaPosition(const Engine::Touch& touch) {
    return touch.DeltaTime > 0 ? touch.Delta * (Engine::Time::Delta() / touch.DeltaTime) : touch.Delta;
  }
};

}  // namespace Veltrane
