#pragma once

#include <limits>

#include "framework/core/appevents/app_source.h"
#include "framework/util/priority/priority_action.h"
#include "framework/util/priority/priority_coroutine_action.h"

namespace Veltrane {

/// The order of handlers when the game goes to the background (B), restarts (R) or quits (Q). Most run at Features.
struct AppMoment {
  static constexpr int PayEarned = 2000;         // R, Q: what the player has earned, before it is saved and sent
  static constexpr int PassBackground = 1000;    // Q: whoever sends something last does so on the way to the background
  static constexpr int MeasureQuality = 100;     // B: reaches the events that are still sent
  static constexpr int SyncPlayer = 1;           // R: before the player's model is dropped
  static constexpr int Features = 0;             // they may still change the player, and track events
  static constexpr int SendCommands = -25;       // B, R, Q
  static constexpr int ScheduleReminders = -50;  // B
  static constexpr int SendEvents = -100;        // B, R, Q
  static constexpr int RestartAfterLong = -100;  // back from the background, once the features have noticed
  static constexpr int AwaitCalls = -1000;       // Q
  static constexpr int EndSession = -2000;       // R: the last sends needed it
  static constexpr int DestroyScreens = std::numeric_limits<int>::min();  // R: none may run without game data
};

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

  CoroutineRunnerProxy _runnerProxy;
  PriorityAction<> _gameWasLoaded;
  PriorityCoroutineAction<> _afterGameWasLoaded{&_runnerProxy};
  PriorityAction<> _mainTutorialFinished;
  PriorityAction<> _gameWillRestart;
  PriorityAction<> _willGoBackground;
  PriorityAction<> _wasOnBackground;
  PriorityAction<> _receivedMemoryWarning;
  PriorityAction<int, AppSource> _receivedAppSource;
  PriorityAction<> _applicationQuit;
};

}  // namespace Veltrane
