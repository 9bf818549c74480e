/*
 * Sends HTTP requests with libcurl on one background thread and hands each outcome back to the
 * request that started it. Send fills a curl handle from the request's settings and queues the
 * shared Exchange; the worker adds it to its multi handle, and curl's callbacks gather headers,
 * body and progress in it. When the transfer ends, Finish makes an Answer of them and Complete
 * publishes it, unless Abort came first. The getters read it only once Done is set. The worker
 * holds its own share of the Exchange, so a request may be destroyed while its transfer still
 * runs.
 */
#include "engine/files/web_request.h"

#include <curl/curl.h>
#include <sys/socket.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

#include "engine/object/text.h"

namespace Engine {

/// State shared between a request and the worker thread. The first outcome wins.
struct WebRequest::Exchange {
  ~Exchange() {
    // The handle goes first because curl does not copy the header list and may use it until then.
    // Both calls accept null, as in a request that was never sent.
    curl_easy_cleanup(Handle);
    curl_slist_free_all(Headers);
  }

  void Prepare(const WebRequest& request);

  // Called by the worker with the result and by Abort from the request's side. Received is written
  // before Done is set, so whoever sees Done true may read it without the lock; later calls change
  // nothing.
  bool Complete(Answer answer) {
    std::lock_guard guard(Lock);
    if (Done) return false;
    Received = std::move(answer);
    Done = true;
    Done.notify_all();
    return true;
  }

