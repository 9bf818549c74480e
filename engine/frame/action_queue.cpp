/*
 * Queues actions under a lock but runs them outside it, so an action may itself call Add without a
 * deadlock.
 */
#include "engine/frame/action_queue.h"

namespace Engine {

void ActionQueue::Add(Action action) {
  if (!action) return;
  std::lock_guard guard(_lock);
  _actions.push_back(std::move(action));
  _count = _actions.size();
}

std::vector<std::exception_ptr> ActionQueue::Run() {
  std::vector<std::exception_ptr> failures;
  if (IsEmpty()) return failures;
  std::vector<Action> taken;
  {
    std::lock_guard guard(_lock);
    taken.swap(_actions);
    _count = 0;
  }
  for (const Action& action : taken) {
    try {
      action();
    } catch (...) {
      failures.push_back(std::current_exception());
    }
  }
  return failures;
}

void ActionQueue::Clear() {
  // Declared before the guard, so the actions taken are destroyed after the lock is released.
  std::vector<Action> taken;
  std::lock_guard guard(_lock);
  taken.swap(_actions);
  _count = 0;
}

}  // namespace Engine
