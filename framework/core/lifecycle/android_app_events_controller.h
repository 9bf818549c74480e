#pragma once

#include "engine/frame/action_queue.h"
#include "framework/core/lifecycle/app_events_controller.h"

namespace Veltrane {

/// Listens to the activities' lifecycle. Android calls on its own thread; the events are raised in the next late update.
class AndroidAppEventsController final : public AppEventsController {
 public:
  static void Describe(Engine::TypeBuilder<AndroidAppEventsController>& type);

  /// Thread-safe.
  void DispatchMainThread(Engine::Action action) { _dispatched->Add(std::move(action)); }
  /// Runs the queued actions in order. A failure is logged, and the rest still run.
  void DispatchPending();

 protected:
  void OnAwake() override;
  void OnStart() override;
  void OnPause(bool) override { DispatchPending(); }

 private:
  class ApplicationLifecycleDelegate;
  class MemoryTrimListener;

  void OnLateUpdate() override { DispatchPending(); }
  void OnActivityPausedDispatched();
  void OnActivityResumedDispatched();
  void OnMemoryWarningDispatched();
  void UpdateSource();

  // Shared with the Android listeners, which outlive this component.
  std::shared_ptr<Engine::ActionQueue> _dispatched = std::make_shared<Engine::ActionQueue>();
};

}  // namespace Veltrane