  static std::size_t TakeBody(char* data, std::size_t, std::size_t size, Exchange* self) {
    // Any count other than the one offered makes curl fail the transfer. MaxSize is 67,108,864
    // bytes, and this check also holds for bodies whose size was not announced.
    if (self->Incoming.Body.size() + size > WebRequest::MaxSize) return 0;  // ends the request
    self->Incoming.Body.append(data, size);
    return size;
  }
  static std::size_t TakeHeader(char* data, std::size_t, std::size_t size, Exchange* self) {
    const std::string_view line = Trim({data, size});
    const std::size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) {  // after a redirect, keep only the last response's headers
      self->Incoming.Fields.clear();
      self->Status = line;
    } else if (colon != std::string_view::npos) {
      self->Incoming.Fields.emplace_back(Trim(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    } else if (line.empty() && !self->HasResponse && self->IsFinalResponse()) {
      self->HasResponse = true;
      self->Moved = -1;
    }
    return size;
  }
  /// Neither "100 Continue" nor a redirect.
  bool IsFinalResponse() const {
    long code = 0;
    curl_easy_getinfo(Handle, CURLINFO_RESPONSE_CODE, &code);
    const auto isLocation = [](const auto& field) { return EqualsIgnoringCase(field.first, "Location"); };
    return code >= 200 && (code / 100 != 3 || std::ranges::none_of(Incoming.Fields, isLocation));
  }
  /// Called at least twice a second. Another result than 0 ends the request.
  static int TakeProgress(Exchange* self, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t sent) {
    const auto bytesSent = static_cast<std::size_t>(sent);
    self->BodyBytesSent = std::max<std::size_t>(self->BodyBytesSent, bytesSent);  // a redirect begins at 0 again
    if (total > 0) self->Progress = static_cast<float>(now) / static_cast<float>(total);

    const auto time = std::chrono::steady_clock::now();
    // Until the final response starts, only sent bytes count as movement, so the body of a
    // redirect does not extend the wait.
    const curl_off_t moved = self->HasResponse ? sent + now : sent;
    // The -1 equals no byte count, so the first call after a reset starts the wait anew.
    if (std::exchange(self->Moved, moved) != moved) self->LastMove = time;
    // With a body of 1000 bytes, 400 sent falls under BodyTimeout, while 0 or 1000 sent falls
    // under ResponseTimeout until the headers are in.
    const bool isInBody = self->HasResponse || (bytesSent > 0 && bytesSent < self->Body.size());
    const std::chrono::seconds limit(isInBody ? self->BodyTimeout : self->ResponseTimeout);
    return limit.count() > 0 && time - self->LastMove >= limit;
  }

  /// The wait for the response begins when the body is sent, so the system must not hold megabytes of it.
  static int LimitSendBuffer(void*, curl_socket_t socket, curlsocktype) {
    const int size = 64 << 10;
    ::setsockopt(socket, SOL_SOCKET, SO_SNDBUF, &size, sizeof size);
    return CURL_SOCKOPT_OK;
  }

  std::mutex Lock;
  std::atomic<bool> Done = false;
  std::atomic<float> Progress = 0;
  std::atomic<std::size_t> BodyBytesSent = 0;
  Answer Received;  // immutable once done

  // Owned by the worker thread once sent
  CURL* Handle = nullptr;
  curl_slist* Headers = nullptr;
  std::string Body;
  Answer Incoming;
  std::string Status;
  bool HasResponse = false;  // its headers
  int ResponseTimeout = 0, BodyTimeout = 0;
  curl_off_t Moved = -1;  // bytes of the bodies; -1 when a limit begins to count
  std::chrono::steady_clock::time_point LastMove;
};

// Runs on the caller's thread before the worker knows the exchange, so no lock is needed. It
// copies what the transfer needs, because the request may be gone before the transfer ends.
void WebRequest::Exchange::Prepare(const WebRequest& request) {
  Handle = curl_easy_init();
  // curl copies string options, so temporaries like the escaped URL may be passed;
  // CURLOPT_POSTFIELDS is the exception and points into Body.
  const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(Handle, option, value); };
  set(CURLOPT_PRIVATE, this);
  set(CURLOPT_URL, Escape(request._url).c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_FOLLOWLOCATION, 1L);
  set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  set(CURLOPT_MAXREDIRS, 10L);
  set(CURLOPT_MAXFILESIZE, static_cast<long>(WebRequest::MaxSize));  // where the size is announced
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // when aborted, does not wait for a slow name server
  set(CURLOPT_TIMEOUT, static_cast<long>(request._timeout));
  set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(request._activityTimeout));  // then the speed limit applies
  set(CURLOPT_LOW_SPEED_LIMIT, 1L);
  set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(request._activityTimeout));
  if (request._responseTimeout) set(CURLOPT_SOCKOPTFUNCTION, &LimitSendBuffer);
  ResponseTimeout = request._responseTimeout;
  BodyTimeout = request._bodyTimeout;
  if (!request._proxy.empty()) set(CURLOPT_PROXY, request._proxy.c_str());

  Body = request._body;
  bool namesType = false;
  for (const auto& [name, value] : request._headers) {
    namesType = namesType || EqualsIgnoringCase(name, "Content-Type");
    // curl takes "Name;" as a header with an empty value; "Name:" would remove the header instead.
    Headers = curl_slist_append(Headers, (name + (value.empty() ? ";" : ": " + value)).c_str());
  }
  if (request._method == "HEAD") {
    set(CURLOPT_NOBODY, 1L);
  } else if (request._method == "POST" || !Body.empty()) {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(Body.size()));
    set(CURLOPT_POSTFIELDS, Body.c_str());
    if (!namesType) Headers = curl_slist_append(Headers, "Content-Type: application/octet-stream");
    Headers = curl_slist_append(Headers, "Expect:");  // disable "100-continue"
  }
  // A PUT with a body takes both branches: the one above supplies the body, this one the method
  // name.
  if (request._method != "HEAD" && request._method != "POST") {
    set(CURLOPT_CUSTOMREQUEST, request._method.c_str());  // also for GET, which a body would turn into POST
  }
  set(CURLOPT_HTTPHEADER, Headers);

  set(CURLOPT_WRITEFUNCTION, &TakeBody);
  set(CURLOPT_WRITEDATA, this);
  set(CURLOPT_HEADERFUNCTION, &TakeHeader);
  set(CURLOPT_HEADERDATA, this);
  set(CURLOPT_SUPPRESS_CONNECT_HEADERS, 1L);  // a proxy's answer is not the server's
  set(CURLOPT_XFERINFOFUNCTION, &TakeProgress);
  set(CURLOPT_XFERINFODATA, this);
  set(CURLOPT_NOPROGRESS, 0L);
}

