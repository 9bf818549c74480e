#pragma once

#include "framework/backend/rpc/grpc_client.h"
#include "framework/backend/rpc/grpc_service.h"
#include "framework/social/service/social_messages.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// The stub of one social service, over the shared invoker. All their methods are unary.
class SocialServiceClient : public GrpcClient {
 public:
  using GrpcClient::StartCall;

 protected:
  SocialServiceClient(CallInvoker* invoker, const char* service) : GrpcClient(invoker, service) {}
};

/// What the social services share: request context, time limit, and the way of a failure.
///
/// No operation throws. A call that fails on the wire logs one warning and fails its task with an RpcErrorException
/// or a subclass; nothing is retried.
class SocialService : public GrpcService, public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<SocialService>& type) { type.Base<GrpcService>(); }

  /// Drops the calls in flight: their tasks end as cancelled, without a warning.
  void Dispose() override { MarkDestroyed(); }

 protected:
  struct Operation {
    Operation(const char* method, const char* logName = nullptr)
        : Method(method), LogName(logName ? logName : method) {}
    const char* Method;
    const char* LogName;
    std::optional<float> TimeOut;  // seconds, in place of the service's
  };

  virtual const SocialServiceClient& Client() const = 0;
  /// Always throws. A service with typed errors tries them first.
  virtual void ThrowException(const RpcException& failure) const;

  template <class Request>
  Request NewRequest() const {
    Request request;
    SetContext(*request.mutable_request_context());
    return request;
  }

  // The request is serialized before these return, so a reference is safe.

  template <class Response>
  Engine::Task<std::shared_ptr<const Response>> Ask(Operation operation, const RpcMessage& request,
                                                    Engine::CancellationToken token) {
    const RpcMessagePtr response = co_await Call(operation, request, Response::default_instance(), token);
    co_return std::static_pointer_cast<const Response>(response);
  }
  /// For a method whose reply is empty.
  template <class Response>
  Engine::Task<> Send(Operation operation, const RpcMessage& request, Engine::CancellationToken token) {
    co_await Call(operation, request, Response::default_instance(), token);
  }

 private:
  void SetContext(Rpc::BasicRequestContext& context) const;
  Engine::Task<RpcMessagePtr> Call(Operation operation, const RpcMessage& request, const RpcMessage& responseType,
                                   Engine::CancellationToken token);
};

}  // namespace Veltrane
