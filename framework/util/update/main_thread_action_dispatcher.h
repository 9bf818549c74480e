#pragma once

#include "engine/frame/action_queue.h"
#include "engine/object/type.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

/// Queues actions from any thread and runs them on the main thread in the next frame, in order.
class MainThreadActionDispatcher final : public Engine::Object, public IUpdateable {
 public:
  static void Describe(Engine::TypeBuilder<MainThreadActionDispatcher>& type);

  /// Thread-safe. An empty action is ignored.
  void Add(Engine::Action action) { _pendingActions.Add(std::move(action)); }

  /// Runs the queued actions. Exceptions do not stop the rest; they are reported together at the end.
  void DispatchPending();
  void Update() override { DispatchPending(); }

  /// The scheduler that updates it every frame. Setting it unregisters from the previous one.
  IUpdateScheduler* Scheduler() const { return _scheduler; }
  void SetScheduler(IUpdateScheduler* scheduler);

  /// The running dispatcher, for threads that may not use the container; null before start-up and after shutdown.
  static std::shared_ptr<MainThreadActionDispatcher> Current();

 private:
  Engine::ActionQueue _pendingActions;
  IUpdateScheduler* _scheduler = nullptr;
};

}  // namespace Veltrane
