#pragma once

#include <google/protobuf/message.h>

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "framework/backend/protocol/rpc_exception.h"

namespace Testing {

/// A real gRPC server on loopback, with scripted responses, that records its requests.
///
///   server.Answer<Test_Request, Test_Response>("/qv.rpc.tarquil.TestService/Test",
///       [](const Test_Request& request, Test_Response& response) { response.set_message(request.message()); });
///   server.Script("Test", {.Delay = 0.2});
///   server.Start();
///   ...
///   EXPECT_EQ(server.Take<Test_Request>("Test").at(0).message(), "hello");
///
/// Each server has its own loopback address, so tests can run in parallel on the same port. Handlers are registered by
/// full method name; everything else uses the short name. A handler fails its call by throwing an RpcException.
class RpcServer {
 public:
  static constexpr int Port = 11001;

  /// One call, for stream handlers. Read and Write block, and return false once the call is over.
  class Call {
   public:
    virtual ~Call() = default;
    virtual bool Read(std::string& bytes) = 0;
    virtual bool Write(const std::string& bytes) = 0;
    /// Returns false early if the client disconnects or the server stops.
    virtual bool Wait(double seconds) = 0;
  };

  /// A fault to inject into a call.
  struct Fault {
    double Delay = 0;  // real seconds; Silence never ends
    std::optional<Veltrane::RpcException> Failure;
    std::optional<std::string> Garbage;  // sent instead of the response
    /// Handles the request first, so that only the response is late or lost.
    bool AfterHandling = false;
  };
  static constexpr double Silence = 1e6;

  struct Request {
    std::string Method;  // the short name
    std::map<std::string, std::string> Headers;
    std::string Bytes;
  };

  RpcServer();
  virtual ~RpcServer();
  RpcServer(const RpcServer&) = delete;

  /// "127.x.y.z"
  const std::string& Host() const { return _host; }
  /// Enables TLS from the next Start, with a certificate for `address` generated in `folder`. Returns the root
  /// certificate that signed it.
  std::string UseTls(const std::string& folder, const std::string& address);
  void Start();
  /// Closes all connections. Handlers and state are kept for the next Start.
  void Stop();

  /// Handlers of unary calls run one at a time, under Lock.
  template <class RequestMessage, class Response>
  void Answer(const std::string& method, std::function<void(const RequestMessage&, Response&)> handler) {
    AnswerBytes(method, [handler](const std::string& bytes) {
      Response response;
      handler(Parse<RequestMessage>(bytes), response);
      return response.SerializeAsString();
    });
  }
  /// Stream handlers run concurrently, without the lock.
  void Stream(const std::string& method, std::function<void(Call&)> handler);
  /// Injects a fault into the method's next calls; faults queue up.
  void Script(const std::string& method, const Fault& fault, int times = 1);
  void ClearScript();

  /// The requests since the last call, in order: of one method, or of all.
  std::vector<Request> TakeRequests(const std::string& method = "");
  template <class Message>
  std::vector<Message> Take(const std::string& method) {
    std::vector<Message> messages;
    for (const Request& request : TakeRequests(method)) messages.push_back(Parse<Message>(request.Bytes));
    return messages;
  }

  /// Hold it to access the handlers' state while calls may be running.
  [[nodiscard]] std::unique_lock<std::recursive_mutex> Lock() const { return std::unique_lock(_lock); }

  template <class Message>
  static Message Parse(const std::string& bytes) {
    Message message;
    if (message.ParseFromString(bytes)) return message;
    throw Veltrane::RpcException(Veltrane::RpcStatusCode::InvalidArgument,
                                 "The request is no " + message.GetTypeName());
  }

 private:
  class Running;
  class NativeCall;
  using UnaryHandler = std::function<std::string(const std::string&)>;

  void AnswerBytes(const std::string& method, UnaryHandler handler);
  void Serve(const std::string& method, NativeCall& call);
  Fault NextFault(const std::string& method);

  std::string _host;
  std::string _certificate, _key;
  mutable std::recursive_mutex _lock;
  std::map<std::string, UnaryHandler> _unaryHandlers;
  std::map<std::string, std::function<void(Call&)>> _streamHandlers;
  std::map<std::string, std::vector<Fault>> _faults;
  std::vector<Request> _requests;
  std::unique_ptr<Running> _running;
};

}  // namespace Testing
