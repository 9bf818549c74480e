#pragma once

#include "framework/platform/network/clients/enjin_web_request_http_client.h"

namespace Veltrane {

class WebRequestUtils {
 public:
  /// With the request's proxy and both of its time-outs, without the headers that only the transport may set.
  static std::shared_ptr<Engine::WebRequest> ConvertRequest(const HttpRequest& req);
  /// Of a request that was answered. The error of an error status is the server's own wording; the body is unpacked when it is read.
  static HttpResponse ConvertResponse(const Engine::WebRequest& request);
};

/// An alternative to EnjinWebRequestHttpClient that honours Proxy and ActivityTimeout, and tells failures apart: 408
/// for a time-out, 475 for a body that was not sent or not received whole, 600 for no answer at all.
class WebRequestHttpClient : public BaseYieldHttpClient {
 public:
  static void Describe(Engine::TypeBuilder<WebRequestHttpClient>& type);

 protected:
  std::shared_ptr<BaseYieldHttpConnection> CreateConnection(const HttpRequest& req, HttpResponseDelegate del) override;
};

class WebRequestHttpConnection final : public EnjinWebRequestHttpConnection {
 public:
  WebRequestHttpConnection(const HttpRequest& req, HttpResponseDelegate del);

 private:
  HttpResponse ConvertResponse(const Engine::WebRequest& request) const override;

  std::string _host;  // all that the log may know: the rest of an address can hold a key
};

}  // namespace Veltrane
