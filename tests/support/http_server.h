#pragma once

#include <condition_variable>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace Testing {

/// An HTTP server on loopback, with scripted replies, that records its requests.
///
///   HttpServer server;
///   server.Answer("/texts", {{503}, {200, "hello"}});        // the last answer stays
///   Fetch(server.Url("/texts"));
///   EXPECT_EQ(server.TakeRequests().at(0).Headers["accept"], "text/plain");
///
/// Paths without a reply get 404.
class HttpServer {
 public:
  using Fields = std::map<std::string, std::string>;
  struct Reply {
    int Status = 200;  // 0: the connection is closed without a reply
    std::string Body = "";
    Fields Headers = {};
    double Delay = 0;     // seconds before sending; cut short when the server stops
    bool Breaks = false;  // the connection is lost after half the body
    double Pause = 0;     // seconds between the halves of the body
  };
  struct Request {
    std::string Method, Path, Body;  // the path with its query
    Fields Headers;                  // names in lower case
  };

  HttpServer();
  ~HttpServer();
  HttpServer(const HttpServer&) = delete;

  std::string Url(const std::string& path) const;
  /// Sets the successive replies for a path.
  void Answer(const std::string& path, std::vector<Reply> replies);
  /// Sends what is delayed, and delays nothing any more.
  void Hurry();
  /// The requests since the last call, in arrival order.
  std::vector<Request> TakeRequests();

 private:
  void Accept();
  void Serve(int connection);
  /// Waits, unless it hurries. False when the server stops.
  bool Rest(double seconds);
  Reply Next(const Request& request);

  int _listener = -1;
  int _port = 0;
  std::mutex _lock;
  std::condition_variable _woken;
  bool _ending = false;
  bool _hurries = false;
  std::map<std::string, std::vector<Reply>> _replies;
  std::vector<Request> _requests;
  std::thread _accepting;
  std::vector<std::thread> _serving;
};

}  // namespace Testing
