/*
 * Serves scripted replies over real loopback sockets. One thread accepts connections and gives
 * each its own thread, which reads one request, records it, takes the next reply for its path and
 * closes. The scripts, the recorded requests and the two flags are shared under one lock, and
 * waits for a delay or pause sleep on its condition variable, so that Hurry and the destructor can
 * cut them short.
 */
#include "tests/support/http_server.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <stdexcept>
#include <utility>

#include "engine/object/text.h"

namespace Testing {

namespace {

/// Reads a whole request; false when the connection ends before it does.
bool Read(int connection, HttpServer::Request& request) {
  // Collects head and body alike, because a recv may return part of the head or run on into the
  // body.
  std::string text;
  const auto more = [&] {
    char part[4096];
    const ssize_t size = ::recv(connection, part, sizeof part, 0);
    if (size > 0) text.append(part, static_cast<std::size_t>(size));
    return size > 0;
  };
  std::size_t end;
  while ((end = text.find("\r\n\r\n")) == std::string::npos) {
    if (!more()) return false;
  }
  const std::string head = text.substr(0, end);
  const auto lines = Engine::Split(head, '\n');
  const auto words = Engine::Split(lines[0], ' ');
  if (words.size() < 3) return false;
  request.Method = words[0];
  request.Path = words[1];
  for (std::size_t i = 1; i < lines.size(); ++i) {
    const std::size_t colon = std::min(lines[i].find(':'), lines[i].size() - 1);
    request.Headers[Engine::ToLower(lines[i].substr(0, colon))] = Engine::Trim(lines[i].substr(colon + 1));
  }
  // A missing or unreadable length counts as 0. The lookup also leaves an empty content-length
  // entry in the recorded headers when the client sent none.
  const std::size_t length = Engine::ParseNumber<std::size_t>(request.Headers["content-length"]).value_or(0);
  // The 4 is the blank line "\r\n\r\n" after the head. With a head of 100 bytes and a length of
  // 20, reading goes on until 124 bytes are there.
  while (text.size() < end + 4 + length) {
    if (!more()) return false;
  }
  request.Body = text.substr(end + 4, length);
  return true;
}

std::string Head(const HttpServer::Reply& reply) {
  // The length is that of the whole body even if only half is sent, which is how a client can tell
  // that a reply broke off.
  std::string text = Engine::Format("HTTP/1.1 {0} Scripted\r\nContent-Length: {1}\r\nConnection: close\r\n",
                                    reply.Status, reply.Body.size());
  for (const auto& [name, value] : reply.Headers) text += name + ": " + value + "\r\n";
  return text + "\r\n";
}

void Write(int connection, std::string_view text) {
  for (std::size_t at = 0; at < text.size();) {
    // send may take only a part, hence the loop. MSG_NOSIGNAL turns a client that has hung up into
    // an error result; otherwise SIGPIPE could end the whole test program.
    const ssize_t sent = ::send(connection, text.data() + at, text.size() - at, MSG_NOSIGNAL);
    if (sent <= 0) return;
    at += static_cast<std::size_t>(sent);
  }
}

}  // namespace

HttpServer::HttpServer() : _listener(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  auto* place = reinterpret_cast<sockaddr*>(&address);
  // The port in the address is still 0, so the system picks a free one, and getsockname reads back
  // which. Servers can thus run side by side.
  if (::bind(_listener, place, size) != 0 || ::listen(_listener, 16) != 0 ||
      ::getsockname(_listener, place, &size) != 0) {
    throw std::runtime_error("The test's web server cannot listen");
  }
  _port = ntohs(address.sin_port);
  // Started last, as the thread uses the listening socket at once.
  _accepting = std::thread([this] { Accept(); });
}

HttpServer::~HttpServer() {
  {
    // The flag is set under the lock so that a thread in Rest cannot check it, miss the
    // notification and sleep on.
    std::lock_guard guard(_lock);
    _ending = true;
  }
  _woken.notify_all();
  ::shutdown(_listener, SHUT_RDWR);
  // Shutting down the listener makes accept4 fail and ends the loop. This join must come before
  // the next line, because the accepting thread adds to _serving.
  _accepting.join();
  for (std::thread& thread : _serving) thread.join();
  ::close(_listener);
}

std::string HttpServer::Url(const std::string& path) const {
  return Engine::Format("http://127.0.0.1:{0}{1}", _port, path);
}

void HttpServer::Answer(const std::string& path, std::vector<Reply> replies) {
  std::lock_guard guard(_lock);
  _replies[path] = std::move(replies);
}

void HttpServer::Hurry() {
  std::lock_guard guard(_lock);
  _hurries = true;
  _woken.notify_all();
}

std::vector<HttpServer::Request> HttpServer::TakeRequests() {
  std::lock_guard guard(_lock);
  return std::exchange(_requests, {});
}

void HttpServer::Accept() {
  for (int connection; (connection = ::accept4(_listener, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
    const timeval patience{5, 0};  // one that says nothing must not hold up the end
    ::setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    _serving.emplace_back([this, connection] {
      Serve(connection);
      ::close(connection);
    });
  }
}

void HttpServer::Serve(int connection) {
  Request request;
  if (!Read(connection, request)) return;
  const Reply reply = Next(request);
  // Status 0 returns here, after the delay and with nothing written, so the client sees its
  // connection close.
  if (!Rest(reply.Delay) || !reply.Status) return;
  const std::string body = request.Method == "HEAD" ? "" : reply.Body;
  // A body of 5 bytes is sent as 2 and then 3; with Breaks, the 3 never follow.
  const std::size_t half = reply.Breaks || reply.Pause > 0 ? body.size() / 2 : body.size();
  Write(connection, Head(reply) + body.substr(0, half));
  if (!reply.Breaks && Rest(reply.Pause)) Write(connection, body.substr(half));
}

bool HttpServer::Rest(double seconds) {
  std::unique_lock lock(_lock);
  // Returns at once for 0 seconds, and for any time once Hurry was called, since _hurries is not
  // reset.
  _woken.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return _ending || _hurries; });
  return !_ending;
}

HttpServer::Reply HttpServer::Next(const Request& request) {
  std::lock_guard guard(_lock);
  _requests.push_back(request);
  // Looked up without the query, so "/texts?page=2" gets the replies of "/texts"; the recorded
  // request keeps the query.
  const auto found = _replies.find(request.Path.substr(0, request.Path.find('?')));
  if (found == _replies.end() || found->second.empty()) return {404, "there is no such page"};
  const Reply reply = found->second.front();
  // The last reply is not removed: after {503}, {200} the first request gets 503 and all later
  // ones 200.
  if (found->second.size() > 1) found->second.erase(found->second.begin());
  return reply;
}

}  // namespace Testing
