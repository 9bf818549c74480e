#pragma once

#include "engine/frame/task.h"
#include "framework/social/service/social_messages.h"

namespace Veltrane {

/// Rankings and scores. Arguments reach the server unchanged, and lists come in its order.
class ILeaderboardService {
 public:
  using Token = Engine::CancellationToken;
  using Entries = ReplyList<LeaderboardRpc::RankingEntry>;
  using Ordering = LeaderboardRpc::GetRankingRequest_Ordering;
  using Policy = LeaderboardRpc::UpdateScoreRequest_Policy;

  virtual ~ILeaderboardService() = default;

  virtual Engine::Task<Entries> GetRanking(const std::string& leaderboardId, Ordering ordering, int limit, int offset,
                                           Token token = {}) = 0;
  virtual Engine::Task<Entries> GetSurroundingUserEntries(const std::string& leaderboardId, std::uint64_t userId,
                                                          int surroundingEntriesAmount, Token token = {}) = 0;
  /// The data, which may be null, is stored with the score.
  virtual Engine::Task<> UpdateScore(const std::string& leaderboardId, std::int64_t score, Policy policy,
                                     const google::protobuf::Any* customData, Token token = {}) = 0;
};

}  // namespace Veltrane
