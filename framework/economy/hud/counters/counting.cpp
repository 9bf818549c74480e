/*
 * Provides the two stages of a delayed count as routines: a wait that a release or a time limit
 * ends, and a count that shows one number a frame.
 */
#include "framework/economy/hud/counters/counting.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/loop.h"
#include "engine/motion/animation/tween_animation.h"
#include "framework/ui/widgets/ui_glow_control.h"

namespace Veltrane {

Engine::Routine CountingTrigger::Wait() {
  // Set anew by each wait, so a Release that came earlier does not shorten this one.
  _waitForCountingTrigger = true;
  for (float time = 0; _waitForCountingTrigger && time < _maxAnimationTriggerWait; time += Engine::Time::Delta()) {
    co_yield Engine::Routine::NextFrame{};
  }
}

void CountingTrigger::Release() {
  _waitForCountingTrigger = false;
  for (const auto& tween : _countingFeedbacks) {
    if (tween) tween->Play();
  }
  if (_uiGlow) _uiGlow->PlayGlow();
}

Engine::Routine CountAlong(Engine::Curve curve, std::int64_t start, std::int64_t end,
                           Engine::Callback<void(std::int64_t)> show) {
  for (float time = 0; time < curve.Duration(); time += Engine::Time::Delta()) {
    // A long double holds every amount exactly; a float would count large ones in jumps, and backwards.
    const long double share = std::clamp(curve.Evaluate(time), 0.0f, 1.0f);
    // From 100 to 200, a share of 0.25 shows 125. A curve without duration shows nothing, so the
    // caller has to show the end itself.
    show(std::llrint(std::lerp(static_cast<long double>(start), static_cast<long double>(end), share)));
    co_yield Engine::Routine::NextFrame{};
  }
}

}  // namespace Veltrane
