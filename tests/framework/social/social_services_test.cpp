/*
 * Calls the friends, profile, presence and leaderboard services against a test server and compares
 * both sides of each call as text. A service method returns a task; Outcome waits for it and turns
 * its result or failure into words, and Exchange puts the request that the server recorded in
 * front of that. FailWith scripts a failure for a method before the call, and ExpectOneWarning
 * checks and clears what was logged after it. Connect has to run first, because the request
 * context that Exchange cuts out holds the ids of the logged-in player.
 */
#include "QV/Rpc/Friends/errors.pb.h"
#include "QV/Rpc/Friends/friends_service.pb.h"
#include "QV/Rpc/Leaderboard/leaderboard.pb.h"
#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/UserPresence/user_presence_service.pb.h"
#include "QV/Rpc/UserProfile/user_profile_service.pb.h"
#include "engine/object/failure.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/push/contracts.h"
#include "framework/backend/user/user_service.h"
#include "framework/social/friends/friends_service.h"
#include "framework/social/leaderboards/contracts.h"
#include "framework/social/presence/contracts.h"
#include "framework/social/profile/contracts.h"
#include "tests/support/framework/backend_test.h"
#include "tests/support/framework/social_server.h"

namespace Veltrane {
namespace {

using namespace FriendsRpc;
using namespace LeaderboardRpc;
using namespace PresenceRpc;
using namespace ProfileRpc;
using Engine::Task;

// Above the signed 64-bit maximum of about 9.22e18 and below the unsigned one of about 18.4e18, so
// an id that passes through a signed type on its way comes back negative and breaks the expected
// text.
constexpr std::uint64_t kLargeId = 18'000'000'000'000'000'000u;

class SocialServicesTest : public Testing::BackendTest {
 protected:
  // The installers are JSON objects separated by commas, without the brackets, which are added
  // here. A failed ASSERT leaves only this helper, not the test that called it.
  void Connect(const std::string& installers = Testing::SocialServer::Installers) {
    Start("{}", "[" + installers + "]");
    ASSERT_EQ(LogIn(), "");
  }

  // These accessors resolve the service at each use, so no test carries a reference across a
  // restart.
  static IFriendsService& Friends() { return Get<IFriendsService>(); }
  static IUserPresenceService& Presence() { return Get<IUserPresenceService>(); }
  static ILeaderboardService& Boards() { return Get<ILeaderboardService>(); }
  static IUserProfileService& Profiles() { return Get<IUserProfileService>(); }
  static std::uint64_t Me() { return Get<IUserService>().UserId(); }

  // Outcome picks one of these overloads by the result type of the task; a service method with a
  // new result type needs its own overload here.
  static std::string Text(const std::string& text) { return text; }
  static std::string Text(int number) { return std::to_string(number); }
  static std::string Text(const IUserProfileService::Profile& profile) {
    return profile ? profile->ShortDebugString() : "null";
  }
  // Each entry gets its own brackets so that neighbours stay distinguishable. An empty list yields
  // no text, which leaves an expected line ending in "-> ".
  template <class Message>
  static std::string Text(const ReplyList<Message>& list) {
    std::string text;
    for (const Message& message : *list) text += "[" + message.ShortDebugString() + "]";
    return text;
  }

  /// What the caller gets: the result, or the class of the failure with the kind of its error.
  template <class T>
  std::string Outcome(const Task<T>& task) {
    // A task that never settles turns into a readable mismatch instead of blocking the run.
    if (!Await([&] { return task.IsDone(); })) return "no outcome";
    try {
      task.Result();
    } catch (const RpcErrorException& failure) {
      // The class name is taken from the stored failure, so a derived exception shows under its
      // own name, as in "FriendsListIsFullException ServiceError". Exceptions of other families
      // are not caught and fail the test.
      return Engine::Failure(task.Failure()).TypeName + " " + ErrorExtensions::CaseName(failure.GrpcError());
    }
    // A task without a result has nothing to hand to Text, and that call would not compile for
    // void.
    if constexpr (std::is_void_v<T>) {
      return "done";
    } else {
      return Text(task.Result());
    }
  }

