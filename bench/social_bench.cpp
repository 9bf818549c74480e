// A ranking of 1,000 entries over loopback beside gRPC's bare stub; a poll of 1,000 presences beside parsing its reply.

#include <benchmark/benchmark.h>
#include <grpcpp/create_channel.h>
#include <grpcpp/generic/generic_stub.h>
#include <grpcpp/impl/codegen/proto_utils.h>

#include "QV/Rpc/Leaderboard/leaderboard.pb.h"
#include "QV/Rpc/UserPresence/user_presence_service.pb.h"
#include "bench/connected.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/social/leaderboards/contracts.h"
#include "framework/social/presence/component/user_presence_manager.h"

namespace {

using namespace Veltrane;
using LeaderboardRpc::GetRankingRequest;
using LeaderboardRpc::GetRankingResponse;

// Both sides of each comparison use this count. The benchmark names at the end spell it out as
// text, so change them along with it.
constexpr int kUsers = 1000;
constexpr const char* kGetRanking = "/qv.rpc.leaderboard.LeaderboardService/GetRanking";

// Builds the reply once and hands it to the server, so that both ranking benchmarks receive the
// same entries. Scores fall as positions rise: position 1 has 99,999 and position 1,000 has
// 99,000.
void TeachRanking(Testing::RpcServer& server) {
  GetRankingResponse ranking;
  for (int position = 1; position <= kUsers; ++position) {
    auto& entry = *ranking.add_entries();
    entry.set_position(position);
    entry.set_score(100'000 - position);
    entry.mutable_user_profile()->set_user_name("Player " + std::to_string(position));
    *entry.mutable_user_profile()->mutable_data() =
        AnyExtensions::FromJson(R"({"portraitId":"portrait-1","trophies":7})");
  }
  // The reply is captured by value because the local one is gone once this function returns, while
  // calls arrive later. The request is ignored, so what a caller asks for does not change the size
  // of the answer.
  server.Answer<GetRankingRequest, GetRankingResponse>(kGetRanking, [ranking](auto&, auto& reply) { reply = ranking; });
}

void RankingThroughTheService(benchmark::State& state) {
  Connected backend(R"([{ "class": "LeaderboardsExtensionInstaller" }])");
  TeachRanking(backend.Server);
  auto& leaderboards = *Services::Get().Resolve<ILeaderboardService>();
  auto& connection = *Services::Get().Resolve<IGRPCConnectionManager>();
  const auto ask = [&] {
    const auto ranking = leaderboards.GetRanking("week", GetRankingRequest::DESCENDING, kUsers, 0);
    // The result is looked at only after this wait of at most 20 seconds. A call that has not
    // succeeded by then marks the benchmark as failed.
    connection.WaitForCalls(std::chrono::seconds(20));
    if (!ranking.IsSuccess()) state.SkipWithError("The call failed");
  };
  ask();  // connects
  for (auto _ : state) ask();
}

void RankingOnTheBareStub(benchmark::State& state) {
  Connected backend;
  TeachRanking(backend.Server);
  const std::string address = backend.Server.Host() + ":" + std::to_string(Testing::RpcServer::Port);
  // A generic stub takes the method as a path with each call, so no generated service class adds
  // to the measured work.
  grpc::TemplatedGenericStub<GetRankingRequest, GetRankingResponse> stub(
      grpc::CreateChannel(address, grpc::InsecureChannelCredentials()));
  const auto ask = [&] {
    // A ClientContext serves a single call, so each round makes its own. The queue, response and
    // status are locals too and must live until Next has returned, because Finish writes into
    // them.
    grpc::CompletionQueue queue;
    grpc::ClientContext context;
    GetRankingResponse response;
    grpc::Status status;
    const auto call = stub.PrepareUnaryCall(&context, kGetRanking, GetRankingRequest(), &queue);
    call->StartCall();
    // The address of the status doubles as the tag. With one operation on the queue, there is
    // nothing to tell apart when it comes back.
    call->Finish(&response, &status, &status);
    void* tag = nullptr;
    bool ok = false;
    if (!queue.Next(&tag, &ok) || !status.ok()) state.SkipWithError("The call failed");
  };
  // An untimed first call, as in the benchmark through the service: a gRPC channel connects
  // lazily, and connecting would otherwise count in the first round.
  ask();
  for (auto _ : state) ask();
}

/// Parses the same reply for every poll.
struct RecordedPresences final : Engine::Object, IUserPresenceService {
  // Fills the reply for user ids 1 to 1,000 and keeps only its serialized bytes, so that each
  // GetPresence has to parse them anew.
  RecordedPresences() {
    PresenceRpc::GetPresenceResponse reply;
    for (std::uint64_t userId = 1; userId <= kUsers; ++userId) {
      auto& presence = *reply.add_user_presences();
      // emplace_back returns the new element, so the same id goes into the list to register and
      // into the reply.
      presence.set_user_id(UserIds.emplace_back(userId));
      presence.mutable_update_ts()->set_seconds(1'700'000'000);
      *presence.mutable_presence_data()->mutable_custom_data() = PresenceData(1, "Main Menu").AdditionalData();
    }
    Bytes = reply.SerializeAsString();
  }

  Engine::Task<Presences> GetPresence(const std::vector<std::uint64_t>&, Token) override {
    const auto reply = std::make_shared<PresenceRpc::GetPresenceResponse>();
    reply->ParseFromString(Bytes);
    // The list lives inside the reply, so the shared pointer that owns the reply is passed along
    // with the list's address.
    return Engine::Task<Presences>::FromResult(Presences(reply, &reply->user_presences()));
  }
  Engine::Task<> SetPresence(int, const google::protobuf::Any*, Token) override { return {}; }
  Engine::Task<> SetOffline(Token) override { return {}; }
  Engine::Task<> Heartbeat(Token) override { return {}; }

  std::vector<std::uint64_t> UserIds;
  std::string Bytes;
};

// Runs the manager on top of RecordedPresences. Both bindings are made before the manager is
// resolved, and the ids it registers are the ones the reply holds.
void PollPresences(benchmark::State& state) {
  const Connected backend;
  const auto service = std::make_shared<RecordedPresences>();
  DependencyContainer& container = Services::Get().Container();
  Bind<IUserPresenceService>(container).ToInstance(service);
  Bind<UserPresenceManager>(container).ToSingle<UserPresenceManager>();
  UserPresenceManager& manager = *Resolve<UserPresenceManager>(container);
  manager.RegisterUserIds(service->UserIds);
  for (auto _ : state) manager.Update();
}

void ParsePresences(benchmark::State& state) {
  RecordedPresences service;
  // The empty list of ids makes no difference: GetPresence ignores it and parses all 1,000
  // presences.
  for (auto _ : state) benchmark::DoNotOptimize(service.GetPresence({}, {}));
}

// Wall time is reported for the two rankings, since a call is mostly waiting and work on other
// threads, which the CPU time of this thread would leave out.
BENCHMARK(RankingThroughTheService)->Name("ranking of 1,000")->UseRealTime();
BENCHMARK(RankingOnTheBareStub)->Name("ranking of 1,000/bare generic stub")->UseRealTime();
BENCHMARK(PollPresences)->Name("poll of 1,000 presences");
BENCHMARK(ParsePresences)->Name("poll of 1,000 presences/parsing the reply alone");

}  // namespace
