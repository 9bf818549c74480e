/*
 * Pings the backend from the update scheduler or on request, and raises an event when the result
 * differs from the last one. Both ways go through Check, which turns a reply or a failure into a
 * bool and stores it through SetConnected.
 */
#include "framework/backend/connectivity/connectivity_ping.h"

#include "QV/Rpc/Tarquil/ping_service.pb.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/platform/hardware/network_info.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

void ConnectivityPing::Describe(Engine::TypeBuilder<ConnectivityPing>& type) {
  type.Required(&ConnectivityPing::_grpcRequestContext)
      .Required(&ConnectivityPing::_pingServiceClient)
      .Required(&ConnectivityPing::_networkInfo)
      .Required(&ConnectivityPing::_scheduler);
}

void ConnectivityPing::Start() {
  if (std::exchange(_running, true)) return;
  // Forgetting the old answer makes the first new one count as a change, even if it is the same.
  _connected.reset();
  _scheduler->Add(this, static_cast<float>(Interval));
}

void ConnectivityPing::Stop() {
  // Cancelled even when not running, since CheckConnectivity can have a ping under way without
  // Start. The fresh source serves later checks.
  std::exchange(_session, {}).Cancel();
  if (std::exchange(_running, false)) _scheduler->Remove(this);
}

Engine::Task<bool> ConnectivityPing::Check(bool resetBackoff) {
  // Without a network the answer is known, so no request is sent.
  if (_networkInfo->Connectivity() == INetworkInfoStatus::NotReachable) co_return SetConnected(false);
  Rpc::Ping_Request request;
  *request.mutable_context() = _grpcRequestContext->Create();
  const CallOptions options{
      .Timeout = static_cast<float>(Timeout), .Token = _session.Token(), .ResetBackoff = resetBackoff};
  bool isAnswered = true;
  try {
    co_await _pingServiceClient->PingAsync(request, options);
  } catch (const RpcException& failure) {
    isAnswered = false;
    if (!options.Token.IsCancelled()) RpcExceptionExtensions::LogAsWarning(failure, "Ping");
  }
  // A cancelled check returns false and leaves the stored answer and the listeners alone.
  co_return !options.Token.IsCancelled() && SetConnected(isAnswered);
}

bool ConnectivityPing::SetConnected(bool connected) {
  const auto status = connected ? ConnectivityStatus::Connected : ConnectivityStatus::Disconnected;
  // An empty optional differs from both true and false, so a first answer of false is raised too.
  if (std::exchange(_connected, connected) != connected) RunGuarded([&] { _connectivityChange.Raise(status); });
  return connected;
}

}  // namespace Veltrane
