#pragma once

#include "framework/backend/rpc/call_invoker.h"

namespace Veltrane {

/// Shows the messages of a response stream, and its normal end, to someone else before its reader sees them.
class GRPCWrappedAsyncStreamReader final : public IAsyncStreamReader {
 public:
  using OnMessage = Engine::Callback<void(const RpcMessage&)>;

  GRPCWrappedAsyncStreamReader(std::shared_ptr<IAsyncStreamReader> inner, OnMessage onMessage,
                               Engine::Action onStreamEnd)
      : _inner(std::move(inner)), _onMessage(std::move(onMessage)), _onStreamEnd(std::move(onStreamEnd)) {}

  Engine::Task<bool> MoveNext() override {
    // Continuations run in order, and this one is there before the reader's.
    Engine::Task<bool> next = _inner->MoveNext();
    next.OnCompleted([self = *this](const Engine::Task<bool>& step) {
      if (step.IsSuccess()) step.Result() ? self._onMessage(*self.Current()) : self._onStreamEnd();
    });
    return next;
  }
  RpcMessagePtr Current() const override { return _inner->Current(); }

 private:
  std::shared_ptr<IAsyncStreamReader> _inner;
  OnMessage _onMessage;
  Engine::Action _onStreamEnd;
};

/// The same for a request stream, whose messages may be replaced.
class GRPCWrappedClientStreamWriter final : public IClientStreamWriter {
 public:
  /// Null to send the message as it is.
  using OnMessage = Engine::Callback<std::shared_ptr<const RpcMessage>(const RpcMessage&)>;

  GRPCWrappedClientStreamWriter(std::shared_ptr<IClientStreamWriter> inner, OnMessage onMessage,
                                Engine::Action onStreamEnd)
      : _inner(std::move(inner)), _onMessage(std::move(onMessage)), _onStreamEnd(std::move(onStreamEnd)) {}

  Engine::Task<> WriteAsync(const RpcMessage& message) override {
    const auto replacement = _onMessage(message);
    return _inner->WriteAsync(replacement ? *replacement : message);
  }
  Engine::Task<> CompleteAsync() override {
    Engine::Task<> completed = _inner->CompleteAsync();
    completed.OnCompleted([onStreamEnd = _onStreamEnd](const Engine::Task<>&) { onStreamEnd(); });
    return completed;
  }
  StreamWriteOptions& WriteOptions() override { return _inner->WriteOptions(); }

 private:
  std::shared_ptr<IClientStreamWriter> _inner;
  OnMessage _onMessage;
  Engine::Action _onStreamEnd;
};

}  // namespace Veltrane
