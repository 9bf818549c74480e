#pragma once

#include "framework/platform/network/http_client.h"
#include "framework/util/priority/priority_queue.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

class BaseYieldHttpConnection : public Engine::Object, public IHttpConnection {
 public:
  explicit BaseYieldHttpConnection(HttpResponseDelegate callback) : _callback(std::move(callback)) {}

  void Release() override { _callback = nullptr; }
  /// Carries the request out and ends with OnResponse. It is stepped once a frame, whatever it yields.
  virtual Engine::Routine Update() = 0;

 protected:
  /// What the callback throws is logged.
  void OnResponse(const HttpResponse& resp);

 private:
  HttpResponseDelegate _callback;
};

/// Runs requests one after the other. A higher priority overtakes those that wait, never the one that runs.
class BaseYieldHttpClient : public Engine::Object, public IHttpClient {
 public:
  static constexpr float DefaultTimeout = 60;
  static void Describe(Engine::TypeBuilder<BaseYieldHttpClient>& type);

  std::shared_ptr<IHttpConnection> Send(HttpRequest req, HttpResponseDelegate del) override;
  Engine::Event<HttpRequest&>& RequestSetup() override { return _requestSetup; }
  /// Cancels the requests that wait. None calls back any more.
  void Dispose() override;

 protected:
  virtual std::shared_ptr<BaseYieldHttpConnection> CreateConnection(const HttpRequest& req,
                                                                    HttpResponseDelegate del) = 0;
  virtual void SetupHttpRequest(HttpRequest& req);

 private:
  Engine::Routine Update();

  std::shared_ptr<BaseYieldHttpConnection> _current;
  PriorityQueue<HttpRequestPriority, std::shared_ptr<BaseYieldHttpConnection>> _pending;
  Engine::Ref<ICoroutineRunner> _runner;
  Engine::Routine _updateCoroutine;
  Engine::Event<HttpRequest&> _requestSetup;
};

}  // namespace Veltrane
