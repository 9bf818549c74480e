/*
 * Plays whole sessions against a test server: login, command packets, tracked events,
 * connectivity, restarts and push messages. The SessionTest fixture logs in, clears what that left
 * in the server's records, and supplies the queue with a model to synchronise. Tests then add
 * commands or events, let frames or time pass, and compare three records: packets as short texts,
 * events by name and number, and callbacks in the order they were heard. Each is emptied when
 * read, so the order of the checks matters. Time moves only as the tests advance it, except while
 * they wait for real answers.
 */
#include "QV/Rpc/Pellor/notification_service.pb.h"
#include "QV/Rpc/Tarquil/packet_service.pb.h"
#include "QV/Rpc/Tarquil/test_service.pb.h"
#include "QV/Rpc/Tarquil/track_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/files/file_writer.h"
#include "engine/frame/clock.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/connectivity/connectivity_ping.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/login/contracts.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/push/contracts.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/sync/command_receiver.h"
#include "framework/backend/sync/server/command_queue.h"
#include "framework/backend/sync/sync_journal.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/storage/saved_games.h"
#include "framework/util/crypto/cryptography_utils.h"
#include "framework/util/text/string_utils.h"
#include "framework/util/time/time_utils.h"
#include "tests/support/framework/backend_test.h"

namespace Veltrane {
namespace {

using namespace std::chrono_literals;
using Failures = RpcExceptionExtensions;
using Testing::RpcServer;

// Services are replaced by each Start, so the helpers look them up anew on each use and keep no
// references.
struct SessionTest : Testing::BackendTest {
  // The order matters: the events of the login are sent first and the server's records emptied
  // afterwards, so tests see only what they cause. The synchronisation callback is set last, and
  // no packet has carried the model yet.
  void StartLoggedIn(const std::string& services = "{}") {
    Start(services);
    ASSERT_EQ(LogIn(), "");
    SendEvents();
    Server.TakeRequests();
    Server.TakeEvents();
    // Reads Model when a packet is built, so a test changes what is synchronised simply by
    // assigning to it. The text must be valid JSON.
    Queue().SetAutoSync([this] { return AnyExtensions::FromJson(Model); });
    Queue().GeneralError() +=
        [this](const Error& error) { Hear(ErrorExtensions::CaseName(*ErrorExtensions::RpcError(error))); };
  }

  static CommandQueue& Queue() { return Get<CommandQueue>(); }
  static IEventTracker& Tracker() { return Get<IEventTracker>(); }
  static IUserService& Users() { return Get<IUserService>(); }

  // Returns once nothing is under way or waiting. One call can produce several packets if the
  // commands don't fit into one, or if an earlier packet has to be repeated first.
  void SendPacket() {
    Queue().Send();
    ASSERT_TRUE(Await([] { return !Queue().PendingSend() && !Queue().Sending(); }));
  }
  /// Sends what the tracker has, and waits for the answers.
  void SendEvents() {
    // Send is tried again each time the condition is evaluated until it reports success. The
    // answers are then awaited without running a frame for each.
    ASSERT_TRUE(Await([] { return Tracker().Send(); }));
    Get<IGRPCConnectionManager>().WaitForCalls(20s);
  }
  /// "1:sync,event+2": each packet's id, commands and count of acknowledgements.
  std::string TakePackets() {
    std::string text;
    for (const auto& request : Server.Take<Rpc::Packet_Request>("Packet")) {
      text += (text.empty() ? "" : " ") + std::to_string(request.data().pid()) + ":";
      // The colon at the end shows that no command has been written yet, so it decides whether a
      // comma is needed. A packet without commands or acknowledgements reads "3:".
      for (const auto& command : request.data().commands())
        text += (text.ends_with(':') ? "" : ",") + command.common_data().name();
      // Acknowledgements are printed only if there are any, so a text without "+" also states that
      // none were sent.
      if (request.acks_size() > 0) text += "+" + std::to_string(request.acks_size());
    }
    return text;
  }
  // The callback hears the bare name on success and the name with the server's message on an
  // error, as in "cheat refused".
  void AddCommand(const std::string& name, Command::Unique unique = Command::Unique::No) {
    Queue().Add(std::make_shared<CustomCommand>(name, AnyExtensions::FromJson("{}"), unique),
                [this, name](const google::protobuf::Any*, const Error* error) {
                  Hear(name + (Error::IsNullOrEmpty(error) ? "" : " " + error->Msg));
                });
  }
  void Hear(const std::string& what) { Heard += (Heard.empty() ? "" : ", ") + what; }
  std::string TakeHeard() { return std::exchange(Heard, ""); }

