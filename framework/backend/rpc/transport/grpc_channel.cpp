#include "framework/backend/rpc/transport/grpc_channel.h"

#include <google/protobuf/message.h>
#include <grpcpp/create_channel.h>
#include <grpcpp/generic/generic_stub.h>
#include <grpcpp/impl/codegen/proto_utils.h>
#include <grpcpp/security/credentials.h>

#include <cmath>
#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <set>
#include <thread>

namespace Veltrane {

namespace {

using Engine::Task;
using Engine::TaskSource;

grpc::ByteBuffer ToBuffer(const RpcMessage& message) {
  const grpc::Slice slice(message.SerializeAsString());
  return grpc::ByteBuffer(&slice, 1);
}

RpcMetadata ToMetadata(const std::multimap<grpc::string_ref, grpc::string_ref>& entries) {
  RpcMetadata metadata;
  for (const auto& [key, value] : entries) {
    metadata.emplace_back(std::string(key.begin(), key.end()), std::string(value.begin(), value.end()));
  }
  return metadata;
}

/// A request header's key in lower case, as the protocol wants it. Throws for a header that may not be sent, for which the
/// library would end the program.
std::string ToHeaderKey(const std::string& name, const std::string& value) {
  const std::string key = Engine::ToLower(name);
  const grpc_slice slice = grpc::SliceReferencingString(key);
  if (!grpc_header_key_is_legal(slice) ||
      (!grpc_is_binary_header(slice) && !grpc_header_nonbin_value_is_legal(grpc::SliceReferencingString(value)))) {
    throw std::invalid_argument("The request header \"" + name + "\" holds what may not be sent");
  }
  return key;
}

/// The library's side of one call, of any type.
class NativeCall {
 public:
  explicit NativeCall(const CallContext& context)
      : _responseType(context.Method.Response), _token(context.Options.Token) {
    for (const auto& [key, value] : context.Options.Headers) Context.AddMetadata(ToHeaderKey(key, value), value);
    if (const float timeout = context.Options.Timeout; timeout > 0) {
      Context.set_deadline(std::chrono::system_clock::now() + std::chrono::milliseconds(std::lround(timeout * 1000)));
    }
    _token.Register(Cancel);
  }
  NativeCall(const NativeCall&) = delete;
  ~NativeCall() { _token.Unregister(Cancel); }

  /// Null, and the call has failed, when the buffer holds no such message.
  RpcMessagePtr ParseBuffer() {
    RpcMessagePtr response(_responseType->New());
    if (grpc::SerializationTraits<RpcMessage>::Deserialize(&Buffer, response.get()).ok()) return response;
    _isUnreadable = true;
    return nullptr;
  }

  /// Null for a call that ended well.
  std::exception_ptr Failure() const {
    if (_isUnreadable)
      return std::make_exception_ptr(RpcException(RpcStatusCode::Internal, "The response cannot be read"));
    if (Status.ok()) return nullptr;
    return std::make_exception_ptr(
        RpcException(static_cast<RpcStatusCode>(Status.error_code()), Status.error_message(), Trailers()));
  }
  RpcMetadata Headers() const { return ToMetadata(Context.GetServerInitialMetadata()); }
  RpcMetadata Trailers() const { return ToMetadata(Context.GetServerTrailingMetadata()); }

 private:
  // Shared with Cancel, which a token on another thread may be running while this call ends
  const std::shared_ptr<grpc::ClientContext> _context = std::make_shared<grpc::ClientContext>();
  const RpcMessage* _responseType;
  Engine::CancellationToken _token;
  bool _isUnreadable = false;

 public:
  grpc::ClientContext& Context = *_context;
  const Engine::Action Cancel = [context = std::weak_ptr(_context)] {
    if (const auto running = context.lock()) running->TryCancel();
  };
  grpc::ByteBuffer Buffer;
  grpc::Status Status;
};

/// What the caller holds of a call. Only the main thread touches it.
class CallResults final : public IAsyncStreamReader {
 public:
  TaskSource<RpcMetadata> Headers;
  TaskSource<RpcMessagePtr> Response;
  TaskSource<RpcMetadata> Trailers;

  Task<bool> MoveNext() override {
    if (_reader) throw std::logic_error("The stream is being read already");
    const Task<bool> next = _reader.emplace().Task();
    ServeReader();
    return next;
  }
  RpcMessagePtr Current() const override { return _current; }

  void OnMessage(RpcMessagePtr message) {
    _unread.push_back(std::move(message));
    ServeReader();
  }