/// The single thread that runs all requests; they share its connections.
class WebWorker {
 public:
  using Exchange = WebRequest::Exchange;

  static WebWorker& Get() {
    static WebWorker worker;
    return worker;
  }

  void Begin(std::shared_ptr<Exchange> exchange) {
    {
      std::lock_guard guard(_lock);
      _new.push_back(std::move(exchange));
    }
    Wake();
  }
  /// Wakes the thread to pick up new and aborted requests.
  void Wake() { curl_multi_wakeup(_multi); }

 private:
  WebWorker() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = curl_multi_init();
    _thread = std::thread([this] { Run(); });
  }
  ~WebWorker() {
    _ending = true;
    Wake();
    _thread.join();
    for (const auto& exchange : _running) curl_multi_remove_handle(_multi, exchange->Handle);
    _running.clear();
    curl_multi_cleanup(_multi);
  }

  void Run() {
    while (!_ending) {
      TakeNew();
      int count = 0;
      curl_multi_perform(_multi, &count);
      while (const CURLMsg* message = curl_multi_info_read(_multi, &count)) {
        if (message->msg == CURLMSG_DONE) Finish(*message);
      }
      // Removal waits until the message loop is over, because a message is not valid after its
      // handle is removed.
      std::erase_if(_running, [this](const auto& exchange) {
        const bool isDone = exchange->Done;  // read once: it may be aborted at any moment
        // Erasing may drop the last share and free the handle, so it is detached first.
        if (isDone) curl_multi_remove_handle(_multi, exchange->Handle);
        return isDone;
      });
      // Returns early on traffic or on Wake, so the times are only upper bounds; a Wake that comes
      // just before the poll ends it at once.
      curl_multi_poll(_multi, nullptr, 0, _running.empty() ? 10000 : 500, nullptr);
    }
  }

  void TakeNew() {
    std::lock_guard guard(_lock);
    for (auto& exchange : _new) {
      curl_multi_add_handle(_multi, exchange->Handle);
      _running.push_back(std::move(exchange));
    }
    _new.clear();
  }

  static void Finish(const CURLMsg& message) {
    Exchange* exchange = nullptr;
    curl_easy_getinfo(message.easy_handle, CURLINFO_PRIVATE, &exchange);
    WebRequest::Answer answer;
    long code = 0;
    if (message.data.result == CURLE_OK) {
      answer = std::move(exchange->Incoming);
      curl_easy_getinfo(message.easy_handle, CURLINFO_RESPONSE_CODE, &code);
      answer.Code = static_cast<int>(code);
      // The body and headers of an error status are kept: a 404 has Code 404 and its status line
      // as Error.
      if (code >= 400) {
        answer.Outcome = WebRequest::Result::ProtocolError;
        answer.Error = exchange->Status;
      }
    } else {  // a partial response is a failure
      // TakeProgress is the callback that aborts, and it does so when a phase limit runs out.
      const bool isLate = message.data.result == CURLE_ABORTED_BY_CALLBACK;
      const CURLcode reason = isLate ? CURLE_OPERATION_TIMEDOUT : message.data.result;
      answer.Outcome = WebRequest::Result::ConnectionError;
      answer.Error = curl_easy_strerror(reason);
      answer.IsTimedOut = reason == CURLE_OPERATION_TIMEDOUT;
      // Its headers are not read to their end where they announce too large a body.
      answer.IsCutOff = exchange->HasResponse || reason == CURLE_FILESIZE_EXCEEDED;
    }
    exchange->Complete(std::move(answer));
  }

  CURLM* _multi = nullptr;
  std::mutex _lock;
  std::vector<std::shared_ptr<Exchange>> _new;
  std::vector<std::shared_ptr<Exchange>> _running;  // worker thread only
  std::atomic<bool> _ending = false;
  std::thread _thread;
};