  std::string Model = R"({"level":1})";
  std::string Heard;
};

TEST_F(SessionTest, AQueueWithoutServerTakesANewIntervalWithEachStart) {
  Start(R"({"sync": {"useEmpty": true}})");
  auto& queue = Get<ICommandQueue>();
  int saves = 0;
  queue.SetAutoSync([&saves]() -> std::optional<google::protobuf::Any> {
    ++saves;
    return std::nullopt;
  });
  queue.SetSendInterval(1);
  queue.Start();
  // With an interval of one second, 3.5 seconds hold three saves, at 1, 2 and 3.
  Pass(3.5);
  EXPECT_EQ(saves, 3);
  AppEvents().TriggerGameWasLoaded();
  // This reaches 4.3 seconds in all, so the save due at 4 has happened. Had loading the game
  // restarted the timer at 3.5, the next would be due at 4.5 and the count would still be 3.
  Pass(0.8);
  EXPECT_EQ(saves, 4) << "the timer of a running queue goes on";
}

TEST_F(SessionTest, SyncingStaysOnWhereACallbackHasSwitchedItOnAgain) {
  // Runs against both the queue without a server and the real one, which have to agree here.
  for (const char* services : {R"({"sync": {"useEmpty": true}})", "{}"}) {
    Start(services);
    auto& queue = Get<ICommandQueue>();
    for (const bool restarts : {false, true}) {
      queue.SetAutoSyncEnabled(false);
      // The callback switches syncing on from inside the queue's own work. The queue must not
      // restore or overwrite the setting once the callback returns.
      queue.Send([&queue] { queue.SetAutoSyncEnabled(true); });
      // Either way finishes the send and runs the callback, in the course of normal frames or at
      // once because of the restart.
      restarts ? AppEvents().TriggerGameWillRestart() : Frames();
      EXPECT_TRUE(queue.AutoSyncEnabled()) << services << restarts;
    }
  }
}

TEST_F(SessionTest, ALoginBeginsASessionOnTheServersClock) {
  Start();
  // The server claims to be an hour ahead, which the client has to adopt as its offset.
  Server.OnLogin([](auto& response) {
    auto& data = *response.mutable_generic_data();
    data.mutable_server_ts()->set_seconds(data.server_ts().seconds() + 3600);
  });
  EXPECT_FALSE(Users().UserHasRegistered());
  // A second login follows before this one is answered. The first callback must then never run,
  // which the empty record at the end confirms.
  Get<ILoginService>().Login([this](const Error*) { Hear("superseded"); });
  EXPECT_EQ(LogIn(), "");
  const auto request = Server.Take<Rpc::User_Login_Request>("Login").back();
  EXPECT_EQ(request.security_token(), Users().SecurityToken());
  EXPECT_EQ(request.ad_tracking_status() + request.network_connection(), "notapplicableReachableViaWiFi");
  EXPECT_TRUE(request.has_marketing_ids());
  EXPECT_NE(Users().SessionId(), 0u);
  EXPECT_EQ(TimeUtils::Offset(), TimeSpan(1h));
  EXPECT_EQ(Heard, "");

  // A new start reads the account from storage, so id and token must be the ones the login used.
  Start();
  EXPECT_EQ(Users().UserId(), request.user_id());
  EXPECT_EQ(Users().SecurityToken(), request.security_token());
  EXPECT_TRUE(Users().UserHasRegistered());
}

// Goes through the ways a login can fail, then looks at the events tracked for them. A failure
// must leave no session, and a repeated one of the same kind is tracked once.
TEST_F(SessionTest, AFailedLoginIsReportedAndTrackedOncePerMinute) {
  Start();
  const std::uint64_t firstId = Users().UserId();
  // Without a server time the response is unusable, although the call itself succeeded.
  Server.OnLogin([](auto& response) { response.mutable_generic_data()->clear_server_ts(); });
  EXPECT_EQ(LogIn(), "GameDataError");
  Server.OnLogin([](auto& response) {
    response.mutable_generic_data()->mutable_server_ts()->set_seconds(253'402'300'799);  // the end of the year 9999
  });
  EXPECT_EQ(LogIn(), "GameDataError");
  EXPECT_EQ(Users().SessionId(), 0u);
  EXPECT_FALSE(Users().UserHasRegistered());
  Server.OnLogin({});
  // The server's side sent this status and the client cancelled nothing, yet it is reported as a
  // cancellation and must end the login all the same.
  Server.Script("Login", {.Failure = RpcException(RpcStatusCode::Cancelled, "by a proxy")});
  EXPECT_EQ(LogIn(), "CancelledError");
  Server.Script("Login", {.Failure = Failures::CreateUnavailableErrorRpcException("")});
  // No account has registered yet, so there is nothing to play offline with and a login is
  // required. A registered player gets through in the same situation, as the offline tests show.
  EXPECT_EQ(LogIn(), "LoginRequiredError");
  Server.TakeRequests();

  const RpcServer::Fault taken{.Failure = Failures::CreateInvalidSecurityTokenErrorRpcException("")};
  // Seven refusals are scripted. The first login gives up after six requests, which leaves one for
  // the second: that login meets it, tries again and succeeds.
  Server.Script("Login", taken, 7);
  EXPECT_EQ(LogIn(), "InvalidSecurityTokenError");
  EXPECT_EQ(Server.TakeRequests("Login").size(), 6u);
  EXPECT_EQ(LogIn(), "");
  const std::uint64_t registeredId = Users().UserId();
  EXPECT_NE(registeredId, firstId);
  // Once registered, the account must not be exchanged for a new one, or the player's progress
  // would be lost. A single refusal now ends the login and the id stays.
  Server.Script("Login", taken);
  EXPECT_EQ(LogIn(), "InvalidSecurityTokenError");
  EXPECT_EQ(Users().UserId(), registeredId);

  SendEvents();
  for (const auto& event : Server.TakeEvents()) {
    if (event.Name == "errors.login_error") Hear(event.Data["error"]["login"]["error_id"].ToString());
  }
  // Two logins failed with game_data and two with invalid_security_token, but each appears once.
  EXPECT_EQ(Heard, "game_data, cancelled, login_required, invalid_security_token");
  // Logged failures must not reveal the token that identifies the account.
  for (const std::string& line : TakeProblems()) EXPECT_EQ(line.find(Users().SecurityToken()), std::string::npos);
}

TEST_F(SessionTest, AnOfflineSessionEndsWithARestartAndIsReported) {
  // Logging in online first registers the account, without which the later login could not go
  // offline.
  StartLoggedIn();
  Server.Stop();
  Start();
  EXPECT_EQ(LogIn(), "");
  EXPECT_EQ(Get<ISessionWatcher>().Session(), SessionMode::Offline);
  EXPECT_EQ(Get<IConnectivityWatcher>().Connectivity(), ConnectivityStatus::Disconnected);
  // In an offline session the call throws right away and gives no task that would have to time
  // out.
  EXPECT_THROW((void)TestServiceClient(&Get<CallInvoker>()).TestAsync({}), RpcException);

  // Simulates a stay in the background by advancing the clock between the two events. What happens
  // on the return is left to the caller to await.
  const auto comeBackAfter = [](double seconds) {
    AppEvents().TriggerWillGoBackground();
    Engine::Clock::Advance(seconds);
    AppEvents().TriggerWasOnBackground();
  };
  comeBackAfter(5);  // and leaves again before the server can answer
  AppEvents().TriggerWillGoBackground();
  Start();
  EXPECT_EQ(LogIn(), "");
  Server.Start();
  comeBackAfter(115);  // asks the server anew, although the library still backs off
  ASSERT_TRUE(Await([] { return Get<IConnectivityChecker>().Connected(); }));
  // Finding the server again doesn't interrupt the player. The restart comes only with the next
  // return from the background.
  EXPECT_EQ(Restarts, 0);
  comeBackAfter(10);
  ASSERT_TRUE(Await([&] { return Restarts > 0; }));

  for (int start = 0; start < 2; ++start) {
    Start();
    EXPECT_EQ(LogIn(), "");
    SendEvents();
  }
  for (const auto& [name, data, number] : Server.TakeEvents()) {
    if (name != "game.offline_session") continue;
    // Prints reason, length in seconds, whether a restart was suggested and whether the server was
    // reached. Missing flags leave their spaces behind, hence "back ," for the first session.
    Hear(Engine::Format(
        "{0} {1} {2} {3}", data["reason"].ToString(), data["session_end"].ToLong() - data["session_begin"].ToLong(),
        data["restart_suggested"].ToBool() ? "back" : "", data["connectivity"].ToBool() ? "reached" : ""));
  }
  // The second session is reported as 115 seconds long, although ten more pass before its restart:
  // it ends when the player came back, not when the game restarted.
  EXPECT_EQ(Heard, "unavailable 5 back , unavailable 115 back reached");
  TakeProblems();
}

TEST_F(SessionTest, ReconnectFindsTheServerAsSoonAsItIsBack) {
  for (const bool wasReached : {false, true}) {
    SCOPED_TRACE(wasReached ? "lost after a ping" : "lost before the first one");
    StartLoggedIn();
    auto& watcher = Get<IConnectivityWatcher>();
    watcher.ConnectivityChange() +=
        [this](ConnectivityStatus status) { Hear(status == ConnectivityStatus::Connected ? "up" : "down"); };
    if (wasReached) {
      // A little over ten seconds, enough for the first periodic ping to have run.
      Pass(10.1);
      ASSERT_TRUE(Await([] { return Get<IConnectivityChecker>().Connected(); }));
    }
    Server.Stop();
    Pass(wasReached ? 20 : 10.1);
    // Comparing the whole record also proves that the loss was announced once and that nothing
    // else came before it.
    ASSERT_TRUE(Await([&] { return Heard == "down"; }));
    Server.Start();
    // No time is advanced after this, so the recovery must come from the request itself and not
    // from the next periodic ping.
    watcher.Reconnect();
    EXPECT_TRUE(Await([&] { return Heard == "down, up"; }));
    TakeHeard();
  }
  TakeProblems();
}

TEST_F(SessionTest, APingThatFailsAfterARestartSaysNothingOfTheNewSession) {
  StartLoggedIn();
  AppEvents().TriggerGameWillRestart();
  // The answer is delayed beyond the login below, so it belongs to the old session but arrives in
  // the new one.
  Server.Script("Ping", {.Delay = 0.3, .Failure = RpcException(RpcStatusCode::Unavailable, "away")});
  (void)Get<IConnectivityChecker>().CheckConnectivity();  // as one that outlasts the restart's wait for answers
  ASSERT_EQ(LogIn(), "");
  // Waits until the late ping has failed too; before that the check below would prove nothing.
  Get<IGRPCConnectionManager>().WaitForCalls(20s);
  EXPECT_EQ(Get<IConnectivityWatcher>().Connectivity(), ConnectivityStatus::Connected);
}

TEST_F(SessionTest, ReconnectEndsAnOfflineSessionOnceTheServerAnswers) {
  StartLoggedIn();
  Server.Stop();
  Start();
  EXPECT_EQ(LogIn(), "");
  const auto reconnect = [] {
    Get<IConnectivityWatcher>().Reconnect();
    // The number of restarts may be compared only after the ping's answer has been handled.
    Get<IGRPCConnectionManager>().WaitForCalls(20s);
  };
  reconnect();
  EXPECT_EQ(Restarts, 0);
  Server.Start();
  reconnect();
  EXPECT_EQ(Restarts, 1);
  TakeProblems();
}

// Sends commands that are accepted, refused and merged, while the server pushes commands of its
// own, and follows the numbering and acknowledgements across four packets.
TEST_F(SessionTest, PacketsCarryChangesAnswersAndAcknowledgements) {
  StartLoggedIn();
  // A handler that throws must not keep the pushed commands after it from being handled or
  // acknowledged.
  Get<ICommandReceiver>().RegisterCommand("broken", [](STCCommand&) { throw std::runtime_error("handler"); });
  Get<ICommandReceiver>().RegisterCommand(
      "gift", [this](STCCommand& command) { Hear(AnyExtensions::ToJson(&command.Data())); });
  Server.PushCommand("broken");
  Server.PushCommand("unknown");
  Server.PushCommand("gift", "[5]");
  Server.RefuseCommand("cheat");
  AddCommand("claim", Command::Unique::Yes);
  AddCommand("cheat");
  AddCommand("claim", Command::Unique::Yes);
  SendPacket();
  // Both claims hear an answer although the packet carried just one. The later unique claim took
  // the earlier one's place and moved behind cheat.
  EXPECT_EQ(TakeHeard(), "cheat refused, claim, claim, [5]");
  EXPECT_EQ(TakeProblems().size(), 1u);
  SendPacket();
  // The second packet acknowledges six things: the answers to cheat, claim and sync, and the
  // pushed broken, unknown and gift. It has no sync because the model hasn't changed since.
  EXPECT_EQ(TakePackets(), "1:cheat,claim,sync 2:+6");

  Queue().SetAutoSyncEnabled(false);
  Tracker().TrackLevelUp(2);
  Queue().SendDue();  // an event alone waits for a flush
  Queue().SetAutoSyncEnabled(true);
  Model = R"({"level":2})";
  // Both callbacks belong to one packet. A second request made while the first is pending joins it
  // and is answered in the same order.
  Queue().Send([this] { Hear("first"); });
  Queue().Send([this] { Hear("second"); });
  ASSERT_TRUE(Await([&] { return Heard == "first, second"; }));
  // Packet 3 left without the waiting event. Packet 4 carries it together with the changed model.
  EXPECT_EQ(TakePackets(), "3: 4:event,sync");
  EXPECT_EQ(Server.Model(Users().UserId()), Model);
}

TEST_F(SessionTest, WhatIsTooMuchForOneRequestIsSentInPieces) {
  StartLoggedIn();
  // A JSON string of 1048576 characters, so six such commands come to about six megabytes and
  // can't share a request; two fit into each packet.
  const auto large = AnyExtensions::FromJson('"' + std::string(1 << 20, 'x') + '"');
  for (int count = 0; count < 6; ++count) Queue().Add(std::make_shared<CustomCommand>("large", large));
  Server.Script("Packet", {.Failure = Failures::CreateUnavailableErrorRpcException("")});
  Queue().SendDue();
  ASSERT_TRUE(Await([] { return !Queue().Sending(); }));
  EXPECT_EQ(TakePackets(), "1:large,large") << "what has just failed is not tried again at once";
  SendPacket();
  // Packet 1 keeps its number and content when it is repeated. The next two each acknowledge the
  // pair before them, and the model goes with the last one.
  EXPECT_EQ(TakePackets(), "1:large,large 2:large,large+2 3:large,large,sync+2");
  TakeProblems();
}

TEST_F(SessionTest, TheJournalKnowsAModelThatCameBackAsDoubles) {
  StartLoggedIn();
  // The id is larger than a signed 64-bit number can hold and has more digits than a double keeps
  // exactly.
  Model = R"({"id":17352837465748392018,"coins":3,"share":0.1})";
  SendPacket();
  const auto knows = [](const char* model) { return Get<SyncJournal>().Contains(JsonAttrParser::SimpleParse(model)); };
  EXPECT_TRUE(knows(Model.c_str()));
  // Key order, 3.0 for 3 and 1E-1 for 0.1 make no difference. Doubles of this size lie 2048 apart,
  // so the id ending in 2000 falls on the same double as the one ending in 2018.
  EXPECT_TRUE(knows(R"({"coins":3.0,"id":17352837465748392000,"share":1E-1})"));
  EXPECT_TRUE(knows(R"({"coins":3,"id":1.7352837465748392e19,"share":0.1})"));
  // A real change, here four coins for three, must still be recognised as another model.
  EXPECT_FALSE(knows(R"({"coins":4,"id":17352837465748392018,"share":0.1})"));

  // As earlier versions wrote it
  Get<IUserServiceInternal>().SetUserId(5);
  // The hashed text gives each part's length before it: 2 for "id" and 19 for the digits of the
  // number. The journal lies in the folder of the current user, so the id has to be changed first.
  Engine::WriteFile(Engine::Path(SavedGames::FolderOf(5)) / SyncJournal::FileName,
                    CryptographyUtils::SHA256("{2:id#19:1234567890123456789}"));
  EXPECT_TRUE(knows(R"({"id":1234567890123456789})"));
}

TEST_F(SessionTest, ARefusalThatCannotBeReadConfirmsNothing) {
  StartLoggedIn();
  SendPacket();
  // Replaces the packet service. Each command gets an answer of the right type whose content can't
  // be parsed, so the client knows that it was refused but not why.
  Server.Answer<Rpc::Packet_Request, Rpc::Packet_Response>(
      "/qv.rpc.tarquil.PacketService/Packet", [](auto& request, auto& response) {
        auto& data = *response.add_data();
        // Packet and command ids are copied from the request, since the client needs them to match
        // an answer to what it sent.
        data.set_pid(request.data().pid());
        for (const auto& command : request.data().commands()) {
          auto& answer = *data.add_commands();
          answer.set_id(command.common_data().id());
          answer.mutable_response()->PackFrom(Rpc::Packet_Command_Error());
          // Set after packing, which would otherwise overwrite it. The type name stays valid and
          // just the bytes are broken.
          answer.mutable_response()->set_value("\xFF");
        }
      });
  Queue().CommandError() += [this](Command& command, const Error&, const auto*) { Hear(command.Name()); };
  Model = R"({"level":2})";
  SendPacket();
  EXPECT_EQ(TakeHeard(), "sync");
  // The refused model must not displace the last confirmed one. Had it been accepted, level 1
  // would be gone from the journal, as after a lost answer that is finally received.
  EXPECT_TRUE(Get<SyncJournal>().Contains(AttrDic{{"level", 1}}));
}

// A packet without a readable answer may have been handled already, so it is repeated unchanged
// under its number until an answer arrives. The server can then recognise the repetition.
TEST_F(SessionTest, ALostAnswerBringsTheSamePacketAgain) {
  StartLoggedIn();
  AddCommand("claim");
  // The first attempt is handled by the server and only the answer is lost; the second gets an
  // answer that can't be parsed.
  Server.Script("Packet", {.Failure = RpcException(RpcStatusCode::Unavailable, "cut"), .AfterHandling = true});
  Server.Script("Packet", {.Garbage = "\xFF"});
  SendPacket();
  // The journal knows the model although no answer has come, because the server may have stored
  // it.
  EXPECT_TRUE(Get<SyncJournal>().Contains(JsonAttrParser::SimpleParse(R"({ "level": 1.0 })")));
  Model = R"({"level":2,"coins":3})";
  // The model has changed meanwhile, but the repeated packet must still carry the old one. The
  // change follows in packet 2, after packet 1 has been answered.
  SendPacket();
  EXPECT_EQ(TakeHeard(), "RpcError");
  SendPacket();
  EXPECT_EQ(TakeHeard(), "claim");
  EXPECT_EQ(TakePackets(), "1:claim,sync 1:claim,sync 1:claim,sync 2:sync+2");
  // Only a confirmed newer model removes the older entry.
  EXPECT_FALSE(Get<SyncJournal>().Contains(AttrDic{{"level", 1}}));
  EXPECT_TRUE(Get<SyncJournal>().Contains(AttrDic{{"coins", 3}, {"level", 2}}));
  SendEvents();
  EXPECT_EQ(Server.TakeEventNames(), "errors.sync");
  EXPECT_EQ(TakeProblems().size(), 2u);
}

// The journal has to know a model before the server can. If the game ended in between, a model
// coming back from the server would otherwise be unknown.
TEST_F(SessionTest, APacketLeavesOnceTheDiskHasTakenItsLineInTheJournal) {
  StartLoggedIn();
  const Engine::Path journal = Engine::Path(SavedGames::FolderOf(Users().UserId())) / SyncJournal::FileName;
  // Occupies the file writer for 50 milliseconds, so the journal line queued after it is written
  // noticeably later.
  const auto makeTheDiskSlow = [] { Engine::FileWriter::Get().Run("busy", [] { std::this_thread::sleep_for(50ms); }); };
  makeTheDiskSlow();
  Queue().Send();
  std::string packets;
  // Taking the packets empties the server's record, so the text is kept from the evaluation that
  // found one.
  ASSERT_TRUE(Await([&] { return !(packets = TakePackets()).empty(); }));
  EXPECT_EQ(packets, "1:sync");
  EXPECT_TRUE(std::filesystem::exists(journal));

  // Before a quit and a restart no frame lets it wait.
  for (const bool quits : {false, true}) {
    Model = quits ? "[3]" : "[2]";
    makeTheDiskSlow();
    Queue().SendDue();
    // Added after a send has been asked for but while its line still waits for the disk. It has to
    // go out along with it or right behind.
    AddCommand("last");
    quits ? AppEvents().TriggerApplicationQuit() : AppEvents().TriggerGameWillRestart();
    // Checked without waiting, so the whole exchange must have finished inside the trigger.
    EXPECT_EQ(Server.Model(Users().UserId()), Model);
    EXPECT_EQ(TakeHeard(), "last");
    if (quits) break;
    ASSERT_EQ(LogIn(), "");
  }
}

TEST_F(SessionTest, GoingToTheBackgroundSendsWhatWaitsBehindAnotherPacket) {
  StartLoggedIn();
  Server.Script("Packet", {.Delay = 0.1});
  Queue().SendDue();
  // The packet has arrived but its answer is still being delayed, so the next one can't leave yet.
  ASSERT_TRUE(Await([&] { return TakePackets() == "1:sync"; }));
  Model = R"({"level":2})";
  AppEvents().TriggerWillGoBackground();
  // The app may be suspended at this point, so the second packet must be sent by the answer to the
  // first and not by a later frame.
  Get<IGRPCConnectionManager>().WaitForCalls(20s);  // no frame follows
  EXPECT_EQ(Server.Model(Users().UserId()), Model);
  // It carries the newer model and acknowledges the single answer of packet 1.
  EXPECT_EQ(TakePackets(), "2:sync+1");
}

TEST_F(SessionTest, ATimedPacketHoldsWholeFrames) {
  StartLoggedIn(R"({"sync": {"sendInterval": 1}})");
  // The model changes twice in each frame. A packet built between these two phases would contain
  // "[1]", a state that exists only within a frame.
  Loop->During(Engine::Phase::Input) += [this] { Model = "[1]"; };
  Loop->During(Engine::Phase::LateUpdate) += [this] { Model = "[2]"; };
  // Half an interval more than the one second after which the timer sends.
  Pass(1.5);
  ASSERT_TRUE(Await([&] { return !Server.Model(Users().UserId()).empty(); }));
  EXPECT_EQ(Server.Model(Users().UserId()), "[2]");
}

TEST_F(SessionTest, WhereResponsesAreIgnoredAFailedPacketCountsAsDelivered) {
  StartLoggedIn(R"({"sync": {"ignoreResponses": true}})");
  AddCommand("claim");
  // An error that would normally be reported and bring the packet again. Here the callback hears a
  // success.
  Server.Script("Packet", {.Failure = Failures::CreateRpcErrorRpcException("")});
  SendPacket();
  Server.RefuseCommand("cheat");
  AddCommand("cheat");
  SendPacket();
  EXPECT_EQ(TakeHeard(), "claim, cheat");
  // The failed packet is not repeated, its model counts as sent, and nothing is acknowledged,
  // because no response was looked at.
  EXPECT_EQ(TakePackets(), "1:claim,sync 2:cheat");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(SessionTest, ASnapshotThatWasRefusedOrResetIsSentLater) {
  StartLoggedIn();
  // Adds a snapshot by hand, next to the ones the queue takes from Model itself.
  Queue().Add(std::make_shared<SyncCommand>(AnyExtensions::FromJson("{}")));
  // Setting the clock back two seconds makes the send fail before the packet is delivered.
  Engine::Clock::SetUtc(Engine::Clock::Utc() - 2s);
  SendPacket();
  EXPECT_EQ(TakeHeard(), "ClockChangeError");
  SendPacket();
  // The failed attempt must not mark the model as sent, or this second one would leave it out.
  EXPECT_EQ(Server.Model(Users().UserId()), Model);
  TakePackets();

  Queue().Reset();
  SendPacket();
  // A reset forgets the numbering and what was last sent: the count starts at 1 again and an
  // unchanged model is sent once more.
  EXPECT_EQ(TakePackets(), "1:sync");
}

TEST_F(SessionTest, ARestartLetsTheLastPacketEndButNotAfterAChangeOfAccount) {
  StartLoggedIn();
  AddCommand("last");
  AppEvents().TriggerGameWillRestart();
  // The session is closed at once, while its last packet may still be on the way.
  EXPECT_EQ(Users().SessionId(), 0u);
  ASSERT_TRUE(Await([&] { return Server.Model(Users().UserId()) == Model; }));
  EXPECT_EQ(TakePackets(), "1:last,sync");

  EXPECT_EQ(LogIn(), "");
  AddCommand("of the old account");
  // The waiting command belongs to the account it was added under. Sending it after this change
  // would apply it to another player's data.
  Get<IUserServiceInternal>().SetUserId(5);
  AppEvents().TriggerGameWillRestart();
  EXPECT_EQ(LogIn(), "");
  EXPECT_EQ(TakePackets(), "");
}

TEST_F(SessionTest, ARestartOutOfACallbackSendsWhatWasAddedBefore) {
  StartLoggedIn();
  // Adds a command and restarts from within a callback, when the queue is in the middle of its own
  // work. The command must be sent before the restart clears the queue.
  const Engine::Action restart = [this] {
    AddCommand("late");
    AppEvents().TriggerGameWillRestart();
  };
  // Registered once before the loop, so it has to survive the restart of the first round to be
  // called in the second.
  Get<ICommandReceiver>().RegisterCommand("restart", [restart](STCCommand&) { restart(); });
  for (const std::string moment : {"answer", "push", "finish", "failure"}) {
    if (moment == "answer") {
      Queue().Add(std::make_shared<CustomCommand>("first", AnyExtensions::FromJson("{}")),
                  [restart](const google::protobuf::Any*, const Error*) { restart(); });
    }
    if (moment == "push") Server.PushCommand("restart");
    if (moment == "failure") Server.Script("Packet", {.Failure = RpcException(RpcStatusCode::Unavailable, "cut")});
    // The moments "finish" and "failure" both restart from the callback of the send, which has to
    // run whether or not the packet succeeded.
    Queue().Send(moment.starts_with("f") ? restart : nullptr);
    // Each evaluation empties the record, so this succeeds only if "late" is heard once and by
    // itself.
    ASSERT_TRUE(Await([&] { return TakeHeard() == "late"; })) << moment;
    ASSERT_EQ(LogIn(), "");
  }
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(SessionTest, EventsWaitForASessionAndKeepTheirNumbers) {
  Start();
  const auto takeEvents = [&] {
    for (const auto& event : Server.TakeEvents()) Hear(event.Name + " " + std::to_string(event.Number));
    return TakeHeard();
  };
  Tracker().TrackSystemEvent("early");
  Tracker().TrackEvent("ERRORS.loud");
  SendEvents();
  // Without a session only some events leave, all with the number -1. The event "early" stays
  // behind until there is a session to count it in.
  EXPECT_EQ(takeEvents(), "game.start -1, ERRORS.loud -1");
  EXPECT_EQ(LogIn(), "");
  // Just the authorised request fails; the two loading events go by the other route and arrive.
  Server.Script("Track", {.Failure = Failures::CreateUnavailableErrorRpcException("")});
  SendEvents();
  EXPECT_EQ(takeEvents(), "game.loading -1, game.loaded -1");
  SendEvents();
  // The events of the failed request come again with the numbers 1 and 2. Counting on after a
  // failure would leave a gap that looks like lost events.
  EXPECT_EQ(takeEvents(), "early 1, game.login 2");

  Tracker().TrackUrgentSystemEvent(
      "revenue", {}, [this](const Error*) { Hear("answered"); }, true);
  EXPECT_EQ(TakeHeard(), "") << "it must not wait for the answers";
  Get<IGRPCConnectionManager>().WaitForCalls(20s);
  // The event goes out twice and the callback runs for each, but only after the call has returned.
  EXPECT_EQ(takeEvents(), "answered, answered, revenue -1, revenue -1");

  Tracker().GeneralError() += [this](const Error&) { Hear("general"); };
  Tracker().TrackSystemEvent(
      "lost", {}, [this](const Error* error) { Hear(ErrorExtensions::CaseName(*ErrorExtensions::RpcError(error))); });
  // The server forgets its sessions, so the next request is refused for good. The event's own
  // callback hears this before the general one, and the second send must not bring the event
  // again.
  Server.DropSessions();
  SendEvents();
  SendEvents();
  EXPECT_EQ(takeEvents(), "SessionLostError, general");
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(SessionTest, EventsOfAFormerAccountAreDroppedAndThoseOfAPlainRestartKept) {
  StartLoggedIn();
  const std::uint64_t former = Users().UserId();
  for (const bool changes : {false, true}) {
    Tracker().TrackSystemEvent("waiting");
    // Leaving comes before the id changes. Events tracked from here on belong to no account that
    // could still send them, so "late" is dropped as well.
    if (changes) Tracker().LeaveAccount();
    if (changes) Get<IUserServiceInternal>().SetUserId(5);
    Tracker().TrackSystemEvent("late");
    AppEvents().TriggerGameWillRestart();
    ASSERT_EQ(LogIn(), "");
    SendEvents();
    // Sorting makes the comparison independent of how the events were split into requests, while a
    // doubled event would still show.
    std::multiset<std::string> arrived;
    for (const auto& request : Server.Take<Rpc::Track_AuthorizedRequest>("Track")) {
      for (const auto& event : request.events()) arrived.insert(event.type());
    }
    EXPECT_EQ(StringUtils::Join(arrived, " "), changes ? "game.login" : "game.login late waiting");
    for (const auto& request : Server.Take<Rpc::Track_UnauthorizedRequest>("UnauthorizedTrack")) {
      for (const auto& event : request.events()) {
        // The restart event must name the account that was active before. It is compared with the
        // same id in both rounds, and in the second the user has already changed to 5.
        if (event.type() == "game.restart") Hear(request.context().user_id() == former ? "restart" : "too late");
      }
    }
    EXPECT_EQ(TakeHeard(), "restart");
  }
}

TEST_F(SessionTest, QuittingSendsTheGamesEventsAndAQualityReport) {
  StartLoggedIn();
  Tracker().SetTheme("sea");
  Tracker().SetGameplay("");
  // Spending 30 coins with 5 lost gives a potential amount of -30 + 5 = -25. The additional data
  // is added beside the operation, not inside it.
  Tracker().TrackResource(
      {.ResourceName = "coins", .Amount = -30, .LostAmount = 5, .AdditionalData = {{"item", AttrDic{{"kept", 1}}}}});
  AppEvents().TriggerAppSource(AppSource("https://example.com/?applink_data=1", true));
  AppEvents().TriggerApplicationQuit();
  Get<IGRPCConnectionManager>().WaitForCalls(20s);

  std::map<std::string, Attr> events;
  // Keeps the first event of each name, so the count of four below is a count of names.
  for (const auto& event : Server.TakeEvents()) events.emplace(event.Name, event.Data);
  EXPECT_EQ(events.size(), 4u);
  EXPECT_EQ(events["economy.coins_spending"]["operation"]["potential_amount"], -25);
  EXPECT_EQ(events["economy.coins_spending"]["item"]["kept"], 1);
  EXPECT_EQ(events["game.open"]["origin"]["source"], "facebook");
  EXPECT_EQ(events["game.background"]["theme"], "sea");
  const Attr report = events["client_performance.stats"]["client"];
  // Counts the one login of the session. The report must be put together before the services stop.
  EXPECT_EQ(report["grpc_stats"]["services"]["/qv.rpc.tarquil.UserService/Login"]["num_calls"], 1);
  EXPECT_EQ(report["network_stats"]["connectivity"], "ReachableViaWiFi");
}

struct PushListener final : Engine::Object, IPellorNotificationListener {
  // Counts first and then throws on the first call, so that call is included in the totals.
  void OnPellorNotification(const Pellor::Notification&) override {
    if (++Count == 1) throw std::runtime_error("listener");
  }
  int Count = 0;
};

TEST_F(SessionTest, ACutPushStreamComesBackUnlessItWasEnded) {
  StartLoggedIn();
  auto& push = Get<IPellorNotificationService>();
  const auto listener = std::make_shared<PushListener>();
  // The listener is registered twice and both registrations stay in force, so one notification
  // means two calls.
  push.RegisterToNotification(Rpc::Test_Request::descriptor(), listener.get());
  push.RegisterToNotification(Rpc::Test_Request::descriptor(), listener.get());
  const auto publish = [&] {
    ASSERT_TRUE(Await([&] { return Server.SubscriberCount("news") == 1; }));
    // Two more calls are expected from two messages, because the Test_Response has no listener and
    // must be passed over. In the first round one of the two calls throws, and the other must
    // still be made.
    const int expected = listener->Count + 2;
    Server.Publish("news", Rpc::Test_Response());
    Server.Publish("news", Rpc::Test_Request());
    EXPECT_TRUE(Await([&] { return listener->Count == expected; }));
  };
  const auto awaitFailure = [&] { ASSERT_TRUE(Await([&] { return !TakeProblems().empty(); })); };
  push.Subscribe("news");
  publish();
  EXPECT_EQ(TakeProblems().size(), 1u);

  Server.Stop();
  awaitFailure();
  Server.Start();
  // The subscription is renewed about five seconds after the cut, without a new call to Subscribe.
  Pass(5.1);
  publish();
  EXPECT_TRUE(push.UnSubscribe("news"));
  ASSERT_TRUE(Await([&] { return Server.SubscriberCount("news") == 0; }));

  // An answer of this kind ends the subscription for good, unlike a lost connection. Nothing is
  // left to unsubscribe, neither at once nor after the time in which a cut stream would have
  // returned.
  Server.Script("Subscribe", {.Failure = Failures::CreateRpcErrorRpcException("")});
  push.Subscribe("news");
  awaitFailure();
  EXPECT_FALSE(push.UnSubscribe("news"));
  Pass(5.1);
  EXPECT_FALSE(push.UnSubscribe("news"));
}

TEST(User, IsKnownByIdOrByASharedAccount) {
  const UserAccount shared{Rpc::User_Link::FACEBOOK, "f"};
  const User nobody;
  // Without an id or an account nobody can be recognised, so such a user doesn't even equal
  // itself. Code that searches for users by equality has to expect this.
  EXPECT_FALSE(nobody == nobody);
  // The ids 5 and 7 differ, but one shared account is enough.
  EXPECT_TRUE(User(5, {shared}) == User(7, {shared}));

  UserService users;
  const auto known = std::make_shared<User>(0, std::vector{shared});
  users.AddFriends({known});
  const auto fetched = std::make_shared<User>(7, std::vector{shared});
  fetched->AddName(Rpc::User_Link::FACEBOOK, "");
  fetched->AddName(Rpc::User_Link::GOOGLE, "Ada");
  // The cache finds the friend by the shared account and updates the existing object, so whoever
  // holds it sees the new id 7. The copy in the same list must not become a second user.
  users.UpdateUsersCache({fetched, std::make_shared<User>(*fetched)});
  EXPECT_EQ(known->Id, 7u);
  EXPECT_EQ(known->Name(), "Ada");
  EXPECT_EQ(users.Users().size(), 1u);
}

}  // namespace
}  // namespace Veltrane
