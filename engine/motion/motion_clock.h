#pragma once

#include "engine/frame/loop.h"

namespace Engine {

/// How long something that moves by itself moves on in each frame. What is set going begins in that very frame: there
/// it stands at its start, and moves on from the next frame.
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
