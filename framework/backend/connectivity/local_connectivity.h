#pragma once

#include "engine/object/object.h"
#include "framework/backend/connectivity/watchers.h"

namespace Veltrane {

/// For a game without a server: there never is a session, and no connection is ever missed.
class LocalConnectivity final : public Engine::Object, public ISessionWatcher, public IConnectivityWatcher {
 public:
  Engine::Event<SessionMode>& SessionChange() override { return _sessionChange; }
  SessionMode Session() const override { return SessionMode::Offline; }
  void RestartIfNeeded() override {}

  Engine::Event<ConnectivityStatus>& ConnectivityChange() override { return _connectivityChange; }
  ConnectivityStatus Connectivity() const override { return ConnectivityStatus::Connected; }
  void Reconnect() override {}

 private:
  Engine::Event<SessionMode> _sessionChange;
  Engine::Event<ConnectivityStatus> _connectivityChange;
};

}  // namespace Veltrane
