#include "framework/extras/platform/immediate_web_request_http_client.h"

#include "engine/files/web_request.h"
#include "framework/extras/platform/web_request_http_client.h"
#include "framework/platform/network/clients/editor_proxy.h"

namespace Veltrane {

ImmediateWebRequestHttpClient::ImmediateWebRequestHttpClient() {
  _requestSetup += Engine::Method<&ImmediateWebRequestHttpClient::OnRequestSetup>(this);
}

void ImmediateWebRequestHttpClient::Dispose() {
  _requestSetup -= Engine::Method<&ImmediateWebRequestHttpClient::OnRequestSetup>(this);
}

void ImmediateWebRequestHttpClient::OnRequestSetup(HttpRequest& request) {
  if (request.Proxy.empty()) request.Proxy = EditorProxy::GetProxy();
}

std::shared_ptr<IHttpConnection> ImmediateWebRequestHttpClient::Send(HttpRequest request, HttpResponseDelegate del) {
  if (!request.Url()) {
    del(HttpResponse(HttpResponse::BadRequestError));
    return nullptr;
  }
  _requestSetup.Raise(request);
  request.Timeout = DefaultTimeout;
  request.ActivityTimeout = 0;
  const auto exchange = WebRequestUtils::ConvertRequest(request);
  exchange->Send();
  exchange->Wait();
  if (exchange->Outcome() == Engine::WebRequest::Result::ConnectionError) {
    throw std::runtime_error("Could not get a response object. " + exchange->Error());
  }
  del(WebRequestUtils::ConvertResponse(*exchange));
  return std::make_shared<ImmediateWebRequestHttpConnection>();
}

}  // namespace Veltrane
