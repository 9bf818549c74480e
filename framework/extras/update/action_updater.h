#pragma once

#include "engine/math/random.h"
#include "engine/object/callback.h"

namespace Veltrane {

/// Calls an action periodically, at most once per Update; leftover time carries over. The first call comes at a random
/// time within the start delay, to spread many updaters across frames.
class ActionUpdater {
 public:
  static constexpr float kDefaultDelay = 1;  // seconds

  /// `freq` is the period, which is passed to the action.
  ActionUpdater(Engine::Callback<void(float)> action, float freq, float startDelay = kDefaultDelay)
      : _freq(freq), _action(std::move(action)) {
    _accTime = freq - static_cast<float>(Engine::Random::ForShow().Share()) * startDelay;
  }

  void Update(float dt) {
    _accTime += dt;
    Consume();
  }
  void Consume() {
    if (_accTime <= _freq) return;
    _accTime -= _freq;
    _action(_freq);
  }

 private:
  float _freq;
  float _accTime;
  Engine::Callback<void(float)> _action;
};

}  // namespace Veltrane
