/*
 * Runs a gRPC server inside the test process and answers calls with handlers and faults looked up
 * by method name. Running owns the listening server and its worker threads; each worker takes one
 * call at a time as a NativeCall and passes it to Serve, which applies the next scripted fault and
 * runs the handler. Handlers, faults and recorded requests are shared between the workers and the
 * test's thread, so they are accessed under the one recursive lock.
 */
#include "tests/support/framework/rpc_server.h"

#include <grpcpp/generic/async_generic_service.h>
#include <grpcpp/server.h>
#include <grpcpp/server_builder.h>

#include <algorithm>
#include <random>
#include <thread>

#include "engine/files/file.h"
#include "engine/object/text.h"

namespace Testing {

using Veltrane::RpcException;
using Veltrane::RpcStatusCode;

namespace {
// Without a slash, rfind gives npos, and npos + 1 wraps to 0, so a name that is already short
// comes back whole.
std::string ShortName(const std::string& method) {
  return method.substr(method.rfind('/') + 1);
}
}  // namespace

/// A call on a queue that nobody else uses, so that every operation can simply wait for its end.
class RpcServer::NativeCall final : public Call {
 public:
  NativeCall(RpcServer& server, grpc::ServerCompletionQueue& queue) : _server(server), _queue(queue) {}

  /// False when the server stops.
  bool Accept(grpc::AsyncGenericService& service) {
    // gRPC wants this before the call is requested. The address of _isOver serves as a second tag,
    // which arrives when the call has ended for whatever reason.
    _context.AsyncNotifyWhenDone(&_isOver);
    service.RequestCall(&_context, &_stream, &_queue, &_queue, this);
    return Await();
  }

  void Run() {
    grpc::Status status;
    try {
      _server.Serve(_context.method(), *this);
    } catch (const RpcException& failure) {
      status = {static_cast<grpc::StatusCode>(failure.StatusCode), failure.Detail};
      for (const auto& [key, value] : failure.Trailers) _context.AddTrailingMetadata(key, value);
    }
    _stream.Finish(status, this);
    Await();
    // The done tag refers to this object's context, so the call must not be destroyed before the
    // tag has arrived. If Await already met it, Wait returns at once.
    Wait(Silence);
  }

  // Every message is recorded as a request of its own, so a stream of three messages leaves three
  // requests with the same headers. When the stream has ended, nothing is recorded and `bytes`
  // stays as it was.
  bool Read(std::string& bytes) override {
    grpc::ByteBuffer buffer;
    _stream.Read(&buffer, this);
    if (!Await()) return false;
    grpc::Slice slice;
    bytes = buffer.DumpToSingleSlice(&slice).ok() ? std::string(slice.begin(), slice.end()) : "";

    Request request{.Method = ShortName(_context.method()), .Bytes = bytes};
    for (const auto& [key, value] : _context.client_metadata()) {
      request.Headers[{key.begin(), key.end()}] = {value.begin(), value.end()};
    }
    const auto guard = _server.Lock();
    _server._requests.push_back(std::move(request));
    return true;
  }

  bool Write(const std::string& bytes) override {
    const grpc::Slice slice(bytes);
    _stream.Write(grpc::ByteBuffer(&slice, 1), this);
    return Await();
  }

  bool Wait(double seconds) override {
    const auto until = std::chrono::system_clock::now() + std::chrono::microseconds(static_cast<long>(seconds * 1e6));
    void* tag = nullptr;
    bool ok = false;
    // Each operation is awaited before the next begins, so only the done tag can still be due
    // here, and any result but a timeout means that the call is over. A wait of 0 seconds skips
    // the queue and reports what is already known.
    if (!_isOver && seconds > 0) _isOver = _queue.AsyncNext(&tag, &ok, until) != grpc::CompletionQueue::TIMEOUT;
    return !_isOver;
  }

