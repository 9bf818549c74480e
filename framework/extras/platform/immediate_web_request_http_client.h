#pragma once

#include "framework/platform/network/http_client.h"

namespace Veltrane {

/// Blocks in Send and calls back before it returns; for tools. The body goes as it is, the request's time-outs do not
/// count, and without a whole answer Send throws std::runtime_error.
class ImmediateWebRequestHttpClient : public Engine::Object, public IHttpClient {
 public:
  static constexpr float DefaultTimeout = 100;
  ImmediateWebRequestHttpClient();

  std::shared_ptr<IHttpConnection> Send(HttpRequest request, HttpResponseDelegate del) override;
  Engine::Event<HttpRequest&>& RequestSetup() override { return _requestSetup; }
  void Dispose() override;

 private:
  void OnRequestSetup(HttpRequest& request);

  Engine::Event<HttpRequest&> _requestSetup;
};

class ImmediateWebRequestHttpConnection final : public IHttpConnection {
 public:
  void Cancel() override {}
  void Release() override {}
};

}  // namespace Veltrane
