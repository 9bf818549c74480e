/*
 * Sends a GitHub request through the framework's HTTP client and turns its callback into something
 * a coroutine can await. The error check comes before the parsing, so a failed request throws
 * GithubException and its body is not read as JSON.
 */
#include "framework/extras/github/http_github_client.h"

#include "framework/platform/network/http_client.h"

namespace Veltrane {

HttpGithubClient::HttpGithubClient(IHttpClient& client) : _client(&client) {}

Engine::Task<GithubResponse> HttpGithubClient::Request(GithubMethodType method, std::string uri,
                                                       GithubArguments arguments) {
  using MethodType = HttpRequest::MethodType;
  HttpRequest request(uri, method == GithubMethodType::POST ? MethodType::POST : MethodType::GET);
  for (const auto& [key, value] : arguments) request.AddParam(key, value);
  request.AddHeader("Authorization", "token " + _authToken);
  request.AddHeader("User-Agent", GithubUserAgent);

  const Engine::TaskSource<HttpResponse> answer;
  // The callback holds its own copy of the task source and so needs no local of the coroutine.
  _client->Send(std::move(request), [answer](const HttpResponse& response) { answer.SetResult(response); });
  const HttpResponse response = co_await answer.Task();
  if (response.Error.HasError()) throw GithubException(response.Error);
  co_return GithubResponse::Parse(response.Body(), response.GetHeader("Link").value_or(""));
}

}  // namespace Veltrane