 private:
  // Waits for the operation tagged with `this`. The done tag may come first; it is noted in
  // _isOver and the loop goes on, since the operation's own tag is still to come.
  bool Await() {
    void* tag = nullptr;
    bool ok = false;
    while (_queue.Next(&tag, &ok) && tag != this) _isOver = true;
    return ok;
  }

  RpcServer& _server;
  grpc::ServerCompletionQueue& _queue;
  grpc::GenericServerContext _context;
  grpc::GenericServerAsyncReaderWriter _stream{&_context};
  bool _isOver = false;
};

// The part that exists only between Start and Stop. What must survive a restart belongs in
// RpcServer.
class RpcServer::Running {
 public:
  explicit Running(RpcServer& server) {
    // A worker stays with its call to the end, so twelve streams held open leave no worker for a
    // thirteenth call.
    constexpr int kCallsAtOnce = 12;
    grpc::SslServerCredentialsOptions tls;
    tls.pem_key_cert_pairs.push_back({server._key, server._certificate});
    grpc::ServerBuilder builder;
    builder.AddListeningPort(Engine::Format("{0}:{1}", server._host, Port),
                             server._key.empty() ? grpc::InsecureServerCredentials() : grpc::SslServerCredentials(tls));
    // All test servers use the same port. Without this, two that drew the same address could both
    // listen there and split the calls between them.
    builder.AddChannelArgument(GRPC_ARG_ALLOW_REUSEPORT, 0);
    builder.AddChannelArgument(GRPC_ARG_HTTP2_MAX_PING_STRIKES, 0);  // the client keeps its connection alive
    builder.RegisterAsyncGenericService(&_service);
    for (int count = 0; count < kCallsAtOnce; ++count) _queues.push_back(builder.AddCompletionQueue());
    _server = builder.BuildAndStart();
    if (!_server) throw std::runtime_error("The test server cannot listen on " + server._host);
    for (const auto& queue : _queues) _workers.emplace_back(&Running::Work, this, std::ref(server), std::ref(*queue));
  }

  // The order matters. Shutdown with a deadline of now cancels the open calls, which wakes the
  // workers; they must be joined before their queues shut down, because they still start
  // operations there. gRPC also wants each queue drained before it is destroyed.
  ~Running() {
    _server->Shutdown(std::chrono::system_clock::now());
    for (std::thread& worker : _workers) worker.join();
    for (const auto& queue : _queues) {
      queue->Shutdown();
      void* tag = nullptr;
      for (bool ok = false; queue->Next(&tag, &ok);) {
      }
    }
  }

 private:
  void Work(RpcServer& server, grpc::ServerCompletionQueue& queue) {
    while (true) {
      NativeCall call(server, queue);
      if (!call.Accept(_service)) return;
      call.Run();
    }
  }

