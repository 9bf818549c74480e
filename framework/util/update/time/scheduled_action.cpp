#include "framework/util/update/time/scheduled_action.h"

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
  const auto kept = weak_from_this().lock();  // its owner may drop it in the action
  const Engine::Action action = _action;      // it may dispose this object; then there is nothing left to count
  action();
  if (_currentIterations >= 1 && --_currentIterations == 0) Stop();
}

}  // namespace Veltrane
