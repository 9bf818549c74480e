/*
 * Fetches pull requests by page and converts them. The calls without an amount load one page;
 * those with an amount share a loop that filters each page and follows its links in one direction.
 * The coroutines are free functions that take the api by value, so a running task does not depend
 * on the GithubRepo that started it.
 */
#include "framework/extras/github/github_repo.h"

#include <unordered_set>

namespace Veltrane {

namespace {

using Engine::Task;
using PullsResponse = GithubRepo::PullsResponse;

Task<PullsResponse> GetPage(GithubApi api, std::string url, GithubArguments arguments) {
  if (url.empty()) throw std::invalid_argument("invalid url");
  const Task<GithubResponse> request = api.Request(url, arguments);
  const GithubResponse response = co_await request;
  co_return PullsResponse::Create(response);
}

enum class Paging { Forward, Backward };

Task<PullsResponse> KeepGettingPulls(GithubApi api, std::string url, GithubArguments arguments, Paging direction,
                                     int amount, GithubRepo::AsyncPullFilter filter) {
  const bool isForward = direction == Paging::Forward;
  // The starting address counts as followed, so a link back to it ends the paging too.
  std::unordered_set<std::string> followed{url};
  PullsResponse result;
  for (bool isFirst = true;; isFirst = false) {
    // Only the first request carries the arguments, as a link already holds its own query. The
    // exchange leaves the list empty for the pages after it.
    const Task<PullsResponse> request = GetPage(api, url, std::exchange(arguments, {}));
    PullsResponse page = co_await request;
    std::vector<GithubPull> kept;
    for (const GithubPull& pull : page.Pulls) {
      GithubFilterResponse verdict = GithubFilterResponse::Include;
      if (filter) verdict = co_await filter(pull);
      if (verdict == GithubFilterResponse::Break) {
        // Without a link the loop ends below, and the caller sees no further page. Going backward
        // the link stays, so the page before this one is still fetched.
        if (isForward) page.NextUrl.clear();
        break;
      }
      if (verdict != GithubFilterResponse::Exclude) kept.push_back(pull);
    }
    // Going backward, each page goes in front of those before it: page 3 and then page 2 give the
    // order 2, 3.
    result.Pulls.insert(isForward ? result.Pulls.end() : result.Pulls.begin(), kept.begin(), kept.end());
    // The result keeps the links at its outer ends. Going forward over pages 2 to 4, PrevUrl stays
    // that of page 2 and NextUrl ends as that of page 4.
    if (isFirst || isForward) result.NextUrl = page.NextUrl;
    if (isFirst || !isForward) result.PrevUrl = page.PrevUrl;

    std::string& onward = isForward ? result.NextUrl : result.PrevUrl;
    if (!followed.insert(onward).second) onward.clear();  // the links go in a circle
    // The amount is checked after a whole page, so asking for 50 with pages of 30 and no filter
    // returns 60. At least one page is loaded, even for an amount of 0.
    if (onward.empty() || std::ssize(result.Pulls) >= amount) co_return result;
    url = onward;
  }
}

std::string PullsPath(const GithubRepo& repo) {
  return "/repos/" + repo.Name() + "/pulls";
}

}  // namespace

GithubArguments GithubRepo::PullsQuery::ToArgs() const {
  // The order must match the values of SortType, which serve as indices here. Fields that are not
  // set are left out of the arguments.
  static constexpr std::array SortNames{"created", "updated", "merged", "popularity", "long-running"};
  GithubArguments arguments;
  if (State) arguments.emplace_back("state", GithubPull::StateToString(*State));
  if (!Head.empty()) arguments.emplace_back("head", Head);
  if (!Base.empty()) arguments.emplace_back("base", Base);
  if (Sort) arguments.emplace_back("sort", SortNames.at(static_cast<std::size_t>(*Sort)));
  if (Direction) arguments.emplace_back("direction", Direction == DirectionType::Asc ? "asc" : "desc");
  return arguments;
}

PullsResponse GithubRepo::PullsResponse::Create(const GithubResponse& response) {
  PullsResponse page;
  for (const Attr& pull : response.Body.AsList()) page.Pulls.push_back(GithubPull::FromAttr(pull));
  if (const std::string* url = response.Links.Find("prev")) page.PrevUrl = *url;
  if (const std::string* url = response.Links.Find("next")) page.NextUrl = *url;
  return page;
}

GithubRepo::AsyncPullFilter GithubRepo::PullFilterToAsync(PullFilter filter) {
  // A wrapper around a null filter would not be null itself, so the paging loop would call it.
  if (!filter) return nullptr;
  return [filter](const GithubPull& pull) { return Task<GithubFilterResponse>::FromResult(filter(pull)); };
}

Task<PullsResponse> GithubRepo::GetPulls(const PullsQuery& query) const {
  return GetPage(_api, PullsPath(*this), query.ToArgs());
}

Task<PullsResponse> GithubRepo::GetPulls(const std::string& url) const {
  return GetPage(_api, url, {});
}

Task<PullsResponse> GithubRepo::GetPulls(const PullsQuery& query, int amount, Filter filter) const {
  return KeepGettingPulls(_api, PullsPath(*this), query.ToArgs(), Paging::Forward, amount, filter.Ask);
}

Task<PullsResponse> GithubRepo::GetNextPulls(const std::string& url, int amount, Filter filter) const {
  return KeepGettingPulls(_api, url, {}, Paging::Forward, amount, filter.Ask);
}

Task<PullsResponse> GithubRepo::GetPrevPulls(const std::string& url, int amount, Filter filter) const {
  return KeepGettingPulls(_api, url, {}, Paging::Backward, amount, filter.Ask);
}

}  // namespace Veltrane
