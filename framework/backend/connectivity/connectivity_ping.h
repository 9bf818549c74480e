#pragma once

#include "engine/frame/task.h"
#include "engine/object/type.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/util/types/disposable.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

class IGRPCRequestContext;
class INetworkInfo;
class PingServiceClient;

/// Finds out whether the backend answers.
class IConnectivityChecker {
 public:
  virtual ~IConnectivityChecker() = default;
  virtual Engine::Event<ConnectivityStatus>& ConnectivityChange() = 0;
  /// False until the first answer.
  virtual bool Connected() const = 0;
  virtual bool Running() const = 0;
  virtual void Start() = 0;
  virtual void Stop() = 0;
  /// At once, whether it runs or not. Returns the answer.
  virtual Engine::Task<bool> CheckConnectivity() = 0;
};

/// Pings at intervals; the last ping to end decides. The first answer after each start counts as a change.
class ConnectivityPing final : public Engine::Object,
                               public IConnectivityChecker,
                               public IUpdateable,
                               public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<ConnectivityPing>& type);

  int Interval = 10;  // seconds
  int Timeout = 5;

  Engine::Event<ConnectivityStatus>& ConnectivityChange() override { return _connectivityChange; }
  bool Connected() const override { return _connected.value_or(false); }
  bool Running() const override { return _running; }
  void Start() override;
  void Stop() override;
  Engine::Task<bool> CheckConnectivity() override { return Check(true); }
  void Update() override { (void)Check(false); }
  void Dispose() override { Stop(); }

 private:
  Engine::Task<bool> Check(bool resetBackoff);
  /// Returns it again.
  bool SetConnected(bool connected);

  IGRPCRequestContext* _grpcRequestContext = nullptr;
  PingServiceClient* _pingServiceClient = nullptr;
  INetworkInfo* _networkInfo = nullptr;
  IUpdateScheduler* _scheduler = nullptr;
  Engine::Event<ConnectivityStatus> _connectivityChange;
  bool _running = false;
  std::optional<bool> _connected;       // null until the first answer
  Engine::CancellationSource _session;  // an answer that comes after Stop counts for nothing
};

}  // namespace Veltrane
