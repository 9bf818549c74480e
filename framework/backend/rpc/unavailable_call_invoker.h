#pragma once

#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/rpc/call_invoker.h"

namespace Veltrane {

/// Refuses every call as unavailable, for a game without a server.
class UnavailableCallInvoker final : public Engine::Object, public CallInvoker {
 public:
  AsyncCall Start(CallType, const RpcMessage*, CallContext) override {
    throw RpcExceptionExtensions::CreateUnavailableErrorRpcException("This game has no server");
  }
};

}  // namespace Veltrane
