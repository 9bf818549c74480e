#pragma once

#include <vector>

#include "engine/motion/curve.h"
#include "engine/scene/component.h"

namespace Engine {
class TweenAnimation;
}

namespace Veltrane {

class UiGlowControl;

/// How a counter holds back a gain until its first particle arrives. A member of the counter, described with it.
class CountingTrigger {
 public:
  template <class View>
  static void DescribeIn(Engine::TypeBuilder<View>& type, CountingTrigger View::*trigger) {
    type.Field("countingFeedbacks", trigger, &CountingTrigger::_countingFeedbacks)
        .Field("uiGlow", trigger, &CountingTrigger::_uiGlow)
        .Field("maxAnimationTriggerWait", trigger, &CountingTrigger::_maxAnimationTriggerWait);
  }

  /// Until Release, or for the longest wait.
  Engine::Routine Wait();
  /// Also plays the tweens and the glow.
  void Release();

 private:
  std::vector<Engine::Ref<Engine::TweenAnimation>> _countingFeedbacks;
  Engine::Ref<UiGlowControl> _uiGlow;
  float _maxAnimationTriggerWait = 1;
  bool _waitForCountingTrigger = false;
};

/// Shows a number a frame on the way from one amount to another, along a curve of 0 to 1 over seconds; never the end itself.
Engine::Routine CountAlong(Engine::Curve curve, std::int64_t start, std::int64_t end,
                           Engine::Callback<void(std::int64_t)> show);

}  // namespace Veltrane