  /// "what the server received, less its context -> what the caller got"; the player's id reads ME.
  template <class Request, class T>
  std::string Exchange(const Task<T>& task) {
    // Outcome comes first because it waits for the call to end; before that the server may not
    // have the request yet.
    const std::string outcome = Outcome(task), name = Request::descriptor()->name();
    // The server's method name is the message name without its ending: "AddFriendRequest" gives
    // "AddFriend". Taking removes the recorded requests, so the next exchange of the same kind
    // starts from zero.
    const auto requests = Server.Take<Request>(name.substr(0, name.rfind("Request")));
    // An answer that needed no call shows up here, such as "0 requests -> code-5" for a user code
    // that is asked for a second time.
    if (requests.size() != 1) return Engine::Format("{0} requests -> {1}", requests.size(), outcome);

    std::string text = requests[0].ShortDebugString();
    // Has to match the printed form of the context message exactly, field order and spaces
    // included.
    const std::string context = "request_context { user_id: " + std::to_string(Me()) +
                                " session_id: " + std::to_string(Get<IUserService>().SessionId()) + " }";
    const std::size_t at = text.find(context);
    if (at == std::string::npos) return "no context in " + text;
    // The extra character is the space between the context and the next field. If the context is
    // the only field, erase stops at the end of the text and the line begins with " -> ".
    text = text.erase(at, context.size() + 1) + " -> " + outcome;
    // Replaced only after the context is gone, since the search for it needs the real id, and
    // after the outcome is appended, so that ids in the answer read ME too. The search is textual:
    // the other numbers of a test must not contain the player's id.
    const std::string me = std::to_string(Me());
    while (text.find(me) != std::string::npos) text.replace(text.find(me), me.size(), "ME");
    return text;
  }

  // Scripts one failing answer; the call after it is served normally again. The status is the same
  // for each failure, so the packed data alone decides which exception the caller gets. Null
  // leaves the service error without data, which ends as the general ServiceErrorException.
  void FailWith(const std::string& method, const google::protobuf::Message* data) {
    Rpc::Error error;
    auto* service = error.mutable_service_error();
    if (data) service->mutable_data()->PackFrom(*data);
    Server.Script(method, {.Failure = RpcExceptionExtensions::CreateRpcExceptionWithStatusDetails(
                               RpcStatusCode::FailedPrecondition, "Refused", error)});
  }

  // Taking the problems empties the list, so each call covers only what was logged since the last
  // one. The blanks around the name keep "GetPresence" from matching "GetPresenceAsync".
  void ExpectOneWarning(const std::string& name) {
    const auto problems = TakeProblems();
    ASSERT_EQ(problems.size(), 1u) << name;
    EXPECT_NE(problems[0].find(" " + name + " "), std::string::npos) << problems[0];
  }

