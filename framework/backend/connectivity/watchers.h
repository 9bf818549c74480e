#pragma once

#include "engine/object/event.h"

namespace Veltrane {

enum class SessionMode { Online = 0, Offline = 1 };
enum class ConnectivityStatus { Connected = 0, Disconnected = 1 };

/// Whether the game plays with a session of the backend or on its saved data alone.
class ISessionWatcher {
 public:
  virtual ~ISessionWatcher() = default;
  virtual Engine::Event<SessionMode>& SessionChange() = 0;
  virtual SessionMode Session() const = 0;
  /// Restarts the game when an offline session has lasted long and the backend answers again.
  virtual void RestartIfNeeded() = 0;
};

/// Whether the network can be used at the moment.
class IConnectivityWatcher {
 public:
  virtual ~IConnectivityWatcher() = default;
  virtual Engine::Event<ConnectivityStatus>& ConnectivityChange() = 0;
  virtual ConnectivityStatus Connectivity() const = 0;
  /// Checks again at once, while disconnected. If the backend answers, an offline session ends with a restart.
  virtual void Reconnect() = 0;
};

}  // namespace Veltrane
