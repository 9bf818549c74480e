/*
 * Carries cancellation and completion from whoever causes them to whoever registered. Both use one
 * pattern: callbacks are collected under a lock, the first outcome swaps the list out, and they
 * run on the calling thread once the lock is released. A coroutine waits in the same way, with a
 * Resumption as its continuation.
 */
#include "engine/frame/task.h"

#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/object/failure.h"

namespace Engine {

void CancellationToken::Register(Action callback) const {
  if (!_state) return;
  {
    std::lock_guard guard(_state->Lock);
    if (!_state->Cancelled) {
      _state->Callbacks.push_back(std::move(callback));
      return;
    }
  }
  // Outside the lock, since the callback may call Unregister, which takes the same mutex.
  callback();
}

void CancellationToken::Unregister(const Action& callback) const {
  if (!_state) return;
  std::lock_guard guard(_state->Lock);
  std::erase(_state->Callbacks, callback);
}

void CancellationSource::Cancel() {
  std::vector<Action> callbacks;
  {
    std::lock_guard guard(_token._state->Lock);
    // A second Cancel finds true here and returns, so no callback runs twice.
    if (_token._state->Cancelled.exchange(true)) return;
    callbacks.swap(_token._state->Callbacks);
  }
  FirstFailure failure;
  for (const Action& callback : callbacks) failure.Guard(callback);
  failure.Rethrow();
}

TaskState::TaskState() = default;

TaskState::~TaskState() {
  if (_status != TaskStatus::Failed || _isObserved) return;
  if (Loop::IsPlaying()) Console::Error("A task that nobody awaited failed: " + Engine::Failure(_failure).ToString());
}

std::exception_ptr TaskState::Failure() const {
  switch (Status()) {
    case TaskStatus::Failed:
      // Asking for the failure counts as handling it, and the destructor then logs nothing.
      _isObserved = true;
      return _failure;
    case TaskStatus::Cancelled:
      return std::make_exception_ptr(TaskCancelled());
    default:
      return nullptr;
  }
}

void TaskState::OnCompleted(Action continuation) {
  _isObserved = true;
  {
    std::lock_guard guard(_lock);
    if (!IsDone()) {
      _continuations.push_back(std::move(continuation));
      return;
    }
  }
  continuation();
}

bool TaskState::Complete(TaskStatus status, std::exception_ptr failure, const std::function<void()>& keep) {
  std::vector<Action> continuations;
  {
    std::lock_guard guard(_lock);
    if (IsDone()) return false;
    // The value and the failure are stored before _status changes, because Status reads without
    // the lock.
    if (keep) keep();
    _failure = std::move(failure);
    _status = status;
    continuations.swap(_continuations);
  }
  for (const Action& continuation : continuations) {
    try {
      continuation();
    } catch (...) {  // one that fails must not keep the others waiting
      Console::Exception(std::current_exception());
    }
  }
  return true;
}

void Resumption::After(std::shared_ptr<TaskState> task, std::coroutine_handle<> coroutine, Life owner) {
  // The continuation owns the coroutine: dropped without being run, it destroys it.
  task->OnCompleted([resumption = std::make_shared<Resumption>(coroutine, std::move(owner))]() mutable {
    Schedule(std::move(resumption));
  });
}

}  // namespace Engine
