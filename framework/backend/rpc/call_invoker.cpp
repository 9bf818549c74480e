#include "framework/backend/rpc/call_invoker.h"

namespace Veltrane {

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

std::shared_ptr<CallInvoker> GRPCCallInvoker::Target() const {
  ValidateStatus();
  return _invoker;
}

AsyncCall GRPCCallInvoker::AsyncUnaryCall(const RpcMessage& request, CallContext context) {
  return Target()->AsyncUnaryCall(request, std::move(context));
}
AsyncCall GRPCCallInvoker::AsyncServerStreamingCall(const RpcMessage& request, CallContext context) {
  return Target()->AsyncServerStreamingCall(request, std::move(context));
}
AsyncCall GRPCCallInvoker::AsyncClientStreamingCall(CallContext context) {
  return Target()->AsyncClientStreamingCall(std::move(context));
}
AsyncCall GRPCCallInvoker::AsyncDuplexStreamingCall(CallContext context) {
  return Target()->AsyncDuplexStreamingCall(std::move(context));
}

}  // namespace Veltrane
