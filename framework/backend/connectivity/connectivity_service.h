#pragma once

#include <cstdint>
#include <vector>

#include "engine/frame/task.h"
#include "engine/object/type.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/backend/login/contracts.h"

namespace Veltrane {

class IAppEvents;
class IConnectivityChecker;
class IConnectivityTracker;
class IRestarter;
class IUserService;

/// Lets the game go on offline when the login cannot reach the backend. Only the next login ends such a session: after
/// a restart that the player asks for, or that follows a return from the background.
class ConnectivityService final : public Engine::Object,
                                  public ISessionWatcher,
                                  public IConnectivityWatcher,
                                  public ILoginErrorPreprocessor {
 public:
  static void Describe(Engine::TypeBuilder<ConnectivityService>& type);
  ConnectivityService();

  /// The cases of the protocol's Error that may start an offline session.
  std::vector<int> OfflineModeErrorTypes;
  bool AllowOfflineSession = false;
  bool AllowFirstSessionOffline = false;
  /// Seconds after which coming back from the background may end an offline session with a restart.
  std::int64_t OfflineSessionTimeout = 120;

  void Start();

  Engine::Event<SessionMode>& SessionChange() override { return _sessionChange; }
  SessionMode Session() const override { return _session; }
  void RestartIfNeeded() override;

  Engine::Event<ConnectivityStatus>& ConnectivityChange() override { return _connectivityChange; }
  /// Disconnected for the whole of an offline session.
  ConnectivityStatus Connectivity() const override;
  void Reconnect() override;

  void Reset() override { ResetSession(); }
  std::unique_ptr<Rpc::Error> ProcessError(const Rpc::Error& error) override;

  /// Seconds since the game loaded; 0 while online.
  float OfflineSessionDuration() const;

 private:
  Engine::Task<> CheckAndGoOnline();
  void StartOfflineSession(const Rpc::Error& error);
  void ResetSession();
  void UpdateSessionConnectivity(SessionMode mode, ConnectivityStatus status);
  void OnGameWasLoaded();
  Engine::Task<> ReturnFromBackground();
  void OnPingConnectivityChanged(ConnectivityStatus status);

  IAppEvents* _appEvents = nullptr;
  IConnectivityTracker* _connectivityTracker = nullptr;
  IConnectivityChecker* _connectivityChecker = nullptr;
  IRestarter* _restarter = nullptr;
  IUserService* _userService = nullptr;

  Engine::Event<SessionMode> _sessionChange;
  Engine::Event<ConnectivityStatus> _connectivityChange;
  SessionMode _session = SessionMode::Online;
  ConnectivityStatus _connectivity = ConnectivityStatus::Connected;
  std::int64_t _startTimestamp = 0;
};

}  // namespace Veltrane