  void OnFinished(const std::exception_ptr& failure, RpcMetadata trailers) {
    if (failure) {
      Fail(Headers, failure);
      Fail(Trailers, failure);
      Fail(Response, failure);
    } else {
      Trailers.SetResult(std::move(trailers));
      Response.SetResult(_unread.empty() ? nullptr : _unread.front());
    }
    ServeReader();
  }

 private:
  template <class T>
  static void Fail(const TaskSource<T>& source, const std::exception_ptr& failure) {
    source.SetFailure(failure);
    source.Task().Failure();  // counts as observed: a caller looks at only one of the tasks
  }

  void ServeReader() {
    if (!_reader || (_unread.empty() && !Trailers.Task().IsDone())) return;
    const TaskSource<bool> reader = *std::exchange(_reader, std::nullopt);
    if (!_unread.empty()) {
      _current = std::move(_unread.front());
      _unread.pop_front();
      reader.SetResult(true);
    } else if (const std::exception_ptr failure = Trailers.Task().Failure()) {
      reader.SetFailure(failure);
    } else {
      reader.SetResult(false);
    }
  }

  std::deque<RpcMessagePtr> _unread;
  RpcMessagePtr _current;
  std::optional<TaskSource<bool>> _reader;
};

/// The network thread, and the queue through which it reaches the main thread.
class NetworkThread {
 public:
  /// Runs on the network thread when an operation of the library has ended, with whether it went well.
  using Step = std::function<void(bool ok)>;

  grpc::CompletionQueue Queue;

  ~NetworkThread() { Stop(); }

  static void* Then(Step step) { return new Step(std::move(step)); }

  /// Between these two a call may start operations. From any thread.
  void Begin(NativeCall& call) {
    const std::lock_guard guard(_lock);
    _running.insert(&call);
  }
  void End(NativeCall& call) {
    const std::lock_guard guard(_lock);
    _running.erase(&call);
    _changed.notify_all();
  }

  void Post(std::function<void()> delivery) {
    const std::lock_guard guard(_lock);
    _deliveries.push_back(std::move(delivery));
    _changed.notify_all();
  }

  /// Runs the oldest delivery, waiting for one up to a moment. A delivery may call this again.
  bool DeliverOne(std::chrono::steady_clock::time_point until = {}) {
    std::unique_lock guard(_lock);
    if (_deliveries.empty() && until > std::chrono::steady_clock::now()) {
      _changed.wait_until(guard, until, [&] { return !_deliveries.empty(); });
    }
    if (_deliveries.empty()) return false;
    const std::function<void()> delivery = std::move(_deliveries.front());
    _deliveries.pop_front();
    guard.unlock();
    delivery();
    return true;
  }

  std::size_t DeliveryCount() {
    const std::lock_guard guard(_lock);
    return _deliveries.size();
  }

  /// Cancels all calls. Their last deliveries are queued when it returns.
  void Stop() {
    if (!_thread.joinable()) return;
    {
      std::unique_lock guard(_lock);
      for (NativeCall* call : _running) call->Cancel();
      _changed.wait(guard, [&] { return _running.empty(); });
    }
    Queue.Shutdown();
    _thread.join();
  }

 private:
  void Run() {
    void* tag = nullptr;
    for (bool ok = false; Queue.Next(&tag, &ok);) (*std::unique_ptr<Step>(static_cast<Step*>(tag)))(ok);
  }

  std::mutex _lock;
  std::condition_variable _changed;
  std::set<NativeCall*> _running;
  std::deque<std::function<void()>> _deliveries;
  std::thread _thread{[this] { Run(); }};
};

/// A call with a stream in either direction. It reads ahead, and writes one message after another.
class StreamCall final : public IClientStreamWriter, public std::enable_shared_from_this<StreamCall> {
 public:
  StreamCall(const CallContext& context, NetworkThread* network, bool hasOneResponse)
      : _call(context), _network(network), _hasOneResponse(hasOneResponse) {}

  AsyncCall Start(grpc::GenericStub& stub, const std::string& method) {
    _stream = stub.PrepareCall(&_call.Context, method, &_network->Queue);
    _network->Begin(_call);
    _stream->StartCall(Then(&StreamCall::OnStarted));
    return {.ResponseHeaders = _results->Headers.Task(),
            .Response = _results->Response.Task(),
            .ResponseStream = _hasOneResponse ? nullptr : _results,
            .RequestStream = shared_from_this(),
            .Trailers = _results->Trailers.Task(),
            .Dispose = _call.Cancel};
  }

  Task<> WriteAsync(const RpcMessage& message) override { return Enqueue(ToBuffer(message)); }
  Task<> CompleteAsync() override { return Enqueue(std::nullopt); }
  StreamWriteOptions& WriteOptions() override { return _writeOptions; }

