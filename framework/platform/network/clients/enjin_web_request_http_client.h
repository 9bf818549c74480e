#pragma once

#include "framework/platform/network/clients/base_yield_http_client.h"

namespace Engine {
class WebRequest;
}

namespace Veltrane {

class EnjinWebRequestUtils {
 public:
  /// Without the request's proxy and activity time-out; it asks for gzip and deflate whatever the request says.
  static std::shared_ptr<Engine::WebRequest> ConvertRequest(const HttpRequest& req);
  static bool IsEnjinWebRequestManagedHeader(std::string_view header);
  /// No answer is a 475. A body that cannot be unpacked stays as it came.
  static HttpResponse ConvertResponse(const Engine::WebRequest& request);

  /// The engine counts whole seconds, and takes 0 for no limit: a shorter time-out becomes one second.
  static int WholeSeconds(float timeout);
  /// Status, headers and body as they came.
  static HttpResponse CopyResponse(const Engine::WebRequest& request);
};

/// The client that the game uses.
class EnjinWebRequestHttpClient : public BaseYieldHttpClient {
 public:
  static void Describe(Engine::TypeBuilder<EnjinWebRequestHttpClient>& type);

 protected:
  std::shared_ptr<BaseYieldHttpConnection> CreateConnection(const HttpRequest& req, HttpResponseDelegate del) override;
};

class EnjinWebRequestHttpConnection : public BaseYieldHttpConnection {
 public:
  EnjinWebRequestHttpConnection(std::shared_ptr<Engine::WebRequest> request, HttpResponseDelegate del)
      : BaseYieldHttpConnection(std::move(del)), _request(std::move(request)) {}

  Engine::Routine Update() override;
  void Cancel() override;

 protected:
  virtual HttpResponse ConvertResponse(const Engine::WebRequest& request) const;

 private:
  std::shared_ptr<Engine::WebRequest> _request;
};

}  // namespace Veltrane
