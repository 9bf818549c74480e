#pragma once

#include "framework/backend/rpc/call_invoker.h"

namespace Veltrane {

/// The answers of a server-streaming call. Dropping it cancels the call.
template <class Response>
class ServerStream {
 public:
  explicit ServerStream(AsyncCall call) : _call(std::move(call)) {}
  ServerStream(const ServerStream&) = delete;
  ~ServerStream() { _call.Dispose(); }

  Engine::Task<bool> MoveNext() { return _call.ResponseStream->MoveNext(); }
  const Response& Current() const { return static_cast<const Response&>(*_call.ResponseStream->Current()); }

 private:
  AsyncCall _call;
};

/// The base of the typed clients of backend services; service_clients.h has examples. Bind one with BindGrpcClient.
///
///   const CallOptions options{.Timeout = 5};
///   try {
///     const auto response = co_await _client->LoginAsync(request, options);
///   } catch (const RpcException& failure) {
class GrpcClient : public Engine::Object {
 protected:
  GrpcClient(CallInvoker* invoker, const char* service) : _invoker(invoker), _service(service) {}

  /// A method of the service, called like a function. A call that is refused before it starts throws at once.
  template <class Request, class Response>
  class Method {
   public:
    Method(const GrpcClient* client, const char* name)
        : _invoker(client->_invoker), _service(client->_service), _name(name) {}

    Engine::Task<Response> operator()(const Request& request, const CallOptions& options = {}) const {
      // No coroutine itself, so that a refusal is not kept in the task.
      const CallContext context{{_service, _name, &Response::default_instance()}, options};
      return Typed(_invoker->AsyncUnaryCall(request, context).Response);
    }

   private:
    static Engine::Task<Response> Typed(Engine::Task<RpcMessagePtr> pending) {
      const RpcMessagePtr response = co_await pending;
      co_return std::move(static_cast<Response&>(*response));
    }

    CallInvoker* _invoker;
    const char* _service;
    const char* _name;
  };

  /// `responseType` is any message of the type that the method answers with.
  Engine::Task<RpcMessagePtr> StartCall(const char* method, const RpcMessage& request, const RpcMessage& responseType,
                                        const CallOptions& options) const {
    return _invoker->AsyncUnaryCall(request, ContextOf(method, responseType, options)).Response;
  }

  template <class Response>
  ServerStream<Response> CallStream(const char* method, const RpcMessage& request, const CallOptions& options) const {
    return ServerStream<Response>(
        _invoker->AsyncServerStreamingCall(request, ContextOf(method, Response::default_instance(), options)));
  }

 private:
  CallContext ContextOf(const char* method, const RpcMessage& responseType, const CallOptions& options) const {
    return {{_service, method, &responseType}, options};
  }

  CallInvoker* _invoker;
  const char* _service;
};

}  // namespace Veltrane