 private:
  struct Write {
    std::optional<grpc::ByteBuffer> Message;  // none: the end of the stream
    StreamWriteOptions Options;
    TaskSource<> Done;
  };

  void* Then(void (StreamCall::*step)(bool)) {
    return NetworkThread::Then([self = shared_from_this(), step](bool ok) { (self.get()->*step)(ok); });
  }

  Task<> Enqueue(std::optional<grpc::ByteBuffer> message) {
    const std::lock_guard guard(_lock);
    if (std::exchange(_isCompleted, _isCompleted || !message)) throw std::logic_error("The request stream is complete");
    if (_isFinishing) return Task<>::FromResult();
    const Task<> done = _writes.emplace_back(Write{std::move(message), _writeOptions, {}}).Done.Task();
    if (!_isWriting) WriteNext();
    return done;
  }

  /// With the lock held.
  void WriteNext() {
    _isWriting = !_writes.empty();
    if (!_isWriting) return;
    const auto& message = _writes.front().Message;
    grpc::WriteOptions options;
    if (_writes.front().Options.BufferHint) options.set_buffer_hint();
    if (_writes.front().Options.NoCompress) options.set_no_compression();
    message ? _stream->Write(*message, options, Then(&StreamCall::OnWritten))
            : _stream->WritesDone(Then(&StreamCall::OnWritten));
  }

  // The steps, on the network thread

  void OnStarted(bool) {
    _stream->ReadInitialMetadata(Then(&StreamCall::OnHeaders));
    const std::lock_guard guard(_lock);
    WriteNext();
  }

  void OnWritten(bool) {
    const std::lock_guard guard(_lock);
    _network->Post([done = _writes.front().Done] { done.SetResult(); });
    _writes.pop_front();
    WriteNext();
    if (_isFinishing && !_isWriting) _stream->Finish(&_call.Status, Then(&StreamCall::OnFinished));
  }

  void OnHeaders(bool ok) {
    if (ok) _network->Post([results = _results, headers = _call.Headers()] { results->Headers.SetResult(headers); });
    _stream->Read(&_call.Buffer, Then(&StreamCall::OnRead));
  }

  void OnRead(bool ok) {
    if (const RpcMessagePtr message = ok ? _call.ParseBuffer() : nullptr) {
      _hasResponse = true;
      _network->Post([results = _results, message] { results->OnMessage(message); });
      return _stream->Read(&_call.Buffer, Then(&StreamCall::OnRead));
    }
    if (ok) _call.Cancel();
    const std::lock_guard guard(_lock);
    _isFinishing = true;
    if (!_isWriting) _stream->Finish(&_call.Status, Then(&StreamCall::OnFinished));
  }

  void OnFinished(bool) {
    if (_hasOneResponse && !_hasResponse && _call.Status.ok()) _call.Status = {grpc::INTERNAL, "There is no response"};
    _network->Post([results = _results, failure = _call.Failure(), trailers = _call.Trailers()] {
      if (!failure) results->Headers.SetResult();
      results->OnFinished(failure, trailers);
    });
    _network->End(_call);
  }

  NativeCall _call;
  NetworkThread* _network;  // it outlasts every call that has not finished
  const bool _hasOneResponse;
  bool _hasResponse = false;
  const std::shared_ptr<CallResults> _results = std::make_shared<CallResults>();
  std::unique_ptr<grpc::GenericClientAsyncReaderWriter> _stream;
  StreamWriteOptions _writeOptions;  // main thread only

  std::mutex _lock;
  std::deque<Write> _writes;
  bool _isWriting = true;  // starting the call counts as a write
  bool _isCompleted = false;
  bool _isFinishing = false;
};

class NativeChannel final : public GRPCChannel {
 public:
  explicit NativeChannel(const ChannelTarget& target) : _target(target) {
    if (_target.IsPeerAllowed) Open();
  }

  Task<> ConnectAsync() override {
    if (_channel) _channel->GetState(true);
    return _ready.Task();
  }

  void Deliver(std::chrono::milliseconds limit) override {
    if (_channel && !_ready.Task().IsDone() && _channel->GetState(false) == GRPC_CHANNEL_READY) _ready.SetResult();
    // Only what is there now: a busy stream must not hold the frame.
    for (std::size_t count = _network.DeliveryCount(); count > 0 && _network.DeliverOne(); --count) {
    }
    const auto until = std::chrono::steady_clock::now() + limit;
    while (_unaryCalls > 0 && std::chrono::steady_clock::now() < until) _network.DeliverOne(until);
  }

