/*
 * Runs the queued actions whenever its scheduler updates it, and publishes the instance that last
 * received a scheduler, so that other threads can reach it through Current.
 */
#include "framework/util/update/main_thread_action_dispatcher.h"

#include <mutex>

#include "framework/util/update/compound_exception.h"

namespace Veltrane {

namespace {
std::mutex lock;
std::weak_ptr<Engine::Object> current;
}  // namespace

void MainThreadActionDispatcher::Describe(Engine::TypeBuilder<MainThreadActionDispatcher>& type) {
  type.Required(&MainThreadActionDispatcher::Scheduler, &MainThreadActionDispatcher::SetScheduler);
}

void MainThreadActionDispatcher::DispatchPending() {
  CompoundException::Trigger(_pendingActions.Run());
}

void MainThreadActionDispatcher::SetScheduler(IUpdateScheduler* scheduler) {
  // Leaving the old scheduler first keeps two schedulers from updating the same queue.
  if (_scheduler) _scheduler->Remove(this);
  _scheduler = scheduler;
  if (!scheduler) return;
  scheduler->Add(this);
  std::lock_guard guard(lock);
  current = weak_from_this();
}

std::shared_ptr<MainThreadActionDispatcher> MainThreadActionDispatcher::Current() {
  std::lock_guard guard(lock);
  auto dispatcher = std::static_pointer_cast<MainThreadActionDispatcher>(current.lock());
  // The object can outlive its destruction in the engine while someone still holds a pointer, so a
  // successful lock is not enough.
  return dispatcher && !dispatcher->IsDestroyed() ? dispatcher : nullptr;
}

}  // namespace Veltrane
