/*
 * Puts a cancellation source of its own between the caller's token and each call, so that a call
 * is cancelled either by its caller or by Dispose(). The link between the two stays in _calls,
 * under the call's Id, from the start of the call to its end.
 */
#include "framework/backend/rpc/interceptors/cancellation_token_grpc_interceptor.h"

namespace Veltrane {

void CancellationTokenGRPCInterceptor::OnCallStart(const CallData& call, CallContext& context) {
  Engine::CancellationSource source;
  const Engine::Action cancel = [source]() mutable { source.Cancel(); };
  _calls[call.Id] = {context.Options.Token, cancel};
  context.Options.Token.Register(cancel);
  context = context.WithCancellationToken(source.Token());
}

void CancellationTokenGRPCInterceptor::OnCallEnd(const CallData& call) {
  const auto linked = _calls.find(call.Id);
  // OnCallEnd also comes when just the request stream is complete. The call still runs then and
  // has to stay cancellable.
  if (!call.HasEnded || linked == _calls.end()) return;
  linked->second.CallersToken.Unregister(linked->second.Cancel);
  _calls.erase(linked);
}

void CancellationTokenGRPCInterceptor::Dispose() {
  // The map is emptied first: cancelling may end calls and lead back to OnCallEnd, which would
  // otherwise erase entries during this loop.
  for (const auto& [id, linked] : std::exchange(_calls, {})) {
    linked.CallersToken.Unregister(linked.Cancel);
    linked.Cancel();
  }
}

}  // namespace Veltrane
