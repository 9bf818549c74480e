#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/frame/routine.h"

namespace Engine {

/// An HTTP or HTTPS request.
///
///   auto request = std::make_shared<WebRequest>("https://example.com/texts.json");
///   request->SetTimeout(20);
///   request->Send();
///   co_yield request;                    // or ask IsDone each frame, or Wait
///   if (request->Outcome() == WebRequest::Result::Success) Read(request->Bytes());
///
/// Runs on a background thread and is aborted when destroyed. The response is empty until it is done. The body is not
/// decoded: "Content-Encoding" still applies.
class WebRequest : public AsyncOperation {
 public:
  enum class Result { Success, ConnectionError, ProtocolError };  // ProtocolError: an HTTP error status
  using Headers = std::vector<std::pair<std::string, std::string>>;

  /// A larger response is a failure.
  static constexpr std::size_t MaxSize = 64 << 20;

  /// The URL needs no escaping.
  explicit WebRequest(std::string url, std::string method = "GET", std::string body = "");
  ~WebRequest() override;

  /// Escapes what a URL cannot hold: blanks, control characters, non-ASCII letters and a "%" that begins no code.
  static std::string Escape(std::string_view url);

  // Before it is sent
  void SetHeader(std::string_view name, std::string_view value);
  /// Limit for the whole request; 0 for no limit.
  void SetTimeout(int seconds) { _timeout = seconds; }
  /// Limit on the time without traffic; 0 for no limit.
  void SetActivityTimeout(int seconds) { _activityTimeout = seconds; }
  /// In place of those two: limits on the wait for the response, whatever the bodies take, and on a body that stands still.
  /// 0 takes the other one.
  void SetPhaseTimeouts(int response, int body) {
    _responseTimeout = response ? response : body;
    _bodyTimeout = body ? body : response;
  }
  /// "host:port"; overrides the system's proxy.
  void SetProxy(std::string proxy) { _proxy = std::move(proxy); }

  void Send();
  /// Fails the request at once; no effect if it is done.
  void Abort();
  /// Blocks the calling thread until it is done.
  void Wait() const;

  bool IsDone() const override;
  float Progress() const override;

  Result Outcome() const;
  /// Empty on success.
  const std::string& Error() const;
  bool IsTimedOut() const;
  /// Whether it failed after the response had started.
  bool IsCutOff() const;
  /// Whether the whole body has gone out.
  bool IsBodySent() const;
  /// 0 without a complete response.
  int ResponseCode() const;
  /// In the order received, duplicates included.
  const Headers& ResponseHeaders() const;
  /// The first header with this name (case-insensitive); empty if absent.
  std::string_view ResponseHeader(std::string_view name) const;
  const std::string& Bytes() const;
  /// The body, with invalid UTF-8 replaced.
  std::string Text() const;

 private:
  friend class WebWorker;
  struct Answer {
    Result Outcome = Result::Success;
    std::string Error;
    bool IsTimedOut = false;
    bool IsCutOff = false;
    int Code = 0;
    Headers Fields;
    std::string Body;
  };
  struct Exchange;
  const Answer& Received() const;

  std::string _url, _method, _body, _proxy;
  Headers _headers;
  int _timeout = 0, _activityTimeout = 0, _responseTimeout = 0, _bodyTimeout = 0;
  std::shared_ptr<Exchange> _exchange;
};

}  // namespace Engine
