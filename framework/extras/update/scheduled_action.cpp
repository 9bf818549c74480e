#include "framework/extras/update/scheduled_action.h"

#include <stdexcept>

namespace Veltrane {

void ScheduledAction::Start(float interval, UpdateableTimeMode mode) {
  if (!_scheduler) throw std::logic_error("A disposed action cannot be started");
  if (_started) Stop();
  _started = true;
  _currentIterations = _iterations;
  if (interval > 0) {
    _scheduler->Add(this, mode, interval);
  } else {
    _scheduler->Add(this);
  }
}

void ScheduledAction::Stop() {
  _started = false;
  if (_scheduler) _scheduler->Remove(this);
}

void ScheduledAction::Dispose() {
  if (_started) Stop();
  _action = nullptr;
  _scheduler = nullptr;
}

void ScheduledAction::Update() {
  const auto kept = weak_from_this().lock();  // the action may release this object
  const Engine::Action action = _action;      // a copy: the action may dispose this object
  action();
  if (_currentIterations >= 1 && --_currentIterations == 0) Stop();
}

}  // namespace Veltrane