  // Members are destroyed from the last to the first, so the server goes before the queues and the
  // service that it uses.
  grpc::AsyncGenericService _service;
  std::vector<std::unique_ptr<grpc::ServerCompletionQueue>> _queues;
  std::unique_ptr<grpc::Server> _server;
  std::vector<std::thread> _workers;
};

RpcServer::RpcServer() {
  std::random_device random;
  // Gives 1 to 254, so no part of the address is 0 or 255.
  const auto part = [&] { return 1 + random() % 254; };
  _host = Engine::Format("127.{0}.{1}.{2}", part(), part(), part());
}

// Defaulted here because Running is incomplete in the header. As _running is declared last, it is
// destroyed first, and the workers end while the handlers and the lock still exist.
RpcServer::~RpcServer() = default;

std::string RpcServer::UseTls(const std::string& folder, const std::string& address) {
  std::filesystem::create_directories(folder);
  const std::string request =
      "openssl req -x509 -days 2 -nodes -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 2>/dev/null";
  // The first certificate is a self-signed root, the second is signed by it and names `address` as
  // an IP, so a host name does not work here. The && ends the chain at the first failure.
  const std::string command = Engine::Format(
      "cd '{0}' && {1} -subj /CN=root -keyout root.key -out root.pem && {1} -subj /CN=server -keyout server.key -out "
      "server.pem -CA root.pem -CAkey root.key -addext basicConstraints=CA:FALSE -addext subjectAltName=IP:{2}",
      folder, request, address);
  if (std::system(command.c_str()) != 0) throw std::runtime_error("openssl made no certificate");
  _certificate = Engine::ReadFile(folder + "/server.pem").value();
  _key = Engine::ReadFile(folder + "/server.key").value();
  return Engine::ReadFile(folder + "/root.pem").value();
}

void RpcServer::Start() {
  static std::once_flag initialized;  // and never shut down, as in the client
  std::call_once(initialized, grpc_init);
  // A second Start changes nothing, so a certificate made while the server runs is used only after
  // a Stop.
  if (!_running) _running = std::make_unique<Running>(*this);
}

// Blocks until the workers have ended. Do not call it while holding Lock, because a worker may
// need the lock to finish its call.
void RpcServer::Stop() {
  _running = nullptr;
}

void RpcServer::AnswerBytes(const std::string& method, UnaryHandler handler) {
  const auto guard = Lock();
  _unaryHandlers[method] = std::move(handler);
}

void RpcServer::Stream(const std::string& method, std::function<void(Call&)> handler) {
  const auto guard = Lock();
  _streamHandlers[method] = std::move(handler);
}

void RpcServer::Script(const std::string& method, const Fault& fault, int times) {
  const auto guard = Lock();
  for (; times > 0; --times) _faults[method].push_back(fault);
}

void RpcServer::ClearScript() {
  const auto guard = Lock();
  _faults.clear();
}

// Takes the fault out of the queue as the call begins. With none left, the default fault has no
// delay, failure or garbage and so changes nothing.
RpcServer::Fault RpcServer::NextFault(const std::string& method) {
  const auto guard = Lock();
  std::vector<Fault>& faults = _faults[method];
  if (faults.empty()) return {};
  const Fault next = faults.front();
  faults.erase(faults.begin());
  return next;
}

std::vector<RpcServer::Request> RpcServer::TakeRequests(const std::string& method) {
  const auto guard = Lock();
  std::vector<Request> taken;
  // The list is emptied first, and requests of other methods are put back in their old order, so
  // taking one method's requests keeps the rest for later.
  for (Request& request : std::exchange(_requests, {})) {
    (method.empty() || request.Method == method ? taken : _requests).push_back(std::move(request));
  }
  return taken;
}

void RpcServer::Serve(const std::string& method, NativeCall& call) {
  const Fault fault = NextFault(ShortName(method));
  // Applies the delay, then the failure, then the garbage, and tells whether the normal answer
  // should follow. {.Delay = 0.2, .Garbage = "x"} waits 0.2 s, sends "x" and returns false.
  const auto survivesFault = [&] {
    if (!call.Wait(fault.Delay)) return false;
    if (fault.Failure) throw *fault.Failure;
    if (fault.Garbage) call.Write(*fault.Garbage);
    return !fault.Garbage;
  };

  auto guard = Lock();
  // Copied under the lock, so a test may replace a handler while a call still runs the old one. An
  // unknown method yields an empty function, which counts as false.
  const auto stream = _streamHandlers[method];
  const auto unary = _unaryHandlers[method];
  guard.unlock();
  // A stream meets its fault before the handler runs; AfterHandling has no effect here.
  if (stream) return survivesFault() ? stream(call) : void();
  if (!unary) throw RpcException(RpcStatusCode::Unimplemented, "The test server was not taught " + method);

  std::string request;
  // The request is read before the fault applies, so it is recorded even if the call then fails.
  if (!call.Read(request) || (!fault.AfterHandling && !survivesFault())) return;
  guard.lock();
  const std::string response = unary(request);
  // Released before a late fault, or its delay would hold up all other calls.
  guard.unlock();
  if (!fault.AfterHandling || survivesFault()) call.Write(response);
}

}  // namespace Testing
