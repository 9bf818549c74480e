/*
 * Sends ranking queries and score updates to the leaderboard server. Each outer request nests a
 * common part that names the leaderboard and is built by CreateLeaderboardRequest. Queries await
 * the reply and return its entries, while a score update returns the task of Send. The constructor
 * of the empty service is here as well.
 */
#include "framework/social/leaderboards/leaderboard_service.h"

#include "QV/Rpc/Leaderboard/leaderboard.pb.h"
#include "framework/social/service/empty_reply.h"

namespace Veltrane {

using namespace LeaderboardRpc;

void LeaderboardService::Describe(Engine::TypeBuilder<LeaderboardService>& type) {
  type.Base<SocialService>().Required(&LeaderboardService::_grpcService);
}

// NewRequest is applied to this nested message, so the callers create their outer requests
// plainly. A new method must copy this part in, or its request names no leaderboard.
LeaderboardRequest LeaderboardService::CreateLeaderboardRequest(const std::string& leaderboardId) const {
  auto request = NewRequest<LeaderboardRequest>();
  request.set_leaderboard_id(leaderboardId);
  return request;
}

auto LeaderboardService::GetRanking(const std::string& leaderboardId, Ordering ordering, int limit, int offset,
                                    Token token) -> Engine::Task<Entries> {
  GetRankingRequest request;
  *request.mutable_request() = CreateLeaderboardRequest(leaderboardId);
  request.set_ordering(ordering);
  request.set_limit(limit);
  request.set_offset(offset);
  const auto reply = co_await Ask<GetRankingResponse>("GetRanking", request, token);
  // The entries are a pointer into the reply, which therefore travels with them.
  co_return Entries(reply, &reply->entries());
}

auto LeaderboardService::GetSurroundingUserEntries(const std::string& leaderboardId, std::uint64_t userId,
                                                   int surroundingEntriesAmount, Token token) -> Engine::Task<Entries> {
  GetSurroundingUserEntriesRequest request;
  *request.mutable_request() = CreateLeaderboardRequest(leaderboardId);
  request.set_user_id(userId);
  request.set_surrounding_entries_amount(surroundingEntriesAmount);
  const auto reply = co_await Ask<GetSurroundingUserEntriesResponse>("GetSurroundingUserEntries", request, token);
  co_return Entries(reply, &reply->entries());
}

Engine::Task<> LeaderboardService::UpdateScore(const std::string& leaderboardId, std::int64_t score, Policy policy,
                                               const google::protobuf::Any* customData, Token token) {
  UpdateScoreRequest request;
  *request.mutable_request() = CreateLeaderboardRequest(leaderboardId);
  request.set_score(score);
  // The policy is only passed on: nothing here compares the new score with an earlier one.
  request.set_policy(policy);
  // Null leaves ranking_metadata unset rather than creating an empty Any.
  if (customData) *request.mutable_ranking_metadata() = *customData;
  return Send<UpdateScoreResponse>("UpdateScore", request, token);
}

// The empty reply is made once, here, and both queries return this same member.
EmptyLeaderboardService::EmptyLeaderboardService() : _emptyList(EmptyReply<RankingEntry>()) {}

}  // namespace Veltrane
