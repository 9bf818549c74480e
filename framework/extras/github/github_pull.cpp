/*
 * Builds a GithubPull from the JSON of one pull request. Missing or null texts become empty
 * strings, and an empty date becomes no date, so a pull without a merge date has no MergedAt. A
 * state or date in an unknown form throws, and no half-filled pull is returned.
 */
#include "framework/extras/github/github_pull.h"

#include <charconv>
#include <ctime>

#include "framework/data/attr/attr.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

namespace {

/// From ISO 8601: "2024-02-29T17:05:00Z", "2024-02-29T17:05:00.25+01:00".
std::optional<DateTime> ReadDate(const std::string& text) {
  if (text.empty()) return std::nullopt;
  std::tm parts{};
  const char* end = ::strptime(text.c_str(), "%Y-%m-%dT%H:%M:%S", &parts);
  double fraction = 0;
  // strptime reads whole seconds only, so the fraction is read apart: ".25" gives 0.25 and leaves
  // the end at the zone.
  if (end && *end == '.') end = std::from_chars(end, text.data() + text.size(), fraction, std::chars_format::fixed).ptr;
  if (end) end = ::strptime(end, "%z", &parts);
  if (!end || *end) throw std::invalid_argument("invalid date " + text);
  const std::int64_t offset = parts.tm_gmtoff;  // timegm resets it
  // timegm takes the parts for UTC, so the offset is subtracted: 17:05 at +01:00 has the offset
  // 3600 and becomes 16:05.
  return TimeUtils::GetDateTime(::timegm(&parts) - offset) + TimeSpan::FromSeconds(fraction);
}

}  // namespace

GithubPull GithubPull::FromAttr(const Attr& data) {
  const auto text = [](const Attr& value) { return Attr::IsNullOrEmpty(value) ? "" : value.ToString(); };
  const Attr user = data["user"];
  std::vector<std::string> labels;
  for (const Attr& label : data["labels"].AsList()) labels.push_back(text(label["name"]));
  // Designated initialisers must keep the order in which the struct declares its fields.
  return {.Id = data["id"].ToLong(),
          .Number = data["number"].ToInt(),
          .Title = text(data["title"]),
          .User = {text(user["login"]), text(user["avatar_url"]), text(user["html_url"])},
          .HtmlUrl = text(data["html_url"]),
          .State = StateFromString(text(data["state"])),
          .Body = text(data["body"]),
          .Labels = std::move(labels),
          .CreatedAt = ReadDate(text(data["created_at"])),
          .UpdatedAt = ReadDate(text(data["updated_at"])),
          .ClosedAt = ReadDate(text(data["closed_at"])),
          .MergedAt = ReadDate(text(data["merged_at"])),
          .MergeCommitSha = text(data["merge_commit_sha"])};
}

GithubPull::StateType GithubPull::StateFromString(std::string_view text) {
  // Matching against StateToString keeps the names in one place. A new state must be added to this
  // list as well.
  for (const StateType state : {StateType::Open, StateType::Closed}) {
    if (text == StateToString(state)) return state;
  }
  throw std::invalid_argument("v");
}

bool GithubPull::HasLabel(std::string_view name) const {
  return std::find(Labels.begin(), Labels.end(), name) != Labels.end();
}

}  // namespace Veltrane
