#pragma once

#include "engine/frame/loop.h"
#include "engine/input/input.h"

namespace Veltrane {

class TouchExtension {
 public:
  /// The touch's movement, scaled to the duration of one frame.
  static Engine::Vec2 NormalizedDeltaPosition(const Engine::Touch& touch) {
    return touch.DeltaTime > 0 ? touch.Delta * (Engine::Time::Delta() / touch.DeltaTime) : touch.Delta;
  }
};

}  // namespace Veltrane
