#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "framework/util/time/date_time.h"

namespace Veltrane {

class Attr;

struct GithubUser {
  std::string Login, AvatarUrl, HtmlUrl;
};

/// A pull request.
struct GithubPull {
  enum class StateType { Open = 0, Closed = 1 };

  /// These two throw std::invalid_argument for a state, or a date, that they do not know.
  static GithubPull FromAttr(const Attr& data);
  static StateType StateFromString(std::string_view text);
  static const char* StateToString(StateType state) { return state == StateType::Open ? "open" : "closed"; }

  bool HasLabel(std::string_view name) const;

  std::int64_t Id = 0;
  int Number = 0;
  std::string Title;
  GithubUser User;
  std::string HtmlUrl;
  StateType State = StateType::Open;
  std::string Body;
  std::vector<std::string> Labels;
  std::optional<DateTime> CreatedAt, UpdatedAt, ClosedAt, MergedAt;  // UTC
  std::string MergeCommitSha;
};

}  // namespace Veltrane
