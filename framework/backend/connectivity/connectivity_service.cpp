/*
 * Decides whether a failed login becomes an offline session, and when a restart should end it.
 * ProcessError starts the session, pings then keep the connectivity up to date, and a tap to
 * reconnect or a return from the background can lead to a restart. ResetSession puts everything
 * back to online. Mode and connectivity change only in UpdateSessionConnectivity, which also
 * raises the events.
 */
#include "framework/backend/connectivity/connectivity_service.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/backend/connectivity/connectivity_ping.h"
#include "framework/backend/connectivity/connectivity_tracker.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/appevents/restarter.h"
#include "framework/util/log/guarded.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

using Engine::Method;

void ConnectivityService::Describe(Engine::TypeBuilder<ConnectivityService>& type) {
  type.Required(&ConnectivityService::_appEvents)
      .Required(&ConnectivityService::_connectivityTracker)
      .Required(&ConnectivityService::_connectivityChecker)
      .Required(&ConnectivityService::_restarter)
      .Required(&ConnectivityService::_userService);
}

ConnectivityService::ConnectivityService()
    : OfflineModeErrorTypes{Rpc::Error::kMaintenanceError, Rpc::Error::kUnavailableError, Rpc::Error::kTimeoutError} {}

void ConnectivityService::Start() {
  _appEvents->GameWasLoaded().Add(Method<&ConnectivityService::OnGameWasLoaded>(this));
  _appEvents->WasOnBackground().Add(Engine::Tied(this, [this] { (void)ReturnFromBackground(); }));
  _appEvents->GameWillRestart().Add(Method<&ConnectivityService::ResetSession>(this));
  _connectivityChecker->ConnectivityChange() += Method<&ConnectivityService::OnPingConnectivityChanged>(this);
}

ConnectivityStatus ConnectivityService::Connectivity() const {
  return _session == SessionMode::Offline ? ConnectivityStatus::Disconnected : _connectivity;
}

void ConnectivityService::Reconnect() {
  if (Connectivity() == ConnectivityStatus::Disconnected) (void)CheckAndGoOnline();
}

// While online a ping is enough, since its answer updates the connectivity through the checker's
// event. Only an offline session needs the restart. The mode is read after the wait because it may
// have changed meanwhile.
Engine::Task<> ConnectivityService::CheckAndGoOnline() {
  const bool isAnswered = co_await _connectivityChecker->CheckConnectivity();
  if (!isAnswered || _session == SessionMode::Online) co_return;
  // Must come before the restart, which closes the tracker's current record.
  _connectivityTracker->RestartSuggested();
  _restarter->RestartGame();
}

// Null means that the error was absorbed and an offline session has begun. Otherwise the caller
// gets an error to handle: a copy of its own, or a login-required error if a user who never
// registered would start offline.
std::unique_ptr<Rpc::Error> ConnectivityService::ProcessError(const Rpc::Error& error) {
  if (!AllowOfflineSession || std::ranges::count(OfflineModeErrorTypes, error.Error_case()) == 0)
    return std::make_unique<Rpc::Error>(error);
  if (!AllowFirstSessionOffline && !_userService->UserHasRegistered()) {
    return std::make_unique<Rpc::Error>(ErrorExtensions::CreateLoginRequiredError("First session should be online"));
  }
  StartOfflineSession(error);
  return nullptr;
}

void ConnectivityService::StartOfflineSession(const Rpc::Error& error) {
  // The record is opened first, so it exists by the time listeners hear of the new mode.
  _connectivityTracker->BeginOfflineSession(error.data().tracking_information().id());
  UpdateSessionConnectivity(SessionMode::Offline, _connectivity);
}

void ConnectivityService::ResetSession() {
  UpdateSessionConnectivity(SessionMode::Online, ConnectivityStatus::Connected);
  // Pinging starts again in OnGameWasLoaded.
  _connectivityChecker->Stop();
}

void ConnectivityService::UpdateSessionConnectivity(SessionMode mode, ConnectivityStatus status) {
  if (std::exchange(_session, mode) != mode) RunGuarded([&] { _sessionChange.Raise(mode); });
  // Offline the new status is stored but not raised, because Connectivity() reports Disconnected
  // throughout such a session.
  if (std::exchange(_connectivity, status) != status && mode == SessionMode::Online) {
    RunGuarded([&] { _connectivityChange.Raise(status); });
  }
}

void ConnectivityService::OnGameWasLoaded() {
  _connectivityChecker->Start();
  _startTimestamp = TimeUtils::Timestamp();
}

void ConnectivityService::OnPingConnectivityChanged(ConnectivityStatus status) {
  UpdateSessionConnectivity(_session, status);
  // The tracker hears of changes in offline sessions too; that is how it learns that the backend
  // came within reach.
  _connectivityTracker->ConnectivityChanged(status);
}

float ConnectivityService::OfflineSessionDuration() const {
  return _session == SessionMode::Online ? 0 : static_cast<float>(TimeUtils::Timestamp() - _startTimestamp);
}

Engine::Task<> ConnectivityService::ReturnFromBackground() {
  if (_session == SessionMode::Online) co_return;
  _connectivityTracker->RestartSuggested();            // already now: the player may leave before the answer
  co_await _connectivityChecker->CheckConnectivity();  // it rested too
  RestartIfNeeded();
}

// Checks the mode again, as the session may have ended during the ping. The time counts from the
// loading of the game and must exceed the limit: with 120, a game loaded at 1000 restarts at 1121
// but not at 1120, and only if the last ping was answered.
void ConnectivityService::RestartIfNeeded() {
  if (_session == SessionMode::Online) return;
  _connectivityTracker->RestartSuggested();
  if (OfflineSessionDuration() > static_cast<float>(OfflineSessionTimeout) && _connectivityChecker->Connected())
    _restarter->RestartGame();
}

}  // namespace Veltrane
