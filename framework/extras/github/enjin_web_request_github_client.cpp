/*
 * Sends a GitHub request through the engine's web requests and turns the outcome into a parsed
 * response or a GithubException. The calling coroutine sends the request and then waits on a task
 * source, which a routine in the frame loop completes once the request is done. Both hold the
 * request by shared pointer, so it lives as long as either needs it.
 */
#include "framework/extras/github/enjin_web_request_github_client.h"

#include "engine/files/web_request.h"
#include "engine/object/text.h"
#include "framework/data/attr/forms/url_query_attr.h"

namespace Veltrane {

namespace {

constexpr float PollSeconds = 0.025f;
constexpr int SilenceSeconds = 60;

GithubResponse ResponseOf(const Engine::WebRequest& request) {
  using enum Engine::WebRequest::Result;
  // Only a success is parsed; any other outcome throws with the response code, so that callers can
  // tell the cases apart.
  if (request.Outcome() == Success) return GithubResponse::Parse(request.Bytes(), request.ResponseHeader("Link"));
  const char* format = request.Outcome() == ProtocolError ? "http error {0}" : "network error {0}";
  throw GithubException(Engine::Format(format, request.ResponseCode()), request.ResponseCode());
}

Engine::Routine PollUntilDone(std::shared_ptr<Engine::WebRequest> request, Engine::TaskSource<> done) {
  while (!request->IsDone()) co_yield Engine::Routine::RealSeconds{PollSeconds};
  done.SetResult();
}

}  // namespace

Engine::Task<GithubResponse> EnjinWebRequestGithubClient::Request(GithubMethodType method, std::string uri,
                                                                  GithubArguments arguments) {
  AttrDic fields;
  for (const auto& [key, value] : arguments) fields.Set(key, value);
  const std::string query = UrlQueryAttrSerializer().Serialize(fields);

  std::shared_ptr<Engine::WebRequest> request;
  if (method == GithubMethodType::POST) {
    request = std::make_shared<Engine::WebRequest>(uri, "POST", query);
    request->SetHeader("Content-Type", "application/x-www-form-urlencoded");
  } else {
    // A query or fragment already in the address gives way to the arguments: "/pulls?page=2" with
    // state=open becomes "/pulls?state=open". Without arguments the address stays whole, which
    // keeps the query of a paging link.
    if (!query.empty()) uri = uri.substr(0, uri.find_first_of("?#")) + '?' + query;
    request = std::make_shared<Engine::WebRequest>(uri);
  }
  request->SetHeader("Authorization", "token " + _authToken);
  request->SetHeader("User-Agent", GithubUserAgent);
  request->SetActivityTimeout(SilenceSeconds);
  request->Send();

  const Engine::TaskSource<> done;
  Engine::Routines::Get().Start(PollUntilDone(request, done));
  co_await done.Task();
  co_return ResponseOf(*request);
}

}  // namespace Veltrane
