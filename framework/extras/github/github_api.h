#pragma once

#include <memory>

#include "framework/extras/github/github_client.h"

namespace Veltrane {

class GithubOrg;
class GithubRepo;

/// A client of GitHub's REST API, for developer tools. Copies share the transport, and with it the token.
///
///   GithubApi api;
///   co_await api.Auth(token);
///   const auto page = co_await api.GetOrg("acme").GetRepo("game").GetPulls(query, 50);
class GithubApi {
 public:
  static constexpr const char* UriPrefix = "https://api.github.com";

  /// Over the engine's web requests.
  GithubApi();
  explicit GithubApi(std::shared_ptr<IGithubClient> client, std::string uriPrefix = UriPrefix);

  /// Sets the token for all later requests, and checks it.
  Engine::Task<GithubResponse> Auth(std::string token) const;

  /// Takes a path, or a link that the service returned. An address with another scheme, host or port fails with
  /// GithubException, unsent: it must not get the token.
  Engine::Task<GithubResponse> Request(GithubMethodType method, std::string uri, GithubArguments arguments = {}) const;
  Engine::Task<GithubResponse> Request(std::string uri, GithubArguments arguments = {}) const {
    return Request(GithubMethodType::GET, std::move(uri), std::move(arguments));
  }

  /// By "owner/repository".
  GithubRepo GetRepo(std::string name) const;
  GithubOrg GetOrg(std::string name) const;

 private:
  std::shared_ptr<IGithubClient> _client;
  std::string _uriPrefix;
};

class GithubOrg {
 public:
  GithubOrg(GithubApi api, std::string name) : _api(std::move(api)), _name(std::move(name)) {}
  const std::string& Name() const { return _name; }
  GithubRepo GetRepo(const std::string& name) const;

 private:
  GithubApi _api;
  std::string _name;
};

}  // namespace Veltrane
