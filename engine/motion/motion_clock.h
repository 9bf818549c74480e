#pragma once

#include "engine/frame/loop.h"

namespace Engine {

/// The per-frame time step of an animation. It is 0 in the frame of Start, so that this frame shows the start value.
class MotionClock {
 public:
  void Start() { _since = Time::FrameCount(); }
  float Passed(bool unscaled = false) const {
    if (_since == Time::FrameCount()) return 0;
    return unscaled ? Time::UnscaledDelta() : Time::Delta();
  }

 private:
  int _since = 0;
};

}  // namespace Engine
