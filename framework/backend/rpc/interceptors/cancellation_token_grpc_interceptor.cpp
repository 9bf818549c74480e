#include "framework/backend/rpc/interceptors/cancellation_token_grpc_interceptor.h"

namespace Veltrane {

void CancellationTokenGRPCInterceptor::OnCallStart(const CallData& call, CallContext& context) {
  Engine::CancellationSource source;
  const bool hasRequestStream =
      call.Type == CallType::AsyncClientStreaming || call.Type == CallType::AsyncDuplexStreaming;
  const Engine::Action cancel = [source]() mutable { source.Cancel(); };
  _calls[call.Id] = {context.Options.Token, cancel, hasRequestStream ? 2 : 1};
  context.Options.Token.Register(cancel);
  context = context.WithCancellationToken(source.Token());
}

void CancellationTokenGRPCInterceptor::OnError(const CallData& call, const RpcException&) {
  if (const auto linked = _calls.find(call.Id); linked != _calls.end()) linked->second.EndsLeft = 1;
}

void CancellationTokenGRPCInterceptor::OnCallEnd(const CallData& call) {
  const auto linked = _calls.find(call.Id);
  if (linked == _calls.end() || --linked->second.EndsLeft > 0) return;
  linked->second.CallersToken.Unregister(linked->second.Cancel);
  _calls.erase(linked);
}

void CancellationTokenGRPCInterceptor::Dispose() {
  for (const auto& [id, linked] : std::exchange(_calls, {})) {
    linked.CallersToken.Unregister(linked.Cancel);
    linked.Cancel();
  }
}

}  // namespace Veltrane
