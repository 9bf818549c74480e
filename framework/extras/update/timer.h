#pragma once

#include <algorithm>
#include <memory>

#include "framework/extras/update/game_time.h"

namespace Veltrane {

/// A countdown. An unstarted timer counts as finished, a cancelled one as neither waiting nor finished.
class Timer {
 public:
  /// `gameTime` must outlive the timer; null means the engine's clock.
  explicit Timer(const IGameTime* gameTime = nullptr) : _gameTime(gameTime) {}

  bool IgnoreTimeScale = false;

  void Wait(float waitTime) {
    _startTime = GetCurrentTime();
    _endTime = _startTime + waitTime;
    _isCanceled = false;
  }
  void Cancel() { _isCanceled = true; }
  /// A cancelled timer stays cancelled.
  void Reset() { _startTime = _endTime = 0; }

  bool IsWaiting() const { return !_isCanceled && GetCurrentTime() < _endTime; }
  bool IsFinished() const { return !_isCanceled && GetCurrentTime() >= _endTime; }
  float Duration() const { return _endTime - _startTime; }
  /// The elapsed time, in seconds and as a fraction from 0 to 1.
  float Delta() const { return std::max(GetCurrentTime() - _startTime, 0.0f); }
  float DeltaNormalized() const { return std::clamp(Delta() / Duration(), 0.0f, 1.0f); }

  float GetCurrentTime() const {
    static const EnjinGameTime engineTime;
    const IGameTime& time = _gameTime ? *_gameTime : engineTime;
    return IgnoreTimeScale ? time.UnscaledTime() : time.Time();
  }

 private:
  float _startTime = 0;
  float _endTime = 0;
  bool _isCanceled = false;
  const IGameTime* _gameTime;
};

}  // namespace Veltrane
