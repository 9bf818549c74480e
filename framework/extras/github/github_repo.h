#pragma once

#include "framework/extras/github/github_api.h"
#include "framework/extras/github/github_pull.h"

namespace Veltrane {

/// A filter's verdict on a pull. Break skips the rest of the page; going forward it also ends the paging.
enum class GithubFilterResponse { Include = 0, Exclude = 1, Break = 2 };

/// The pull requests of a repository. Its tasks may outlive it.
class GithubRepo {
 public:
  enum class SortType { Created = 0, Updated = 1, Merged = 2, Popularity = 3, LongRunning = 4 };
  enum class DirectionType { Asc = 0, Desc = 1 };

  struct PullsQuery {
    std::optional<GithubPull::StateType> State;
    std::string Head, Base;
    std::optional<SortType> Sort;
    std::optional<DirectionType> Direction;

    GithubArguments ToArgs() const;
  };

  struct PullsResponse {
    static PullsResponse Create(const GithubResponse& response);

    std::vector<GithubPull> Pulls;
    std::string PrevUrl, NextUrl;  // empty where there is no such page
  };

  using PullFilter = Engine::Callback<GithubFilterResponse(const GithubPull&)>;
  using AsyncPullFilter = Engine::Callback<Engine::Task<GithubFilterResponse>(const GithubPull&)>;
  /// Null stays null.
  static AsyncPullFilter PullFilterToAsync(PullFilter filter);

  /// Either kind of filter, or none: then every pull is kept.
  struct Filter {
    Filter(std::nullptr_t = nullptr) {}
    template <std::convertible_to<PullFilter> Function>
    Filter(Function filter) : Ask(PullFilterToAsync(std::move(filter))) {}
    template <std::convertible_to<AsyncPullFilter> Function>
    Filter(Function filter) : Ask(std::move(filter)) {}
    AsyncPullFilter Ask;
  };

  GithubRepo(GithubApi api, std::string name) : _api(std::move(api)), _name(std::move(name)) {}
  const std::string& Name() const { return _name; }

  /// One page: the first of a query, or that of a link.
  Engine::Task<PullsResponse> GetPulls(const PullsQuery& query) const;
  Engine::Task<PullsResponse> GetPulls(const std::string& url) const;

  /// Whole pages, until at least `amount` pulls are kept or no page is left. The result is in the service's order, with
  /// the links that lead on from both its ends.
  Engine::Task<PullsResponse> GetPulls(const PullsQuery& query, int amount, Filter filter = {}) const;
  Engine::Task<PullsResponse> GetNextPulls(const std::string& url, int amount, Filter filter = {}) const;
  Engine::Task<PullsResponse> GetPrevPulls(const std::string& url, int amount, Filter filter = {}) const;

 private:
  GithubApi _api;
  std::string _name;
};

}  // namespace Veltrane
