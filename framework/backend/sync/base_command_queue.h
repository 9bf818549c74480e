#pragma once

#include <vector>

#include "engine/object/type.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

class IAppEvents;

/// What queues with and without a server share: the settings, the events, the timer, and the sends that the game asked
/// for.
class BaseCommandQueue : public Engine::Object, public ICommandQueue, public IUpdateable {
 public:
  static constexpr int DefaultSendInterval = 20;
  static constexpr bool DefaultPingEnabled = true;

  static void Describe(Engine::TypeBuilder<BaseCommandQueue>& type);

  int SendInterval() const override { return _sendInterval; }
  void SetSendInterval(int seconds) override { _sendInterval = seconds; }
  bool PingEnabled() const override { return _pingEnabled; }
  void SetPingEnabled(bool enabled) override { _pingEnabled = enabled; }
  const SyncDelegate& AutoSync() const { return _autoSync; }
  void SetAutoSync(SyncDelegate source) override { _autoSync = std::move(source); }
  bool AutoSyncEnabled() const override { return _autoSyncEnabled; }
  void SetAutoSyncEnabled(bool enabled) override { _autoSyncEnabled = enabled; }

  Engine::Event<const Error&>& GeneralError() override { return _generalError; }
  Engine::Event<Command&, const Error&, const Any*>& CommandError() override { return _commandError; }
  Engine::Event<Command&, const Any*>& CommandResponse() override { return _commandResponse; }

  void Send(Engine::Action finish = {}) override;
  bool PendingSend() const { return !_sendFinish.empty(); }
  /// Called by the timer. What is due is sent at the end of the frame: until then half of a step may be missing.
  void Update() override { _isDue = true; }
  virtual void SendDue() = 0;

  bool IsRunning() const { return _running; }
  void Start() override;
  void Stop() override;
  void Dispose() override;

 protected:
  static constexpr int StartPriority = -1000;  // the game's own handlers may still add commands

  /// One send for all that were asked for, with the player's state if one of them wants it; `finish` has their callbacks.
  virtual void SendNow(bool withState, std::vector<Engine::Action> finish) = 0;
  virtual bool CanSend() const { return true; }
  /// Restarts it when it runs: a new interval counts from now on.
  void StartTimer();
  void SendIfRequested();
  /// For moments after which no frame may end.
  void SendAtOnce();
  /// Ends the sends that were asked for and have not begun. They may ask for others, so a reset does this last.
  void EndRequests();

  virtual void OnWillGoBackground() = 0;
  /// Sends what is left before a restart resets the queue. Called with automatic sync off, and only when it ran.
  virtual void SendLast() = 0;
  /// Has the player saved, and gives the state to sync; null when there is nothing to sync, or that failed.
  std::optional<Any> SaveSnapshot() const;

  IAppEvents* _appEvents = nullptr;

 private:
  void Init();
  void OnEndOfFrame();
  void OnGameWasLoaded();
  void OnGameWillRestart();

  IUpdateScheduler* _updateScheduler = nullptr;
  int _sendInterval = DefaultSendInterval;
  bool _pingEnabled = DefaultPingEnabled;
  SyncDelegate _autoSync;
  bool _autoSyncEnabled = true;
  bool _running = false;
  bool _isDue = false;
  std::vector<Engine::Action> _sendFinish;
  bool _isSyncRequested = false;
  Engine::Event<const Error&> _generalError;
  Engine::Event<Command&, const Error&, const Any*> _commandError;
  Engine::Event<Command&, const Any*> _commandResponse;
};

}  // namespace Veltrane
