#include "framework/tools/github/github_api.h"

#include "engine/object/text.h"
#include "framework/tools/github/enjin_web_request_github_client.h"
#include "framework/tools/github/github_repo.h"

namespace Veltrane {

namespace {

/// Where the "://" of an absolute address is; npos for a path, also one with an address in its query.
std::size_t SchemeEnd(std::string_view uri) {
  const std::size_t end = uri.find_first_of(":/?#");
  return end != std::string_view::npos && uri.substr(end).starts_with("://") ? end : std::string_view::npos;
}

/// All that stands before the path, in lower case and without a default port. Credentials stay in, so that
/// "host@elsewhere" is not taken for the host.
std::string OriginOf(std::string_view uri) {
  const std::size_t scheme = SchemeEnd(uri);
  if (scheme == std::string_view::npos) return {};
  std::string origin = Engine::ToLower(uri.substr(0, uri.find_first_of("/?#", scheme + 3)));
  if (origin.ends_with(origin.starts_with("https:") ? ":443" : ":80")) origin.erase(origin.rfind(':'));
  return origin;
}

}  // namespace

GithubApi::GithubApi() : GithubApi(std::make_shared<EnjinWebRequestGithubClient>()) {}

GithubApi::GithubApi(std::shared_ptr<IGithubClient> client, std::string uriPrefix)
    : _client(std::move(client)), _uriPrefix(std::move(uriPrefix)) {
  if (OriginOf(_uriPrefix).empty()) throw std::invalid_argument("The service's address must be absolute");
}

Engine::Task<GithubResponse> GithubApi::Auth(std::string token) const {
  _client->SetAuthToken(std::move(token));
  return Request("/");
}

Engine::Task<GithubResponse> GithubApi::Request(GithubMethodType method, std::string uri,
                                                GithubArguments arguments) const {
  if (SchemeEnd(uri) == std::string_view::npos) uri.insert(0, _uriPrefix);
  if (OriginOf(uri) != OriginOf(_uriPrefix)) {
    return Engine::Task<GithubResponse>::FromFailure(
        std::make_exception_ptr(GithubException("refused an address outside " + OriginOf(_uriPrefix), 0)));
  }
  return _client->Request(method, std::move(uri), std::move(arguments));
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
