#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/frame/routine.h"
#include "engine/object/ordered_map.h"

namespace Engine {

/// One exchange with a web server, http or https.
///
///   auto request = std::make_shared<WebRequest>("https://example.com/texts.json");
///   request->SetTimeout(20);
///   request->Send();
///   co_yield request;                    // or ask IsDone each frame, or Wait
///   if (request->Outcome() == WebRequest::Result::Success) Read(request->Bytes());
///
/// It works in the background, whatever the calling thread does, and ends when it is let go of. Until it is done the
/// answer reads as empty. The body comes as the server sent it: what "Content-Encoding" says of it still holds.
class WebRequest : public AsyncOperation {
 public:
  enum class Result { Success, ConnectionError, ProtocolError };  // the last: the server answered with an error status
  using Headers = std::vector<std::pair<std::string, std::string>>;

  explicit WebRequest(std::string url, std::string method = "GET", std::string body = "");
  ~WebRequest() override;
  /// A POST of a web form.
  static std::shared_ptr<WebRequest> Post(std::string url, const OrderedMap<std::string, std::string>& form);

  // Before it is sent
  void SetHeader(std::string_view name, std::string_view value);
  /// Seconds for the whole exchange; 0 sets no limit.
  void SetTimeout(int seconds) { _timeout = seconds; }
  /// Seconds without a byte coming or going; 0 sets no limit.
  void SetActivityTimeout(int seconds) { _activityTimeout = seconds; }
  /// "host:port" to go through, in place of the system's.
  void SetProxy(std::string proxy) { _proxy = std::move(proxy); }

  void Send();
  /// Ends it at once, with an error. One that is done stays as it is.
  void Abort();
  /// Blocks the calling thread until it is done.
  void Wait() const;

  bool IsDone() const override;
  float Progress() const override;

  Result Outcome() const;
  /// Why it did not succeed; empty when it did.
  const std::string& Error() const;
  bool IsTimedOut() const;
  /// The server had begun to answer when it failed.
  bool IsCutOff() const;
  /// 0 without a whole answer.
  int ResponseCode() const;
  /// As they came, repeated ones too.
  const Headers& ResponseHeaders() const;
  /// The first header of a name, in whatever case; empty without one.
  std::string_view ResponseHeader(std::string_view name) const;
  const std::string& Bytes() const;
  /// The bytes as a text: whatever is no UTF-8 is replaced.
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
  int _timeout = 0, _activityTimeout = 0;
  std::shared_ptr<Exchange> _exchange;
};

}  // namespace Engine
