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

/// A real gRPC server on this machine that answers as a test tells it to, and remembers what it was asked.
///
///   server.Answer<Test_Request, Test_Response>("/qv.rpc.tarquil.TestService/Test",
///       [](const Test_Request& request, Test_Response& response) { response.set_message(request.message()); });
///   server.Script("Test", {.Delay = 0.2});
///   server.Start();
///   ...
///   EXPECT_EQ(server.Take<Test_Request>("Test").at(0).message(), "hello");
///
/// Every server has a loopback address of its own, so that tests run side by side on the same port. Methods are taught
/// by their full name; all else knows them by their short one. A handler fails its call by throwing an RpcException.
class RpcServer {
 public:
  static constexpr int Port = 11001;

  /// One call, for handlers of streams. Read and Write block; both are false once the call is over.
  class Call {
   public:
    virtual ~Call() = default;
    virtual bool Read(std::string& bytes) = 0;
    virtual bool Write(const std::string& bytes) = 0;
    /// False, sooner, when the client has gone or the server stops.
    virtual bool Wait(double seconds) = 0;
  };

  /// What goes wrong with a call.
  struct Fault {
    double Delay = 0;  // real seconds; Silence never ends
    std::optional<Veltrane::RpcException> Failure;
    std::optional<std::string> Garbage;  // sent in place of the answer
    /// The request takes effect first, and it is the answer that is late or lost.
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
  /// From the next Start on it speaks TLS, with a certificate for that address, made now in the folder. Returns the
  /// root that signed it.
  std::string UseTls(const std::string& folder, const std::string& address);
  void Start();
  /// Cuts all connections. What it was taught and what it knows stays for the next Start.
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
  /// Handlers of streams run side by side, without the lock.
  void Stream(const std::string& method, std::function<void(Call&)> handler);
  /// The next calls of the method go wrong; faults queue up.
  void Script(const std::string& method, const Fault& fault, int times = 1);
  void ClearScript();

  /// The requests since the last time, in order: of one method, or of all.
  std::vector<Request> TakeRequests(const std::string& method = "");
  template <class Message>
  std::vector<Message> Take(const std::string& method) {
    std::vector<Message> messages;
    for (const Request& request : TakeRequests(method)) messages.push_back(Parse<Message>(request.Bytes));
    return messages;
  }

  /// Hold it to touch what handlers use while calls may be under way.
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
