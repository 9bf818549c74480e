#pragma once

#include "framework/extras/github/github_client.h"

namespace Veltrane {

/// The transport over the engine's web requests. They are polled by the frame loop, which must be running.
class EnjinWebRequestGithubClient final : public IGithubClient {
 public:
  void SetAuthToken(std::string token) override { _authToken = std::move(token); }
  Engine::Task<GithubResponse> Request(GithubMethodType method, std::string uri, GithubArguments arguments) override;

 private:
  std::string _authToken;
};

}  // namespace Veltrane