WebRequest::WebRequest(std::string url, std::string method, std::string body)
    : _url(std::move(url)),
      _method(std::move(method)),
      _body(std::move(body)),
      _exchange(std::make_shared<Exchange>()) {}

WebRequest::~WebRequest() {
  Abort();
}

std::string WebRequest::Escape(std::string_view url) {
  std::string escaped;
  for (std::size_t at = 0; at < url.size(); ++at) {
    const char c = url[at];
    const std::string_view code = url.substr(at, 3);
    // The last character that is no hex digit must be the "%" itself. So "%20" stays, while "%zz"
    // and a "%2" at the end get their "%" escaped.
    const bool isCode = code.size() == 3 && code.find_last_not_of("0123456789ABCDEFabcdef") == 0;
    const bool isSafe = c == '%' ? isCode : c > ' ' && c < 127;
    escaped += isSafe ? std::string(1, c) : EscapeUrl({&c, 1});
  }
  return escaped;
}

void WebRequest::SetHeader(std::string_view name, std::string_view value) {
  for (const std::string_view text : {name, value}) {
    if (text.find_first_of(std::string_view("\r\n\0", 3)) != std::string_view::npos) {
      throw std::invalid_argument("A header must be one line");
    }
  }
  // A name is held once, whatever its case; the new value goes to the end.
  std::erase_if(_headers, [&](const auto& header) { return EqualsIgnoringCase(header.first, name); });
  _headers.emplace_back(name, value);
}

void WebRequest::Send() {
  if (_exchange->Handle || IsDone()) return;
  // Get comes before Prepare because the worker's constructor initializes curl globally.
  WebWorker& worker = WebWorker::Get();
  _exchange->Prepare(*this);
  worker.Begin(_exchange);
}

void WebRequest::Abort() {
  const bool ended = _exchange->Complete({Result::ConnectionError, "Request aborted"});
  // Without a handle the worker has nothing to drop, and Get might start its thread for nothing.
  if (ended && _exchange->Handle) WebWorker::Get().Wake();
}

// Sleeps on Done, which only Complete sets, so the request must be sent or aborted for this to
// return.
void WebRequest::Wait() const {
  _exchange->Done.wait(false);
}
bool WebRequest::IsDone() const {
  return _exchange->Done;
}
float WebRequest::Progress() const {
  // Stays 0 while the server announces no size, and is 1 for failed requests too.
  return IsDone() ? 1 : _exchange->Progress.load();
}

const WebRequest::Answer& WebRequest::Received() const {
  static const Answer none;
  return IsDone() ? _exchange->Received : none;
}

WebRequest::Result WebRequest::Outcome() const {
  return Received().Outcome;
}
const std::string& WebRequest::Error() const {
  return Received().Error;
}
bool WebRequest::IsTimedOut() const {
  return Received().IsTimedOut;
}
bool WebRequest::IsCutOff() const {
  return Received().IsCutOff;
}
bool WebRequest::IsBodySent() const {
  // An empty body counts as sent from the beginning.
  return _exchange->BodyBytesSent >= _body.size();
}
int WebRequest::ResponseCode() const {
  return Received().Code;
}
const WebRequest::Headers& WebRequest::ResponseHeaders() const {
  return Received().Fields;
}
const std::string& WebRequest::Bytes() const {
  return Received().Body;
}
std::string WebRequest::Text() const {
  return RepairUtf8(Bytes());
}

std::string_view WebRequest::ResponseHeader(std::string_view name) const {
  for (const auto& [known, value] : ResponseHeaders()) {
    if (EqualsIgnoringCase(known, name)) return value;
  }
  return {};
}

}  // namespace Engine
