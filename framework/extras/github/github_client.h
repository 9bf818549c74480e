#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/frame/task.h"
#include "framework/data/attr/attr.h"
#include "framework/util/error/error.h"

namespace Veltrane {

enum class GithubMethodType { GET = 0, POST = 1 };
using GithubArguments = std::vector<std::pair<std::string, std::string>>;
/// The service refuses requests that name none.
inline constexpr const char* GithubUserAgent = "Veltrane";

/// A request that the service refused, or that did not reach it.
class GithubException : public std::runtime_error {
 public:
  GithubException(const std::string& message, int code) : std::runtime_error(message), Code(code) {}
  explicit GithubException(const Error& error) : GithubException(error.ToString(), error.Code) {}
  int Code;
};

struct GithubResponse {
  /// URLs by their relation, such as "next".
  using LinkMap = Engine::OrderedMap<std::string, std::string>;

  /// Throws SerializationError for a body that is no JSON.
  static GithubResponse Parse(std::string_view body, std::string_view linkHeader);
  static LinkMap ParseLinksHeader(std::string_view header);

  Attr Body;
  LinkMap Links;
};

/// The transport under GithubApi.
class IGithubClient {
 public:
  virtual ~IGithubClient() = default;
  virtual void SetAuthToken(std::string token) = 0;
  /// The arguments of a GET go into the query, those of a POST into a form. Fails with GithubException.
  virtual Engine::Task<GithubResponse> Request(GithubMethodType method, std::string uri, GithubArguments arguments) = 0;
};

}  // namespace Veltrane
