#pragma once

#include "engine/frame/clock.h"

namespace Engine {
class Loop;
}

namespace Zelkin {

/// Runs frames in real time, no faster than the target frame rate, so that the game does not take the whole processor.
class FramePacer {
 public:
  /// Runs a frame and waits until the next one is due.
  void Step(Engine::Loop& loop);
  /// The time since the last frame does not count.
  void Restart() { _lastStart = Engine::Clock::Seconds(); }

 private:
  double _lastStart = Engine::Clock::Seconds();
};

}  // namespace Zelkin