  void Shutdown() override {
    _isShutDown = true;
    _network.Stop();
    _stub.reset();
    _channel = nullptr;
    _ready.SetCancelled();
    while (_network.DeliverOne()) {
    }
  }

  AsyncCall Start(CallType type, const RpcMessage* request, CallContext context) override {
    grpc::GenericStub& stub = StubFor(context);
    if (type == CallType::AsyncUnary) return StartUnary(stub, *request, context);
    const bool hasOneResponse = type == CallType::AsyncClientStreaming;
    AsyncCall call =
        std::make_shared<StreamCall>(context, &_network, hasOneResponse)->Start(stub, context.Method.FullName());
    if (request) {
      const auto writer = std::exchange(call.RequestStream, nullptr);
      (void)writer->WriteAsync(*request);
      (void)writer->CompleteAsync();
    }
    return call;
  }

 private:
  AsyncCall StartUnary(grpc::GenericStub& stub, const RpcMessage& request, const CallContext& context) {
    const auto call = std::make_shared<NativeCall>(context);
    const auto results = std::make_shared<CallResults>();
    const auto onFinished = [this, call, results](bool) {
      const RpcMessagePtr response = call->Status.ok() ? call->ParseBuffer() : nullptr;
      _network.Post(
          [this, results, response, failure = call->Failure(), headers = call->Headers(), trailers = call->Trailers()] {
            --_unaryCalls;
            if (response || !headers.empty()) results->Headers.SetResult(headers);
            if (response) results->OnMessage(response);
            results->OnFinished(failure, trailers);
          });
      _network.End(*call);
    };
    ++_unaryCalls;
    _network.Begin(*call);
    // The reader lies in the call's own memory, which the context keeps.
    auto* reader =
        stub.PrepareUnaryCall(&call->Context, context.Method.FullName(), ToBuffer(request), &_network.Queue).release();
    reader->StartCall();
    reader->Finish(&call->Buffer, &call->Status, NetworkThread::Then(onFinished));
    return {.ResponseHeaders = results->Headers.Task(),
            .Response = results->Response.Task(),
            .Trailers = results->Trailers.Task(),
            .Dispose = call->Cancel};
  }

  void Open() {
    grpc::ChannelArguments arguments;
    for (const auto& [name, value] : _target.Options) {
      const int* number = std::get_if<int>(&value);
      number ? arguments.SetInt(name, *number) : arguments.SetString(name, std::get<std::string>(value));
    }
    // Connections of its own, so that a new channel does not inherit the back-off of an old one.
    arguments.SetInt(GRPC_ARG_USE_LOCAL_SUBCHANNEL_POOL, 1);
    // Left alone, the library would prefer the variables grpc_proxy and https_proxy.
    const char* proxy = std::getenv("http_proxy");
    proxy ? arguments.SetString(GRPC_ARG_HTTP_PROXY, proxy) : arguments.SetInt(GRPC_ARG_ENABLE_HTTP_PROXY, 0);

    const auto credentials = _target.RootCertificates
                                 ? grpc::SslCredentials({.pem_root_certs = *_target.RootCertificates})
                                 : grpc::InsecureChannelCredentials();
    _channel = grpc::CreateCustomChannel("dns:///" + _target.Host + ":" + std::to_string(_target.Port), credentials,
                                         arguments);
    _stub.emplace(_channel);
  }

  grpc::GenericStub& StubFor(const CallContext& context) {
    if (_isShutDown) throw RpcException(RpcStatusCode::Cancelled, "The channel is shut down");
    if (!_channel) throw RpcException(RpcStatusCode::Unavailable, _target.Host + " is not an allowed peer");
    // The library can end its back-off, but goes on refusing calls until the next attempt has succeeded. On a new
    // channel they wait for it.
    if (context.Options.ResetBackoff && _channel->GetState(false) == GRPC_CHANNEL_TRANSIENT_FAILURE) Open();
    return *_stub;
  }

  const ChannelTarget _target;
  std::shared_ptr<grpc::Channel> _channel;
  std::optional<grpc::GenericStub> _stub;
  TaskSource<> _ready;
  int _unaryCalls = 0;  // started and not yet delivered
  bool _isShutDown = false;
  NetworkThread _network;
};

}  // namespace

std::shared_ptr<GRPCChannel> GRPCChannel::Create(const ChannelTarget& target) {
  // For the rest of the process: the library's shutdown may run on a thread of its own and race with the exit.
  static std::once_flag initialized;
  std::call_once(initialized, grpc_init);
  return std::make_shared<NativeChannel>(target);
}

}  // namespace Veltrane
