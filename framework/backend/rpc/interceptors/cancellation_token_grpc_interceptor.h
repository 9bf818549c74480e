#pragma once

#include <unordered_map>

#include "framework/backend/rpc/interceptors/grpc_interceptor.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Gives every call a cancellation of its own, which follows the caller's, so that disposing it ends all calls.
class CancellationTokenGRPCInterceptor final : public GRPCInterceptor, public IDisposable {
 public:
  GRPCInterceptorPriorities Priority() const override { return GRPCInterceptorPriorities::CancellationToken; }

  std::size_t CallCount() const { return _calls.size(); }
  void Dispose() override;

 private:
  struct LinkedCall {
    Engine::CancellationToken CallersToken;
    Engine::Action Cancel;
  };

  void OnCallStart(const CallData& call, CallContext& context) override;
  void OnCallEnd(const CallData& call) override;

  std::unordered_map<std::string, LinkedCall> _calls;
};

}  // namespace Veltrane
