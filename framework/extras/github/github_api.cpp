/*
 * Decides where a request may go before the transport, which holds the token, gets to send it.
 * Repositories and organisations are built with a copy of the api, so they use the same transport
 * and token.
 */
#include "framework/extras/github/github_api.h"

#include "engine/object/text.h"
#include "framework/extras/github/enjin_web_request_github_client.h"
#include "framework/extras/github/github_repo.h"
#include "framework/platform/network/uri.h"

namespace Veltrane {

namespace {

/// Scheme, host and port.
std::string OriginOf(const Uri& uri) {
  return Engine::Format("{0}://{1}:{2}", uri.Scheme(), uri.Host(), uri.Port());
}

}  // namespace

GithubApi::GithubApi() : GithubApi(std::make_shared<EnjinWebRequestGithubClient>()) {}

GithubApi::GithubApi(std::shared_ptr<IGithubClient> client, std::string uriPrefix)
    : _client(std::move(client)), _uriPrefix(std::move(uriPrefix)) {
  // Request parses the prefix again without a check of its own, so a bad one has to be turned down
  // here.
  if (!Uri::TryParse(_uriPrefix)) throw std::invalid_argument("The service's address must be absolute");
}

Engine::Task<GithubResponse> GithubApi::Auth(std::string token) const {
  _client->SetAuthToken(std::move(token));
  return Request("/");
}

Engine::Task<GithubResponse> GithubApi::Request(GithubMethodType method, std::string uri,
                                                GithubArguments arguments) const {
  std::optional<Uri> address = Uri::TryParse(uri);
  if (!address) address = Uri::TryParse(_uriPrefix + uri);
  const std::string origin = OriginOf(Uri(_uriPrefix));
  // Parsed parts are compared, not leading text, which a longer host name could also match. A path
  // without its leading slash is caught too: "x/y" would run into the prefix's host name and
  // change it.
  if (!address || OriginOf(*address) != origin) {
    // The refusal comes back as a failed task, so callers meet it where they await. Code 0 stands
    // for no answer from the service.
    return Engine::Task<GithubResponse>::FromFailure(
        std::make_exception_ptr(GithubException("refused an address outside " + origin, 0)));
  }
  return _client->Request(method, address->ToString(), std::move(arguments));
}

GithubRepo GithubApi::GetRepo(std::string name) const {
  return {*this, std::move(name)};
}

GithubOrg GithubApi::GetOrg(std::string name) const {
  return {*this, std::move(name)};
}

GithubRepo GithubOrg::GetRepo(const std::string& name) const {
  return _api.GetRepo(_name + "/" + name);
}

}  // namespace Veltrane
