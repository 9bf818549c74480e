/*
 * Queues requests and steps them through one coroutine, so that one runs at a time. Send prepares
 * a request, wraps it in a connection and queues that, and starts the coroutine when none is
 * running. Update takes the connections out by priority and clears its handle once the queue is
 * empty, so that the next Send starts a new one.
 */
#include "framework/platform/network/clients/base_yield_http_client.h"

#include "framework/util/log/guarded.h"

namespace Veltrane {

void BaseYieldHttpConnection::OnResponse(const HttpResponse& resp) {
  RunGuarded([&] { std::exchange(_callback, nullptr)(resp); });
}

void BaseYieldHttpClient::Describe(Engine::TypeBuilder<BaseYieldHttpClient>& type) {
  type.Required(&BaseYieldHttpClient::_runner);
}

std::shared_ptr<IHttpConnection> BaseYieldHttpClient::Send(HttpRequest req, HttpResponseDelegate del) {
  if (!req.Url()) {
    del(HttpResponse(HttpResponse::BadRequestError));
    return nullptr;
  }
  // The handlers come before BeforeSend, so that a body they replace is encoded too.
  SetupHttpRequest(req);
  req.BeforeSend();
  const auto connection = CreateConnection(req, std::move(del));
  _pending.Add(req.Priority, connection);
  if (!_updateCoroutine) {
    // Set before the start, so that a Send made from inside the routine only adds to the queue.
    _updateCoroutine = Update();
    _runner->StartCoroutine(_updateCoroutine);
  }
  return connection;
}

void BaseYieldHttpClient::SetupHttpRequest(HttpRequest& req) {
  if (req.Timeout <= 0) req.Timeout = DefaultTimeout;
  _requestSetup.Raise(req);
}

Engine::Routine BaseYieldHttpClient::Update() {
  const Engine::Ref self(this);
  while (const auto connection = _current = _pending.Remove()) {
    Engine::Routine exchange = connection->Update();
    for (bool isRunning = true; isRunning;) {
      isRunning = false;  // a connection that fails must not stop the queue
      RunGuarded([&] { isRunning = exchange.MoveNext(); });
      if (isRunning) co_yield Engine::Routine::NextFrame{};
    }
    if (!self || _current != connection) co_return;  // this client was freed or disposed meanwhile
  }
  _updateCoroutine = nullptr;
}

void BaseYieldHttpClient::Dispose() {
  while (const auto waiting = _pending.Remove()) waiting->Cancel();
  // The running one still reaches its server: the routine goes on until then.
  if (const auto running = std::exchange(_current, nullptr)) running->Release();
  // A later Send then starts a routine of its own; the old one finds _current changed and leaves
  // without clearing the new handle.
  _updateCoroutine = nullptr;
}

}  // namespace Veltrane
