/*
 * Declares two forms of ILeaderboardService: one that asks the server through a gRPC client, and
 * one that answers locally with nothing. Callers use either through the same interface, and
 * LeaderboardsExtensionInstaller offers both to the container.
 */
#pragma once

#include "framework/social/leaderboards/contracts.h"
#include "framework/social/service/social_service.h"

namespace Veltrane {

class LeaderboardServiceClient : public SocialServiceClient {
 public:
  // Method names such as "GetRanking" are given separately, relative to this service name.
  explicit LeaderboardServiceClient(CallInvoker* invoker)
      : SocialServiceClient(invoker, "qv.rpc.leaderboard.LeaderboardService") {}
};

class LeaderboardService final : public SocialService, public ILeaderboardService {
 public:
  static void Describe(Engine::TypeBuilder<LeaderboardService>& type);

  Engine::Task<Entries> GetRanking(const std::string& leaderboardId, Ordering ordering, int limit, int offset,
                                   Token token) override;
  Engine::Task<Entries> GetSurroundingUserEntries(const std::string& leaderboardId, std::uint64_t userId,
                                                  int surroundingEntriesAmount, Token token) override;
  Engine::Task<> UpdateScore(const std::string& leaderboardId, std::int64_t score, Policy policy,
                             const google::protobuf::Any* customData, Token token) override;

 private:
  // The client must have been filled in before the first request, as the pointer starts out null
  // and is not checked.
  const SocialServiceClient& Client() const override { return *_grpcService; }
  LeaderboardRpc::LeaderboardRequest CreateLeaderboardRequest(const std::string& leaderboardId) const;

  LeaderboardServiceClient* _grpcService = nullptr;
};

/// All rankings are empty.
class EmptyLeaderboardService final : public Engine::Object, public ILeaderboardService {
 public:
  EmptyLeaderboardService();

  // Ignores limit and offset: a request for 10 entries gets an empty list, not an error.
  Engine::Task<Entries> GetRanking(const std::string&, Ordering, int, int, Token) override { return _emptyList; }
  Engine::Task<Entries> GetSurroundingUserEntries(const std::string&, std::uint64_t, int, Token) override {
    return _emptyList;
  }
  // Drops the score and reports success, so a caller cannot tell from the task that nothing was
  // stored.
  Engine::Task<> UpdateScore(const std::string&, std::int64_t, Policy, const google::protobuf::Any*, Token) override {
    return Engine::Task<>::FromResult();
  }

 private:
  Engine::Task<Entries> _emptyList;
};

}  // namespace Veltrane
