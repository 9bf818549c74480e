/*
 * Derives call contexts with one option changed, and starts calls on the connected invoker.
 */
#include "framework/backend/rpc/call_invoker.h"

namespace Veltrane {

// The given headers replace the old ones and are not merged with them; the context it is called on
// stays as it was.
CallContext CallContext::WithCallOptionsHeaders(RpcMetadata headers) const {
  CallContext context = *this;
  context.Options.Headers = std::move(headers);
  return context;
}

CallContext CallContext::WithCancellationToken(Engine::CancellationToken token) const {
  CallContext context = *this;
  context.Options.Token = std::move(token);
  return context;
}

void GRPCCallInvoker::ValidateStatus() const {
  if (_invoker) return;
  throw std::logic_error("Call Invoker not available. RPC invocation may be called to soon during initialization");
}

AsyncCall GRPCCallInvoker::Start(CallType type, const RpcMessage* request, CallContext context) {
  ValidateStatus();
  // The local pointer keeps the invoker alive until its Start returns, even if the member is
  // replaced meanwhile.
  const std::shared_ptr<CallInvoker> invoker = _invoker;  // a hook may connect anew
  return invoker->Start(type, request, std::move(context));
}

}  // namespace Veltrane
