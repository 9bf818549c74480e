#pragma once

#include "framework/core/appevents/app_source.h"
#include "framework/util/pool/object_pool.h"
#include "framework/util/priority/priority_action.h"
#include "framework/util/priority/priority_coroutine_action.h"

namespace Veltrane {

/// The application's lifecycle events:
///
///   _appEvents->WillGoBackground().Add(100, Method<&Drafts::Save>(this));
///   _appEvents->WillGoBackground().Remove(Method<&Drafts::Save>(this));
///
/// Higher priorities run first. A handler that throws is logged, and the rest still run. A service can also be bound
/// under one of the interfaces in app_event_listeners.h.
class IAppEvents {
 public:
  using Handler = HandledPriorityQueue<int, Engine::Action>::Handler;
  using RoutineHandler = HandledPriorityQueue<int, Engine::Callback<Engine::Routine()>>::Handler;
  using SourceHandler = HandledPriorityQueue<int, Engine::Callback<void(AppSource)>>::Handler;

  virtual ~IAppEvents() = default;
  virtual Handler& WillGoBackground() = 0;
  virtual Handler& WasOnBackground() = 0;  // back in the foreground
  virtual Handler& GameWasLoaded() = 0;
  /// Right after GameWasLoaded. Routines of one priority run concurrently; the next priority waits for them.
  virtual RoutineHandler& AfterGameWasLoaded() = 0;
  virtual Handler& MainTutorialFinished() = 0;
  virtual Handler& GameWillRestart() = 0;
  virtual Handler& ReceivedMemoryWarning() = 0;
  virtual SourceHandler& ReceivedAppSource() = 0;
  virtual Handler& ApplicationQuit() = 0;
};

/// Raises these events. Main thread only.
class IAppEventsInternal : public virtual IAppEvents {
 public:
  virtual void TriggerMemoryWarning() = 0;
  virtual void TriggerWillGoBackground() = 0;
  virtual void TriggerWasOnBackground() = 0;
  virtual void TriggerGameWasLoaded() = 0;
  virtual void TriggerGameWillRestart() = 0;
  virtual void TriggerAppSource(AppSource source) = 0;
  virtual void TriggerApplicationQuit() = 0;
  virtual void TriggerMainTutorialFinished() = 0;
};

class AppEvents final : public Engine::Object, public IAppEventsInternal, public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<AppEvents>& type);

  Handler& WillGoBackground() override { return _willGoBackground.QueueHandler(); }
  Handler& WasOnBackground() override { return _wasOnBackground.QueueHandler(); }
  Handler& GameWasLoaded() override { return _gameWasLoaded.QueueHandler(); }
  RoutineHandler& AfterGameWasLoaded() override { return _afterGameWasLoaded.QueueHandler(); }
  Handler& MainTutorialFinished() override { return _mainTutorialFinished.QueueHandler(); }
  Handler& GameWillRestart() override { return _gameWillRestart.QueueHandler(); }
  Handler& ReceivedMemoryWarning() override { return _receivedMemoryWarning.QueueHandler(); }
  SourceHandler& ReceivedAppSource() override { return _receivedAppSource.QueueHandler(); }
  Handler& ApplicationQuit() override { return _applicationQuit.QueueHandler(); }

  void TriggerMemoryWarning() override { _receivedMemoryWarning.Run(); }
  void TriggerWillGoBackground() override { _willGoBackground.Run(); }
  void TriggerWasOnBackground() override { _wasOnBackground.Run(); }
  void TriggerGameWasLoaded() override;
  void TriggerGameWillRestart() override { _gameWillRestart.Run(); }
  void TriggerAppSource(AppSource source) override { _receivedAppSource.Run(std::move(source)); }
  void TriggerApplicationQuit() override { _applicationQuit.Run(); }
  void TriggerMainTutorialFinished() override { _mainTutorialFinished.Run(); }

  /// Runs the routines of AfterGameWasLoaded; without one they are not run, and that is logged.
  ICoroutineRunner* Runner() const { return _runnerProxy.Runner; }
  void SetRunner(ICoroutineRunner* runner) { _runnerProxy.Runner = runner; }

  /// Removes all handlers.
  void Dispose() override;

 private:
  /// Allows the routine queue to be constructed before the runner is known.
  struct CoroutineRunnerProxy final : ICoroutineRunner {
    ICoroutineRunner* Runner = nullptr;
    Engine::Routine StartCoroutine(Engine::Routine routine) override;
    void StopCoroutine(const Engine::Routine& routine) override;
  };

  ObjectPool _pool;
  CoroutineRunnerProxy _runnerProxy;
  PriorityAction<> _gameWasLoaded{&_pool};
  PriorityCoroutineAction<> _afterGameWasLoaded{&_runnerProxy, &_pool};
  PriorityAction<> _mainTutorialFinished{&_pool};
  PriorityAction<> _gameWillRestart{&_pool};
  PriorityAction<> _willGoBackground{&_pool};
  PriorityAction<> _wasOnBackground{&_pool};
  PriorityAction<> _receivedMemoryWarning{&_pool};
  PriorityAction<int, AppSource> _receivedAppSource{&_pool};
  PriorityAction<> _applicationQuit{&_pool};
};

}  // namespace Veltrane
