/*
 * Builds the chain of interceptors around a channel and takes each call through it. An interceptor
 * becomes a Stage that wraps the next invoker. For each call the Stage makes a Hooks object, which
 * runs the hooks before the call, starts the next stage, and then attaches itself to the returned
 * tasks and streams to run the later hooks. An RpcException on the way in travels back out through
 * the stages already entered, and each reports it to its interceptor. The HasEnded flag in the
 * call's data keeps the final OnCallEnd to a single run.
 */
#include "framework/backend/rpc/interceptors/grpc_interceptor.h"

#include <algorithm>

#include "framework/backend/rpc/interceptors/grpc_wrapped_streams.h"
#include "framework/util/crypto/random_utils.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

using Engine::Task;

/// One interceptor's view of one call. What happens after the call has started cannot fail it: a hook that throws
/// then is logged.
class GRPCInterceptor::Hooks : public std::enable_shared_from_this<Hooks> {
 public:
  Hooks(GRPCInterceptor& interceptor, CallType type, const CallContext& context)
      : _interceptor(&interceptor), _data{type, context.Method.FullName(), RandomUtils::GetUuid()} {}

  /// Runs the hooks before the call, and then the next stage.
  AsyncCall Start(CallInvoker& next, const RpcMessage* request, CallContext context) {
    // The next stage starts inside the try as well, so this interceptor hears of a refusal further
    // in, not just of its own.
    try {
      // Goes first because it may rewrite the context: OnRequestHeaders and the inner stages then
      // see the changed headers.
      _interceptor->OnCallStart(_data, context);
      _interceptor->OnRequestHeaders(_data, context.Options.Headers);
      if (request) _interceptor->OnRequest(_data, *request);
      return next.Start(_data.Type, request, std::move(context));
    } catch (const RpcException& failure) {
      OnRpcException(failure);
      throw;
    }
  }

  AsyncCall Watch(AsyncCall call) {
    // The Stage drops its pointer once the call has started. From then on the continuations and
    // stream callbacks that hold `self` keep this object alive.
    const auto self = shared_from_this();
    call.ResponseHeaders.OnCompleted([self](const Task<RpcMetadata>& headers) {
      if (headers.IsSuccess()) self->Run(&GRPCInterceptor::OnResponseHeaders, headers.Result());
    });
    call.Trailers.OnCompleted([self](const Task<RpcMetadata>& trailers) {
      try {
        // Called just for the exception it throws. The trailers end with the call, so their
        // failure is the failure of the call.
        trailers.Result();
      } catch (const RpcException& failure) {
        self->OnRpcException(failure);
      }
    });
    // Start() had no request to show for such a call, so OnRequest runs on each write instead. The
    // empty pointer sends the message unchanged.
    if (call.RequestStream) {
      call.RequestStream = std::make_shared<GRPCWrappedClientStreamWriter>(
          call.RequestStream,
          [self](const RpcMessage& message) {
            self->Run(&GRPCInterceptor::OnRequest, message);
            return RpcMessagePtr();
          },
          [self] { self->Run(&GRPCInterceptor::OnCallEnd); });
    }
    if (call.ResponseStream) {
      WatchResponseStream(call);
    } else {
      call.Response.OnCompleted([self](const Task<RpcMessagePtr>& response) {
        // A failed call is reported by the trailers' continuation above; reporting it here too
        // would run OnError twice.
        if (!response.IsSuccess()) return;
        self->Run(&GRPCInterceptor::OnResponse, *response.Result());
        self->End();
      });
    }
    return call;
  }

 private:
  void WatchResponseStream(AsyncCall& call) {
    const auto self = shared_from_this();
    call.ResponseStream = std::make_shared<GRPCWrappedAsyncStreamReader>(
        call.ResponseStream, [self](const RpcMessage& message) { self->Run(&GRPCInterceptor::OnResponse, message); },
        [self] { self->End(); });
    // If disposal makes the trailers fail, the continuation set in Watch() runs first and reports
    // the error, and the End() below then does nothing.
    call.Dispose = [self, dispose = call.Dispose, trailers = call.Trailers] {
      dispose();
      trailers.OnCompleted([self](const auto&) { self->End(); });  // nobody will read on to the end
    };
  }

  template <class Hook, class... Arguments>
  void Run(Hook hook, const Arguments&... arguments) {
    // Guarded for the refusal path too: a hook that throws in OnError must not take the place of
    // the RpcException that Start() is about to rethrow.
    if (_interceptor) RunGuarded([&] { ((*_interceptor).*hook)(_data, arguments...); });
  }
  void OnRpcException(const RpcException& failure) {
    Run(&GRPCInterceptor::OnError, failure);
    End();
  }
  void End() {
    // The flag is set before the hook runs, so the hook can tell the real end from a completed
    // request stream, which calls OnCallEnd without passing here.
    if (!std::exchange(_data.HasEnded, true)) Run(&GRPCInterceptor::OnCallEnd);
  }

  Engine::Ref<GRPCInterceptor> _interceptor;
  CallData _data;
};

class GRPCInterceptor::Stage final : public CallInvoker {
 public:
  Stage(GRPCInterceptor* interceptor, std::shared_ptr<CallInvoker> next)
      : _interceptor(interceptor), _next(std::move(next)) {}

  AsyncCall Start(CallType type, const RpcMessage* request, CallContext context) override {
    const auto hooks = std::make_shared<Hooks>(*_interceptor, type, context);
    return hooks->Watch(hooks->Start(*_next, request, std::move(context)));
  }

 private:
  Engine::Ref<GRPCInterceptor> _interceptor;
  std::shared_ptr<CallInvoker> _next;
};

std::shared_ptr<CallInvoker> GRPCInterceptor::Intercept(std::shared_ptr<CallInvoker> channel,
                                                        std::vector<GRPCInterceptor*> interceptors) {
  // Stable, so interceptors of equal priority keep the order in which they were given.
  std::ranges::stable_sort(interceptors, {}, &GRPCInterceptor::Priority);
  std::shared_ptr<CallInvoker> chain = std::move(channel);
  // Wraps from the channel outwards, so the lowest priority ends up outermost. With priorities 0,
  // 2 and 5, the stage for 5 wraps the channel, 2 wraps that, and 0 is returned as the entry to
  // the chain.
  for (auto inner = interceptors.rbegin(); inner != interceptors.rend(); ++inner)
    chain = std::make_shared<Stage>(*inner, chain);
  return chain;
}

}  // namespace Veltrane