  // Built on the Server of the base class, which exists by then because bases are constructed
  // before members.
  Testing::SocialServer Social{Server};
};

TEST_F(SocialServicesTest, EveryOperationReachesTheServerAndReturnsItsAnswer) {
  Connect();
  // Two open invitations for the rows below: the count is 2, declining 8 leaves 9 in the list, and
  // accepting 9 makes a friend beside 5, who came in by "code-5". Removing 5 then leaves one
  // friend.
  Social.Invite(8, Me());
  Social.Invite(9, Me());
  google::protobuf::Any data;
  // Only the type name is set, so the expected lines can show the payload as its plain type_url
  // field.
  data.set_type_url("x/y");
  UserProfile anna;
  anna.set_user_name("Anna");
  // The ranking entry collects the effects of earlier rows: the name from UpdateProfile, the
  // metadata from the second UpdateScore, and a score of 20 set absolutely plus 30 added
  // relatively, which makes 50.
  const std::string entry = R"([user_profile { user_id: ME user_name: "Anna" } score: 50 position: 1 )"
                            R"(ranking_metadata { type_url: "x/y" }])";

  // The elements of a braced list are evaluated from first to last, so these rows form a script in
  // which later ones rely on earlier ones; moving a row changes the answers after it. Fields at
  // their default value are not printed, which is why ACCEPT, ABSOLUTE, DESCENDING and an offset
  // of 0 are missing from the expected requests.
  const std::pair<std::string, std::string> table[] = {
      {Exchange<RetrieveProfileRequest>(Profiles().RetrieveProfile(5)), "user_id: 5 -> null"},
      {Exchange<UpdateProfileRequest>(Profiles().UpdateProfile(anna)), R"(user_profile { user_name: "Anna" } -> done)"},
      {Exchange<RetrieveProfileRequest>(Profiles().RetrieveProfile(Me())),
       R"(user_id: ME -> user_id: ME user_name: "Anna")"},

      {Exchange<RetrieveUserCodeRequest>(Friends().RetrieveUserCode(5)), "user_id: 5 -> code-5"},
      {Exchange<RetrieveUserCodeRequest>(Friends().RetrieveUserCode(5)), "0 requests -> code-5"},
      {Exchange<InviteFriendRequest>(Friends().InviteFriend(kLargeId)), "user_id: 18000000000000000000 -> done"},
      {Exchange<InviteFriendRequest>(Friends().InviteFriend("code-6")), R"(user_code: "code-6" -> done)"},
      {Exchange<AddFriendRequest>(Friends().AddFriend("code-5")), R"(user_code: "code-5" -> done)"},
      {Exchange<AmountOfInvitationsRequest>(Friends().AmountOfInvitations()), " -> 2"},
      {Exchange<RespondInvitationRequest>(Friends().RespondInvitation(8, RespondInvitationRequest::DECLINE)),
       "user_id: 8 response: DECLINE -> done"},
      {Exchange<ListInvitationsRequest>(Friends().ListInvitations()), " -> [friend { user_profile { user_id: 9 } }]"},
      {Exchange<RespondInvitationRequest>(Friends().RespondInvitation(9, RespondInvitationRequest::ACCEPT)),
       "user_id: 9 -> done"},
      {Exchange<ListFriendsRequest>(Friends().ListFriends()),
       " -> [user_profile { user_id: 5 }][user_profile { user_id: 9 }]"},
      {Exchange<RemoveFriendRequest>(Friends().RemoveFriend(5)), "user_id: 5 -> done"},
      {Exchange<AmountOfFriendsRequest>(Friends().AmountOfFriends()), " -> 1"},
      {Exchange<SuggestFriendRequest>(Friends().SuggestFriend(4, nullptr)), "user_id: 4 -> done"},
      {Exchange<SuggestFriendRequest>(Friends().SuggestFriend(4, &data)),
       R"(user_id: 4 suggestion_data { type_url: "x/y" } -> done)"},
      {Exchange<ListSuggestionsRequest>(Friends().ListSuggestions()),
       R"( -> [friend { user_profile { user_id: 4 } } suggestion_data { type_url: "x/y" }])"},

      {Exchange<SetPresenceRequest>(Presence().SetPresence(0, nullptr)), "presence_data { } -> done"},
      {Exchange<SetPresenceRequest>(Presence().SetPresence(2, &data)),
       R"(presence_data { state: 2 custom_data { type_url: "x/y" } } -> done)"},
      {Exchange<HeartbeatRequest>(Presence().Heartbeat()), " -> done"},
      {Exchange<GetPresenceRequest>(Presence().GetPresence({6, 6, Me()})),
       R"(user_ids: 6 user_ids: 6 user_ids: ME -> [user_id: ME presence_data { state: 2 custom_data )"
       R"({ type_url: "x/y" } } online: true])"},
      {Exchange<OfflineRequest>(Presence().SetOffline()), " -> done"},

      {Exchange<UpdateScoreRequest>(Boards().UpdateScore("week", 20, UpdateScoreRequest::ABSOLUTE, nullptr)),
       R"(request { leaderboard_id: "week" } score: 20 -> done)"},
      {Exchange<UpdateScoreRequest>(Boards().UpdateScore("week", 30, UpdateScoreRequest::RELATIVE, &data)),
       R"(request { leaderboard_id: "week" } score: 30 policy: RELATIVE ranking_metadata { type_url: "x/y" } -> done)"},
      {Exchange<GetRankingRequest>(Boards().GetRanking("week", GetRankingRequest::DESCENDING, 10, 0)),
       R"(request { leaderboard_id: "week" } limit: 10 -> )" + entry},
      {Exchange<GetRankingRequest>(Boards().GetRanking("week", GetRankingRequest::ASCENDING, 10, 5)),
       R"(request { leaderboard_id: "week" } ordering: ASCENDING limit: 10 offset: 5 -> )"},
      {Exchange<GetSurroundingUserEntriesRequest>(Boards().GetSurroundingUserEntries("week", Me(), 3)),
       R"(request { leaderboard_id: "week" } user_id: ME surrounding_entries_amount: 3 -> )" + entry},
  };
  // EXPECT rather than ASSERT, so that each row that differs is reported in one run.
  for (const auto& [seen, expected] : table) EXPECT_EQ(seen, expected);
}

/// A friends service whose calls run out of time.
struct HastyService final : SocialService {
  static void Describe(Engine::TypeBuilder<HastyService>& type) { type.Base<SocialService>(); }
  // Short enough that a silent server leads to the timeout well within the time that Outcome
  // waits.
  float TimeOut() const override { return 0.05f; }
  const SocialServiceClient& Client() const override { return *Services::Get().Resolve<FriendsServiceClient>(); }
  // The name passed here is the one that the warning about a failed call mentions.
  Task<> List() { return Send<ListFriendsResponse>("ListFriends", ListFriendsRequest(), {}); }
};

TEST_F(SocialServicesTest, AFailedCallWarnsOnceAndFailsItsTaskWithTheMappedError) {
  Connect();
  FailWith("AddFriend", &FriendsListIsFullError::default_instance());
  EXPECT_EQ(Outcome(Friends().AddFriend("code-5")), "FriendsListIsFullException ServiceError");
  ExpectOneWarning("AddFriend");
  FailWith("InviteFriend", &InvitationsListIsFullError::default_instance());
  EXPECT_EQ(Outcome(Friends().InviteFriend(5)), "InvitationsListIsFullException ServiceError");
  ExpectOneWarning("InviteFriend");
  // Without data there is no specific exception to choose, and the failure must not be remembered:
  // the call after it gets the code from the server.
  FailWith("RetrieveUserCode", nullptr);
  EXPECT_EQ(Outcome(Friends().RetrieveUserCode(5)), "ServiceErrorException ServiceError");
  ExpectOneWarning("RetrieveUserCode");
  EXPECT_EQ(Outcome(Friends().RetrieveUserCode(5)), "code-5");
  // A failed heartbeat is only logged. Its task still ends well, so callers need not handle a lost
  // beat.
  FailWith("Heartbeat", nullptr);
  EXPECT_EQ(Outcome(Presence().Heartbeat()), "done");
  ExpectOneWarning("HeartbeatAsync");

  // The server never answers, so the cancellation is the only thing that can end this call.
  Server.Script("GetPresence", {.Delay = Testing::RpcServer::Silence});
  Engine::CancellationSource source;
  const auto cancelled = Presence().GetPresence({}, source.Token());
  source.Cancel();
  EXPECT_EQ(Outcome(cancelled), "RpcErrorException CancelledError");
  ExpectOneWarning("GetPresenceAsync");

  Server.Script("ListFriends", {.Delay = Testing::RpcServer::Silence});
  // The temporary service lives until the end of the whole expression, and Outcome waits inside
  // it, so the service outlasts its call.
  EXPECT_EQ(Outcome(std::make_shared<HastyService>()->List()), "RpcErrorException TimeoutError");
  ExpectOneWarning("ListFriends");

  Server.Script("RetrieveProfile", {.Delay = Testing::RpcServer::Silence});
  const auto dropped = Profiles().RetrieveProfile(5);
  // Resetting the services while a call is still open has to settle its task at once; the status
  // is read without waiting.
  Services::ResetStatics();
  EXPECT_EQ(dropped.Status(), Engine::TaskStatus::Cancelled);
}

TEST_F(SocialServicesTest, ACallBeforeThereIsAChannelFailsItsTaskWithoutAWarning) {
  Connect();
  Get<GRPCCallInvoker>().SetCallInvoker(nullptr);
  // The call itself must not throw: it stands outside the EXPECT_THROW, and the error appears only
  // when the result is read. Outcome would not do here, since it catches RpcErrorException alone.
  const Task<> call = Friends().AddFriend("code-5");
  EXPECT_THROW(call.Result(), std::logic_error);
}

TEST_F(SocialServicesTest, PushesBecomeEventsOnceEachAlsoAfterARestart) {
  Connect();
  // All handlers write into one text, so the order, the number and the content of the events are
  // checked together. They are attached once, before the loop, and have to survive the restart.
  std::string heard;
  Friends().NewFriendReceived += [&](const Friend& added) { heard += added.user_profile().user_name() + " "; };
  Friends().RemovedFriendReceived += [&](std::uint64_t id) { heard += std::to_string(id) + " "; };
  Friends().NewInvitationReceived += [&](const FriendInvitation&) { heard += "invited "; };
  Presence().UserPresenceUpdated += [&](const UserPresence& presence) { heard += presence.ShortDebugString() + " "; };
  Presence().UserOnlineStateChanged += [&](UserOnlineState state) {
    // The full stop appears in no other handler's text, which makes it the mark that the last push
    // has arrived.
    heard += Engine::Format("{0}@{1}:{2}.", state.UserId, state.UpdateTimestamp, state.IsOnline);
  };
  Get<IPellorNotificationService>().Subscribe("social");
  // A push published before the server knows the subscriber would reach nobody.
  ASSERT_TRUE(Await([&] { return Server.SubscriberCount("social") == 1; }));

  NewFriendNotification added;
  added.mutable_friend_()->mutable_user_profile()->set_user_name("Anna");
  RemovedFriendNotification removed;
  removed.set_user_id(kLargeId);
  PresenceChangedNotification changed;
  changed.mutable_presence()->set_user_id(7);
  OnlineStateChangedNotification online;
  online.set_user_id(42);
  online.mutable_update_ts()->set_seconds(600);
  online.set_online(true);
  // The presence message without a presence must raise no event: the expected text holds one
  // presence, that of user 7. The online state has to stay last, because the wait below ends with
  // it.
  const RpcMessage* pushes[] = {&added,
                                &removed,
                                &NewInvitationNotification::default_instance(),
                                &PresenceChangedNotification::default_instance(),
                                &changed,
                                &online};

  for (int run = 0; run < 2; ++run) {
    for (const RpcMessage* push : pushes) Server.Publish("social", *push);
    ASSERT_TRUE(Await([&] { return heard.ends_with("."); }));
    // Exchange empties the text, so the second run cannot pass on what the first one heard.
    EXPECT_EQ(std::exchange(heard, ""), "Anna 18000000000000000000 invited user_id: 7 42@600:True.");
    // The request must reach the server in the second run as well, which shows that the restart
    // drops the codes already fetched.
    EXPECT_EQ(Exchange<RetrieveUserCodeRequest>(Friends().RetrieveUserCode(5)), "user_id: 5 -> code-5");
    AppEvents().TriggerGameWillRestart();
    ASSERT_EQ(LogIn(), "");
  }
}

TEST_F(SocialServicesTest, HeartbeatsKeepTheirIntervalAndPauseInTheBackgroundAndOffline) {
  const std::string installer =
      R"({ "class": "UserPresenceExtensionInstaller", "settings": { "heartbeatInterval": 1 } })";
  Connect(installer);
  // Waits for the open calls before counting, so a beat that was just sent is not missed. Taking
  // the requests resets the count for the next stretch.
  const auto beatsIn = [&](double seconds) {
    Pass(seconds);
    Get<IGRPCConnectionManager>().WaitForCalls(std::chrono::seconds(20));
    return Server.TakeRequests("Heartbeat").size();
  };
  // With an interval of 1, three and a half seconds hold three whole intervals.
  EXPECT_EQ(beatsIn(3.5), 3u);
  AppEvents().TriggerWillGoBackground();
  EXPECT_EQ(beatsIn(2), 0u);
  AppEvents().TriggerWasOnBackground();
  EXPECT_EQ(beatsIn(1), 1u);

  Server.Stop();
  Connect(installer);
  // Drops what connecting may have reported, so that the last check covers just the three seconds
  // in which beats would fall due.
  TakeProblems();
  Pass(3);
  EXPECT_TRUE(TakeProblems().empty());
}

TEST_F(SocialServicesTest, EmptyVariantsAnswerAtOnceWithoutAClient) {
  std::string installers = Testing::SocialServer::Installers;
  // Inserts the setting behind each class name. The searched text, quote included, is 10
  // characters long, so at + 10 is just past the closing quote; stepping on by 10 lands on the
  // inserted text, which contains no further match, and the loop ends. Entries must not have
  // settings of their own.
  for (std::size_t at = 0; (at = installers.find("Installer\"", at)) != std::string::npos; at += 10)
    installers.insert(at + 10, R"(, "settings": { "useEmpty": true })");
  Connect(installers);
  // With no client registered, the answers below can only come from the services themselves. Their
  // results are read without waiting, so the tasks have to be complete when the methods return.
  EXPECT_EQ(Services::Get().Resolve<FriendsServiceClient>(), nullptr);
  EXPECT_TRUE(Friends().ListFriends().Result()->empty());
  EXPECT_EQ(Friends().RetrieveUserCode(5).Result(), "");
  EXPECT_TRUE(Presence().GetPresence({7}).Result()->empty());
  EXPECT_TRUE(Boards().GetSurroundingUserEntries("week", 5, 3).Result()->empty());
  // An empty profile, not a null one: the result is dereferenced.
  EXPECT_EQ(Profiles().RetrieveProfile(5).Result()->ByteSizeLong(), 0u);
}

}  // namespace
}  // namespace Veltrane
