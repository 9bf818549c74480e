#include "framework/extras/platform/web_request_http_client.h"

#include <algorithm>

#include "engine/files/web_request.h"
#include "engine/object/text.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

bool IsRestrictedHeader(std::string_view name) {
  static constexpr std::string_view kRestricted[] = {"Host", "Date", "Range", "Proxy-Connection", "Content-Length"};
  return std::ranges::any_of(kRestricted,
                             [name](std::string_view one) { return Engine::EqualsIgnoringCase(one, name); });
}

/// "Not Found" of "HTTP/1.1 404 Not Found". HTTP/2 sends none.
std::string StatusDescription(const std::string& statusLine) {
  const std::size_t second = statusLine.find(' ', statusLine.find(' ') + 1);
  return second == std::string::npos ? "" : statusLine.substr(second + 1);
}

}  // namespace

std::shared_ptr<Engine::WebRequest> WebRequestUtils::ConvertRequest(const HttpRequest& req) {
  auto request = std::make_shared<Engine::WebRequest>(req.Url().value().ToString(), Engine::ToText(req.Method),
                                                      req.Body().value_or(""));
  request->SetPhaseTimeouts(EnjinWebRequestUtils::WholeSeconds(req.Timeout),
                            EnjinWebRequestUtils::WholeSeconds(req.ActivityTimeout));
  request->SetProxy(req.Proxy);
  request->SetHeader(HttpRequest::ContentTypeHeader, HttpRequest::ContentTypeUrlencoded);
  for (const auto& [name, value] : req.Headers) {
    if (!IsRestrictedHeader(name)) request->SetHeader(name, value);
  }
  return request;
}

HttpResponse WebRequestUtils::ConvertResponse(const Engine::WebRequest& request) {
  HttpResponse response = EnjinWebRequestUtils::CopyResponse(request);
  if (response.HasError()) response.Error = Error(response.StatusCode, StatusDescription(request.Error()));
  return response;
}

void WebRequestHttpClient::Describe(Engine::TypeBuilder<WebRequestHttpClient>& type) {
  type.Base<BaseYieldHttpClient>();
}

std::shared_ptr<BaseYieldHttpConnection> WebRequestHttpClient::CreateConnection(const HttpRequest& req,
                                                                                HttpResponseDelegate del) {
  return std::make_shared<WebRequestHttpConnection>(req, std::move(del));
}

WebRequestHttpConnection::WebRequestHttpConnection(const HttpRequest& req, HttpResponseDelegate del)
    : EnjinWebRequestHttpConnection(WebRequestUtils::ConvertRequest(req), std::move(del)), _host(req.Url()->Host()) {}

HttpResponse WebRequestHttpConnection::ConvertResponse(const Engine::WebRequest& request) const {
  if (request.Outcome() != Engine::WebRequest::Result::ConnectionError)
    return WebRequestUtils::ConvertResponse(request);
  const auto failure = [](int status, std::string message) {
    HttpResponse response(status);
    response.Error = Error(status, std::move(message));
    return response;
  };
  if (request.IsCutOff()) {
    LogE(Engine::Format("[WebAsync] Error message while readingResponse '{0}': {1}", _host, request.Error()));
  } else if (!request.IsBodySent()) {
    LogE(Engine::Format("[WebAsync] Error message while getting stream from request '{0}': {1}", _host,
                        request.Error()));
  } else {
    return failure(request.IsTimedOut() ? HttpResponse::TimeOutError : HttpResponse::MinClientUnknownErrorStatusCode,
                   "From callback, " + request.Error());
  }
  return failure(HttpResponse::ConnectionFailedError, request.Error());
}

}  // namespace Veltrane
