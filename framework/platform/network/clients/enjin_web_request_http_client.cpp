/*
 * Carries requests out through the engine's own web requests. CreateConnection turns an
 * HttpRequest into a WebRequest; the connection's Update sends it, looks once a frame whether it
 * is done, and hands the converted response to OnResponse. Cancel aborts the web request and calls
 * nothing back itself.
 */
#include "framework/platform/network/clients/enjin_web_request_http_client.h"

#include <algorithm>

#include "engine/files/web_request.h"
#include "engine/object/text.h"

namespace Veltrane {

// Needs an address, since value() throws without one; BaseYieldHttpClient::Send answers such
// requests before it creates a connection. A missing body is sent as an empty one.
std::shared_ptr<Engine::WebRequest> EnjinWebRequestUtils::ConvertRequest(const HttpRequest& req) {
  auto request = std::make_shared<Engine::WebRequest>(req.Url().value().ToString(), Engine::ToText(req.Method),
                                                      req.Body().value_or(""));
  for (const auto& [name, value] : req.Headers) {
    if (!IsEnjinWebRequestManagedHeader(name)) request->SetHeader(name, value);
  }
  // Replaces the request's own list, which names lz4 too by default.
  request->SetHeader(HttpRequest::AcceptEncodingHeader, "gzip, deflate");
  request->SetTimeout(WholeSeconds(req.Timeout));
  return request;
}

bool EnjinWebRequestUtils::IsEnjinWebRequestManagedHeader(std::string_view header) {
  return Engine::EqualsIgnoringCase(header, HttpRequest::AcceptEncodingHeader);
}

HttpResponse EnjinWebRequestUtils::ConvertResponse(const Engine::WebRequest& request) {
  HttpResponse response = CopyResponse(request);
  // Only a failed connection replaces the status; a 404 from the server stays a 404. This comes
  // before HasError, which has to judge the final status.
  if (request.Outcome() == Engine::WebRequest::Result::ConnectionError)
    response.StatusCode = HttpResponse::ConnectionFailedError;
  if (response.HasError()) response.Error = Error(response.StatusCode, "http error");
  try {
    // Called only to try the unpacking, so that a bad body is met here and not in the callback.
    response.Body();
  } catch (const std::exception&) {  // corrupt, or in an encoding that we do not know
    response.SetBody(request.Bytes());
  }
  return response;
}

int EnjinWebRequestUtils::WholeSeconds(float timeout) {
  constexpr float kLongest = 1'000'000;
  // So 0.4 gives 1, 2.9 gives 2, and 0 or less gives 0. The upper bound keeps the cast within the
  // range of int.
  return timeout > 0 ? static_cast<int>(std::clamp(timeout, 1.0f, kLongest)) : 0;
}

HttpResponse EnjinWebRequestUtils::CopyResponse(const Engine::WebRequest& request) {
  HttpResponse response(request.ResponseCode());
  for (const auto& [name, value] : request.ResponseHeaders()) response.SetHeader(name, value);
  response.SetOriginalBody(request.Bytes());
  return response;
}

void EnjinWebRequestHttpClient::Describe(Engine::TypeBuilder<EnjinWebRequestHttpClient>& type) {
  type.Base<BaseYieldHttpClient>();
}

std::shared_ptr<BaseYieldHttpConnection> EnjinWebRequestHttpClient::CreateConnection(const HttpRequest& req,
                                                                                     HttpResponseDelegate del) {
  return std::make_shared<EnjinWebRequestHttpConnection>(EnjinWebRequestUtils::ConvertRequest(req), std::move(del));
}

Engine::Routine EnjinWebRequestHttpConnection::Update() {
  _request->Send();
  do {  // at least one frame, so that no callback runs inside Send
    co_yield Engine::Routine::NextFrame{};
  } while (!_request->IsDone());
  OnResponse(ConvertResponse(*_request));
}

void EnjinWebRequestHttpConnection::Cancel() {
  _request->Abort();
}

HttpResponse EnjinWebRequestHttpConnection::ConvertResponse(const Engine::WebRequest& request) const {
  return EnjinWebRequestUtils::ConvertResponse(request);
}

}  // namespace Veltrane
