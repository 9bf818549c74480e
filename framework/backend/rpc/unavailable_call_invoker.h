#pragma once

#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/rpc/call_invoker.h"

namespace Veltrane {

/// Refuses every call as unavailable, for a game without a server.
class UnavailableCallInvoker final : public Engine::Object, public CallInvoker {
 public:
  AsyncCall AsyncUnaryCall(const RpcMessage&, CallContext) override { Refuse(); }
  AsyncCall AsyncServerStreamingCall(const RpcMessage&, CallContext) override { Refuse(); }
  AsyncCall AsyncClientStreamingCall(CallContext) override { Refuse(); }
  AsyncCall AsyncDuplexStreamingCall(CallContext) override { Refuse(); }

 private:
  [[noreturn]] static void Refuse() {
    throw RpcExceptionExtensions::CreateUnavailableErrorRpcException("This game has no server");
  }
};

}  // namespace Veltrane
