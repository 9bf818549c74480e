#pragma once

#include "framework/extras/github/github_client.h"

namespace Veltrane {

class IHttpClient;

/// The transport over the framework's HTTP client, which it does not own.
class HttpGithubClient final : public IGithubClient {
 public:
  explicit HttpGithubClient(IHttpClient& client);

  const std::string& AuthToken() const { return _authToken; }
  void SetAuthToken(std::string token) override { _authToken = std::move(token); }
  Engine::Task<GithubResponse> Request(GithubMethodType method, std::string uri, GithubArguments arguments) override;

 private:
  Engine::Ref<IHttpClient> _client;
  std::string _authToken;
};

}  // namespace Veltrane
