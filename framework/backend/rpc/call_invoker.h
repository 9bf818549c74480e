#pragma once

#include <memory>
#include <string>

#include "engine/frame/task.h"
#include "framework/backend/protocol/rpc_exception.h"

namespace Veltrane {

using RpcMessage = google::protobuf::Message;
using RpcMessagePtr = std::shared_ptr<RpcMessage>;

struct RpcMethod {
  std::string Service;                   // "qv.rpc.tarquil.PingService"
  std::string Name;                      // "Ping"
  const RpcMessage* Response = nullptr;  // a message of the type that it answers with

  std::string FullName() const { return "/" + Service + "/" + Name; }
};

struct CallOptions {
  float Timeout = 20;  // in seconds; 0 for no limit
  Engine::CancellationToken Token;
  RpcMetadata Headers;
  /// After a failed connect, calls fail at once for a while. This one tries to connect anew and waits for that.
  bool ResetBackoff = false;
};

struct CallContext {
  RpcMethod Method;
  CallOptions Options = {};

  CallContext WithCallOptionsHeaders(RpcMetadata headers) const;
  CallContext WithCancellationToken(Engine::CancellationToken token) const;
};

class IAsyncStreamReader {
 public:
  virtual ~IAsyncStreamReader() = default;
  /// False at the stream's normal end; fails with the call. One at a time.
  virtual Engine::Task<bool> MoveNext() = 0;
  virtual RpcMessagePtr Current() const = 0;
};

struct StreamWriteOptions {
  bool BufferHint = false;  // the message may wait for the next one; so may the task of its write
  bool NoCompress = false;
};

/// Writes go out in order. Whether the call failed is told by its response, not here.
class IClientStreamWriter {
 public:
  virtual ~IClientStreamWriter() = default;
  virtual Engine::Task<> WriteAsync(const RpcMessage& message) = 0;
  /// No more messages follow.
  virtual Engine::Task<> CompleteAsync() = 0;
  /// For the writes from now on.
  virtual StreamWriteOptions& WriteOptions() = 0;
};

/// A call under way. Its tasks complete on the main thread, and fail with an RpcException.
struct AsyncCall {
  Engine::Task<RpcMetadata> ResponseHeaders;
  Engine::Task<RpcMessagePtr> Response;                // of a call with one answer
  std::shared_ptr<IAsyncStreamReader> ResponseStream;  // of one with many
  std::shared_ptr<IClientStreamWriter> RequestStream;
  Engine::Task<RpcMetadata> Trailers;  // ends with the call
  /// Cancels the call, if it still runs.
  Engine::Action Dispose;
};

enum class CallType { AsyncUnary = 1, AsyncServerStreaming = 2, AsyncClientStreaming = 3, AsyncDuplexStreaming = 4 };

/// Makes calls to the backend: the channel, and every stage in front of it. Use it on the main thread. A call that is
/// refused before it starts throws its RpcException at once.
class CallInvoker {
 public:
  virtual ~CallInvoker() = default;

  AsyncCall AsyncUnaryCall(const RpcMessage& request, CallContext context) {
    return Start(CallType::AsyncUnary, &request, std::move(context));
  }
  AsyncCall AsyncServerStreamingCall(const RpcMessage& request, CallContext context) {
    return Start(CallType::AsyncServerStreaming, &request, std::move(context));
  }
  AsyncCall AsyncClientStreamingCall(CallContext context) {
    return Start(CallType::AsyncClientStreaming, nullptr, std::move(context));
  }
  AsyncCall AsyncDuplexStreamingCall(CallContext context) {
    return Start(CallType::AsyncDuplexStreaming, nullptr, std::move(context));
  }

  /// Any of these. The request is null where a stream brings the requests.
  virtual AsyncCall Start(CallType type, const RpcMessage* request, CallContext context) = 0;
};

/// The invoker that all clients share. They may be made before there is a channel, and outlast one.
class GRPCCallInvoker final : public Engine::Object, public CallInvoker {
 public:
  void SetCallInvoker(std::shared_ptr<CallInvoker> invoker) { _invoker = std::move(invoker); }
  /// Throws std::logic_error before the first connect.
  void ValidateStatus() const;

  AsyncCall Start(CallType type, const RpcMessage* request, CallContext context) override;

 private:
  std::shared_ptr<CallInvoker> _invoker;
};

}  // namespace Veltrane
