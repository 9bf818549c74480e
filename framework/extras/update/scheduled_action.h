#pragma once

#include "engine/object/callback.h"
#include "framework/util/types/disposable.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

/// An action that the scheduler calls every frame or at an interval, a set number of times or until stopped.
///
///   _refresh = std::make_shared<ScheduledAction>(_scheduler, Method<&Presence::Refresh>(this));
///   _refresh->Start(10);
class ScheduledAction final : public Engine::Object, public IUpdateable, public IDisposable {
 public:
  /// With 0 iterations it repeats until stopped.
  ScheduledAction(IUpdateScheduler* scheduler, Engine::Action action, int iterations = 0)
      : _action(std::move(action)), _scheduler(scheduler), _iterations(iterations) {}

  /// Restarts if it is running. Without an interval it runs every frame, in unscaled game time.
  void Start(float interval = 0, UpdateableTimeMode mode = UpdateableTimeMode::GameTimeUnscaled);
  void Stop();
  /// Stops it permanently.
  void Dispose() override;

  void Update() override;

 private:
  Engine::Action _action;
  IUpdateScheduler* _scheduler;
  bool _started = false;
  int _iterations;
  int _currentIterations = 0;
};

}  // namespace Veltrane
