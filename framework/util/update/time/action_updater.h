#pragma once

#include "engine/math/random.h"
#include "engine/object/callback.h"

namespace Veltrane {

/// Calls an action once a period, as long as someone updates it: once an update at most, the rest is carried over.
/// The first call comes at a random moment within the start delay, so that many of them do not fall into one frame.
class ActionUpdater {
 public:
  static constexpr float kDefaultDelay = 1;  // seconds

  /// The action is given the period.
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
