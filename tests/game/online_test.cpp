/*
 * Plays the game against a scripted server and compares the player that the game had with the one
 * that the server holds, through offline play, cut calls, damaged files and kills. The server, the
 * options and the data folder outlive a single run of the game, so a test can close it, change one
 * of them and load again to see what was kept. The fixture's helpers do the closing, the level
 * playing and the answering of alerts. Where calls are made to fail, the logged problems are taken
 * at the end and checked.
 */
#include <atomic>
#include <future>
#include <set>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "engine/device/device.h"
#include "engine/files/file_writer.h"
#include "engine/ui/widgets/button.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/connectivity/watchers.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/backend/sync/sync_journal.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/economy/shop/shop_item_view.h"
#include "framework/gamedata/game_data_loader.h"
#include "game/model/modes/game_mode.h"
#include "game/model/player/game_model.h"
#include "game/program/game.h"
#include "tests/support/framework/social_server.h"
#include "tests/support/game/bot_test.h"
#include "tests/support/game/online_game_test.h"
#include "tests/support/game/player_test.h"
#include "tests/support/game/program.h"

namespace Zelkin {
namespace {

namespace fs = std::filesystem;
using namespace Veltrane;

struct OnlineTest : Testing::OnlineGameTest<Testing::PlayerTest> {
  template <class Service>
  static Service& Get() {
    return *Services::Get().Resolve<Service>();
  }
  static std::uint64_t UserId() { return Get<IUserService>().UserId(); }

  /// Closes the game, however slow the server is, and returns the player as they were then.
  std::string Close() {
    // Has to be added before Quit, which ends the session: the handler then holds the end back for
    // up to 20 seconds while calls are under way, so a test can compare the server's player right
    // after closing.
    Get<IAppEvents>().ApplicationQuit().Add(
        AppMoment::EndSession, [] { Get<IGRPCConnectionManager>().WaitForCalls(std::chrono::seconds(20)); });
    const std::string player = Model().ToJson(false);
    Quit();
    return player;
  }
  // Leaves the next level begun. Two calls after opening level 1 therefore report "(11)(22)(3".
  void PlayLevel() {
    WinLevel();
    PlayOn();
  }
  /// Returns the user and what the server has of them.
  std::pair<std::uint64_t, std::string> ReachLevel9Offline() {
    // The player is at the server before it stops, and the jump to level 9 happens while it is
    // down. The returned JSON is thus the older state, and level 9 exists in the local data alone,
    // which is what the callers then damage or hide.
    Load();
    Close();
    Load();
    const std::uint64_t userId = UserId();
    const std::string online = Close();
    Server.Stop();
    Load();
    Mode().CheatJumpLevel(9);
    Close();
    Server.Start();
    // Taking the problems here leaves a caller with just those of its own runs to count.
    ExpectOnlyFailedCalls();
    return {userId, online};
  }

  // Gives an empty list while no alert is there, so that it can be polled.
  std::vector<Engine::Button*> AlertButtons() {
    Engine::SceneObject* alert = TryFind("alert");
    return alert ? alert->GetComponentsInChildren<Engine::Button>() : std::vector<Engine::Button*>();
  }
  void AnswerAlert(const std::string& picture, std::size_t button = 0) {
    Await(picture, [&] { return !AlertButtons().empty(); });
    Pass(0.5);
    KeepAtAllSizes("online_" + picture);
    // Follows the very button that is tapped. Waiting until no alert is left could fail where the
    // next one comes up at once, and not waiting could make the next answer go to the old alert.
    const Engine::Ref pressed = AlertButtons().at(button);
    Tap(Middle(pressed->Host()));
    Await("the alert to go", [&] { return !pressed; });
  }
  /// Looks at the own profile, and buys the first thing that the shop has.
  void UseProfileAndShop() {
    Settle();
    Tap("home/Column/Portrait/Button");
    Settle();
    EXPECT_TRUE(TryFind("edit_popup"));
    Type("<Escape>");
    Settle();
    Tap("top_bar/Column/Bar/Coins/Shop");
    Settle();
    KeepPicture("online_shop");
    // Sets a known amount, so that the purchase shows as anything below 500.
    Model().Currency.Set("gold", 500);
    Tap(Middle(Find("ShopScreen").GetComponentsInChildren<ShopItemView>().at(0)->Host()));
    Settle();
    Tap("buy_popup/Panel/Buy");
    Settle();
    EXPECT_LT(Model().Currency["gold"], 500);
    Type("<Escape>");
    Settle();
  }
  /// Calls that failed were logged, and nothing else.
  void ExpectOnlyFailedCalls() {
    for (const std::string& line : TakeProblems()) {
      EXPECT_TRUE(line.find("Rpc:") != std::string::npos || line.starts_with("Login Error")) << line;
    }
  }
};

/// "(11)(2": the first level was won, and the second begun.
std::string LevelsIn(const std::vector<Testing::BackendServer::TrackedEvent>& events) {
  // Starts and ends are joined in the order of the events, so a level that was left stays an open
  // bracket, and a start that is missing or doubled changes the text.
  std::string levels;
  for (const auto& event : events) {
    if (event.Name == "game.level_start") levels += "(" + event.Data["level"].ToString();
    if (event.Name == "game.level_end") levels += event.Data["level"].ToString() + ")";
  }
  return levels;
}

TEST_F(OnlineTest, LevelsReachTheServerAlsoThoseThatWerePlayedOffline) {
  OpenLevel();
  const std::uint64_t userId = UserId();
  PlayLevel();
  PlayLevel();
  const std::string online = Close();
  EXPECT_EQ(Server.Model(userId), online);
  const auto events = Server.TakeEvents();
  std::string lifeCycle;
  for (const auto& event : events) {
    if (event.Number < 0) lifeCycle += event.Name + " ";
  }
  EXPECT_EQ(lifeCycle, "game.start game.loading game.loaded game.background ");
  EXPECT_EQ(LevelsIn(events), "(11)(22)(3");
  EXPECT_TRUE(TakeProblems().empty());
  EXPECT_FALSE(fs::exists(Folder / "data/SavedData"));

  Server.Stop();
  OpenLevel();
  EXPECT_EQ(Get<ISessionWatcher>().Session(), SessionMode::Offline);
  KeepPicture("online_offline_board");
  PlayLevel();
  // Level 3 was open when the online game closed; winning it offline makes this 4.
  const int level = Mode().CurrentLevel();
  Close();

  Server.Start();
  Load();
  EXPECT_EQ(Mode().CurrentLevel(), level);
  // The delay keeps the first packet under way while the coins change, so closing has to see both
  // of them through.
  Server.Script("Packet", {.Delay = 0.5});
  Get<ICommandQueue>().Send();
  Model().Currency.Set("gold", 4321);  // waits behind that packet
  const std::string back = Close();
  EXPECT_EQ(Server.Model(userId), back);
  EXPECT_NE(Server.TakeEventNames().find("game.offline_session"), std::string::npos);

  // What another device made of the player wins.
  Server.SetModel(userId, online);
  Load();
  // The server was given the player from before the offline win, who was at level 3, and the local
  // 4 has to yield: 4 - 1 = 3.
  EXPECT_EQ(Mode().CurrentLevel(), level - 1);
  ExpectOnlyFailedCalls();
}

using OnlineBotTest = Testing::OnlineGameTest<Testing::BotTest>;

TEST_F(OnlineBotTest, LevelsOfTheListModesReachTheServerToo) {
  for (const char* mode : {"SEARCH", "STACKS"}) {
    Options.Mode = mode;
    // A folder for each mode lets both begin at level 1 with no progress from the other.
    Options.Data = Folder / mode;
    Load();
    WinLevels(1);
    EnterLevel();
    Quit();
    EXPECT_EQ(LevelsIn(Server.TakeEvents()), "(11)(2") << mode;
  }
}

TEST_F(OnlineTest, ClosingAMinimisedGameReportsItsLeavingOnceAndSendsWhatDidNotArrive) {
  Load();
  Mode().CheatJumpLevel(9);
  // Cuts the calls that would carry the player and the events, so that something is left over for
  // closing to send.
  for (const char* method : {"Packet", "Track", "UnauthorizedTrack"})
    Server.Script(method, {.Failure = RpcException(RpcStatusCode::Unavailable, "cut")});
  // Stands for minimising: the game reports that it leaves while the calls are being cut. Closing
  // must deliver that event again without adding a second one, hence the counts of exactly 1
  // below.
  Loop->Paused.Raise(true);
  SettleGame();
  const std::uint64_t userId = UserId();
  const std::string player = Close();
  EXPECT_EQ(Server.Model(userId), player);
  std::multiset<std::string> names;
  for (const auto& event : Server.TakeEvents()) names.insert(event.Name);
  EXPECT_EQ(names.count("game.background"), 1u);
  EXPECT_EQ(names.count("client_performance.stats"), 1u);
  ExpectOnlyFailedCalls();
}

TEST_F(OnlineTest, ATapOnOfflineLogsInAgainOnceTheServerIsBack) {
  Load();
  Close();
  Server.Stop();
  Load();
  // Progress made while offline; the same level after the login shows that the server's older
  // player did not replace it.
  const int level = Mode().CurrentLevel() + 8;
  Mode().CheatJumpLevel(level);
  Await("the top bar", [&] { return TryFind("Offline"); });
  Pass(2);
  KeepPicture("online_offline_home");
  Tap("Offline");
  // The server is still down, so this first tap must leave the session offline and the button in
  // place for the second tap.
  Pass(1);
  EXPECT_EQ(Get<ISessionWatcher>().Session(), SessionMode::Offline);

  Server.Start();
  Tap("Offline");
  Await("the login", [&] { return Get<ISessionWatcher>().Session() == SessionMode::Online; });
  FinishLoading();
  EXPECT_FALSE(TryFind("Offline"));
  EXPECT_EQ(Mode().CurrentLevel(), level);
  ExpectOnlyFailedCalls();
}

TEST_F(OnlineTest, ProgressFromBeforeTheFirstLoginGoesOnAlsoUnderANewId) {
  // Without these settings the first start could not go on while the server is stopped, and there
  // would be no progress from before a login.
  Options.Backend = Server.WriteSettings(
      Folder, R"({"sessionConnectivity": {"allowOfflineSessions": true, "allowFirstSessionOffline": true}})");
  for (const bool isIdTaken : {false, true}) {
    Options.Data = Folder / (isIdTaken ? "taken" : "free");
    Server.Stop();
    Load();
    const std::uint64_t userId = UserId();
    Mode().CheatJumpLevel(9);
    Close();

    Server.Start();
    if (isIdTaken) {
      // The refusal makes the game take another id in the second round, and the progress has to
      // move to it.
      Server.Script("Login", {.Failure = RpcExceptionExtensions::CreateInvalidSecurityTokenErrorRpcException("taken")});
    }
    Options.Seed = 2 + isIdTaken;  // or the new id would be the former one
    Load();
    // Compares two truths: the id must change when it was refused, and must stay when it was free,
    // although the seed differs from the former start in that round too.
    EXPECT_EQ(UserId() != userId, isIdTaken);
    EXPECT_EQ(Mode().CurrentLevel(), 9);
    const std::uint64_t newId = UserId();
    const std::string saved = Close();  // which sends it
    EXPECT_EQ(saved, Server.Model(newId));
  }
  ExpectOnlyFailedCalls();
}

TEST_F(OnlineTest, ANewPlayerWhoseFirstLoginGotNoAnswerStartsAsRichAsOthers) {
  // Written into a copy of the content before the start, so the 321 gold can be told from the
  // amount in the game's own data.
  Engine::WriteFile(CopyContent() / "gamedata/new_player.json",
                    R"({"class": "NewPlayerData", "Currencies": {"_configs": [{"Id": "gold", "Amount": 321}]}})");
  for (const bool isAnswered : {true, false}) {
    Options.Data = Folder / (isAnswered ? "lucky" : "unlucky");
    Options.Seed = isAnswered ? 1 : 2;
    if (!isAnswered) {
      // The server handles this login and then the answer is cut. At the next try it already knows
      // the player, who must still get the gold of a new one.
      Server.Script("Login", {.Failure = RpcException(RpcStatusCode::Unavailable, "cut"), .AfterHandling = true});
    }
    Start();
    if (!isAnswered) AnswerAlert("login_required");
    FinishLoading();
    EXPECT_EQ(Model().Currency["gold"], 321) << isAnswered;
    // A second start must not hand the gold out again, which would make it 642.
    Load();
    EXPECT_EQ(Model().Currency["gold"], 321) << "once";
  }
  ExpectOnlyFailedCalls();
}

TEST_F(OnlineTest, ANewPlayersFirstPacketHoldsUpNoFrame) {
  Load();
  std::promise<void> frame;
  const auto hasWaited = std::make_shared<std::atomic<bool>>();
  // Keeps the file writer busy until the frames are done, or for 3 seconds at most. If sending or
  // a frame waited for the writer, the promise would be fulfilled too late, the wait would time
  // out and the flag would be set.
  Engine::FileWriter::Get().Run("busy", [hasWaited, ended = frame.get_future().share()] {
    *hasWaited = ended.wait_for(std::chrono::seconds(3)) == std::future_status::timeout;
  });
  Get<ICommandQueue>().Send();
  Frames();
  // Must come before Wait, or the task would run into its timeout although no frame was held up.
  frame.set_value();
  Engine::FileWriter::Get().Wait();
  EXPECT_FALSE(*hasWaited);
}

TEST_F(OnlineTest, ATutorialIsReportedStepByStepAndAHintOnce) {
  ShowsTutorials = true;
  OpenLevel();
  Pass(1);
  Close();
  // The hint is used in a second session without tutorials, on level 20, and both sessions' events
  // are read together afterwards.
  ShowsTutorials = false;
  OpenLevel(20);
  Tap("Boosts/Hint");
  Pass(1);
  Close();

  std::string steps, payments;
  for (const auto& event : Server.TakeEvents()) {
    if (event.Name == "game.funnel") steps += event.Data["funnel"]["step"].ToString() + " ";
    if (event.Name.ends_with("_spending")) payments += event.Name + " ";
  }
  EXPECT_TRUE(steps.starts_with("CrosswordTutorial_triggered CrosswordTutorial_")) << steps;
  // The whole text is compared, so a second payment or one of another kind fails as well.
  EXPECT_EQ(payments, "economy.hint_spending ");
}

TEST_F(OnlineTest, AKillBeforeTheServersAnswerLosesNothing) {
  Load();
  Close();
  // The packet is lost on its way to the server in the first round; in the second the server
  // handles it and just the answer is lost. The game sees the same failure in both.
  for (const bool reachesServer : {false, true}) {
    Load();
    const int level = Mode().CurrentLevel();
    const RpcException cut(RpcStatusCode::Unavailable, "cut");
    Server.Script("Packet", {.Failure = cut, .AfterHandling = reachesServer});
    Server.Script("Packet", {.Failure = cut}, 1000);  // so the server has no more than the coins
    Model().Currency.Set("gold", 500 + reachesServer);
    Get<ICommandQueue>().Send();
    Play();
    WinLevel();
    Await("the next level", [&] { return Mode().CurrentLevel() > level; });
    // Copied while the game still runs, as a kill would leave the data. Quit may write more, so
    // its folder is thrown away and the copy put in its place, after the loop has been let go.
    CopyData(Folder / "killed");
    Server.Stop();
    Quit();
    Loop = nullptr;
    fs::remove_all(Folder / "data");
    fs::rename(Folder / "killed", Folder / "data");

    // The 1000 scripted failures are hardly used up, and the rest would cut the packets of the
    // next start.
    Server.ClearScript();
    Server.Start();
    Load();
    EXPECT_EQ(Mode().CurrentLevel(), level + 1) << reachesServer;
    Close();
  }
  ExpectOnlyFailedCalls();
}

TEST_F(OnlineTest, AnOlderCopyOfTheSavedGameTakesNothingBackFromTheServer) {
  Load();
  // The writer works in the background, so the file is read once its pending work is done.
  Engine::FileWriter::Get().Wait();
  const std::string file = Get<GameDataLoader>().ModelFilePath(), older = Engine::ReadFile(file).value();
  Mode().CheatJumpLevel(9);
  Get<ICommandQueue>().Send();
  Pass(1);
  // A save still pending could otherwise land on top of the older copy and undo the set-up.
  Engine::FileWriter::Get().Wait();
  Engine::WriteFile(file, older);
  Model().Currency.Set("gold", 500);
  Close();
  Load();
  EXPECT_EQ(Mode().CurrentLevel(), 9);
}

TEST_F(OnlineTest, TheJournalIsPrunedAtLoginWhereResponsesAreIgnored) {
  Options.Backend = Server.WriteSettings(Folder, R"({"sync": {"ignoreResponses": true}})");
  for (int start = 0; start < 4; ++start) {
    Load();
    Engine::FileWriter::Get().Wait();
    const fs::path journal = fs::path(Veltrane::SavedGames::FolderOf(UserId())) / SyncJournal::FileName;
    // A journal that does not exist counts as empty. As each round changes the coins, entries that
    // were not pruned would add up over the four starts.
    EXPECT_LE(std::ranges::count(Engine::ReadFile(journal).value_or(""), '\n'), 1) << start;
    Model().Currency.Set("gold", 500 + start);
    Close();
  }
}

TEST_F(OnlineTest, ADamagedFileDoesNotCostAnOfflineSession) {
  const auto [userId, online] = ReachLevel9Offline();
  fs::copy(Folder / "data", Folder / "good", fs::copy_options::recursive);
  const std::set<fs::path> names{SyncJournal::FileName, "preferences.json", "local_config.json"};
  std::size_t damaged = 0;
  // Walks through the good copy, as the data folder is deleted and restored within the loop. Each
  // round thus has one damaged file and the others whole.
  for (const auto& entry : fs::recursive_directory_iterator(Folder / "good")) {
    if (!names.contains(entry.path().filename())) continue;
    SCOPED_TRACE(entry.path());
    ++damaged;
    fs::remove_all(Folder / "data");
    fs::copy(Folder / "good", Folder / "data", fs::copy_options::recursive);
    Engine::WriteFile(Folder / "data" / entry.path().lexically_relative(Folder / "good"), "{\"torn");
    // The round before has logged in and may have sent level 9. Without the reset, the server
    // could supply what the damaged data failed to.
    Server.SetModel(userId, online);
    Load();
    EXPECT_EQ(UserId(), userId);
    EXPECT_EQ(Mode().CurrentLevel(), 9);
    Close();
    EXPECT_LE(TakeProblems().size(), 1u);
  }
  // Guards against a loop that finds nothing: a renamed file would otherwise go untested
  // unnoticed.
  EXPECT_EQ(damaged, names.size());
}

TEST_F(OnlineTest, WhatWasWonOfflineOutlastsALoginThatCannotReadIt) {
  const auto [userId, online] = ReachLevel9Offline();
  const fs::path folder = SavedGames::FolderOf(userId);
  for (const char* name : {SavedGames::ModelFileName, SyncJournal::FileName}) {
    SCOPED_TRACE(name);
    fs::rename(folder / name, Folder / "away");
    fs::create_symlink("/proc/self/mem", folder / name);  // opens, and fails when it is read
    Load();
    // What was won offline cannot be read, so the game goes by the server's player, who is still
    // at level 1.
    EXPECT_EQ(Mode().CurrentLevel(), 1);
    AnswerAlert("not_read");
    Play();
    WinLevel();
    Close();
    // The level won in this session must not reach the server's player, or it would compete with
    // the unread progress; its events still arrive.
    EXPECT_EQ(Server.Model(userId), online);
    EXPECT_NE(Server.TakeEventNames().find("game.level_end"), std::string::npos) << "all else is sent";
    EXPECT_EQ(TakeProblems().size(), 1u);
    // Renaming replaces the link itself, so the unread file is back unchanged for the next round
    // and for the last load.
    fs::rename(Folder / "away", folder / name);
  }
  Load();
  EXPECT_EQ(Mode().CurrentLevel(), 9);
}

TEST_F(OnlineTest, ABlockingMessageLogsInAgainAndASuggestedUpgradeOpensTheStore) {
  const auto logins = std::make_shared<std::atomic<int>>();
  Server.OnLogin([logins](auto& response) {
    auto& data = *response.mutable_generic_data();
    // Just the first login blocks. Answering its message has to log in again, and the second
    // response then gets as far as the suggested upgrade, which makes 2 logins.
    if (++*logins == 1) data.mutable_message()->set_blocking(true);
    data.mutable_suggested_upgrade()->set_store_url("https://example.com/suggested");
  });
  std::string opened;
  Start();
  // Records the address in place of opening a browser, and is set before an alert is answered.
  Engine::Device::Get().Browser = [&](const std::string& url) { opened += url; };
  AnswerAlert("blocking_message");
  AnswerAlert("suggested_upgrade_taken");
  FinishLoading();
  EXPECT_EQ(*logins, 2);
  EXPECT_EQ(opened, "https://example.com/suggested");
}

TEST_F(OnlineTest, EveryPopupOfTheLoginLeadsOn) {
  Testing::SocialServer social(Server);
  Options.Backend = Server.WriteSettings(Folder, "{}",
                                         "[" + std::string(Testing::SocialServer::Installers) +
                                             R"(, "installers/player_names", "installers/social_components"])");
  std::string opened;
  const auto start = [&] {
    Start();
    Engine::Device::Get().Browser = [&](const std::string& url) { opened += url + " "; };
  };
  Server.Stop();
  start();
  // The alert of the failed login stays open while the server is started and the next answers are
  // prepared, so the retry meets them in a known order.
  Await("the first failure", [&] { return !AlertButtons().empty(); });
  Server.Start();
  Server.OnLogin([](auto& response) {
    auto& data = *response.mutable_generic_data();
    data.mutable_message()->set_title("New puzzles");
    data.mutable_message()->set_message("Forty fresh crosswords arrived this week. Have a look at what is new!");
    data.mutable_message()->set_url("https://example.com/news");
    data.mutable_suggested_upgrade()->set_store_url("https://example.com/suggested");
  });
  // Fails the first retry, which leads from login_required to login_error. The retry after that
  // succeeds and brings the message and the upgrade.
  Server.Script("Login", {.Failure = RpcException(RpcStatusCode::Internal, "cut")});
  AnswerAlert("login_required");
  AnswerAlert("login_error");
  AnswerAlert("message");
  // The second button declines, so the suggested address must be absent from the opened ones at
  // the end.
  AnswerAlert("suggested_upgrade", 1);
  FinishLoading();
  UseProfileAndShop();
  EXPECT_EQ(Get<ISessionWatcher>().Session(), SessionMode::Online);
  // Takes the message and the upgrade out of later logins, or the restart below would stop at
  // their alerts.
  Server.OnLogin({});

  // The game still believes in its session, so the next packet fails and leads to the sync error.
  Server.DropSessions();
  Get<ICommandQueue>().Send();
  // Discards the logins so far; the wait below is then for the one of the restart.
  Server.TakeRequests();
  AnswerAlert("sync_error");
  Await("the restart's login", [&] { return !Server.TakeRequests("Login").empty(); });
  Await("the game", [&] { return TryFind("home"); });
  EXPECT_TRUE(AlertButtons().empty());

  // With offline sessions allowed, maintenance would start one.
  Options.Backend = Server.WriteSettings(Folder, R"({"sessionConnectivity": {}})");
  Rpc::Error upgrade = ErrorExtensions::CreateForceUpgradeError("", "");
  upgrade.mutable_force_upgrade_error()->set_store_url("https://example.com/forced");
  // The two failures are met in this order: answering the maintenance alert logs in again and gets
  // the forced upgrade.
  Server.Script("Login", {.Failure = RpcExceptionExtensions::CreateMaintenanceErrorRpcException("", "", "")});
  Server.Script("Login", {.Failure = RpcExceptionExtensions::CreateRpcExceptionWithStatusDetails(
                              RpcStatusCode::PermissionDenied, "", upgrade)});
  start();
  AnswerAlert("maintenance");
  AnswerAlert("forced_upgrade");
  // Gives the game time to go on wrongly: after a forced upgrade the home screen must not appear.
  Pass(0.5);
  EXPECT_FALSE(TryFind("home"));
  EXPECT_EQ(opened, "https://example.com/news https://example.com/forced ");
  ExpectOnlyFailedCalls();
}

TEST_F(OnlineTest, TheProgramLogsInAndRefusesSettingsOfNoUse) {
  // Runs the built program as a process of its own. The result is what it wrote to its error
  // output, with "failed: " in front if the exit status was not zero, so an empty text means
  // success without a word.
  const auto run = [&](const std::string& settings) {
    const std::string command =
        Engine::Format("{0} --headless --size 135x240 --frames 60 --data '{1}/program' --backend '{2}' 2>'{1}/log'",
                       Testing::Program(), Folder.string(), settings);
    const bool hasFailed = std::system(command.c_str()) != 0;
    return (hasFailed ? "failed: " : "") + Engine::ReadFile(Folder / "log").value();
  };
  EXPECT_EQ(run(Options.Backend), "");
  EXPECT_EQ(Server.TakeRequests("Login").size(), 1u);
  EXPECT_TRUE(std::filesystem::exists(Folder / "program/crossword_crossed/backends" / (Server.Host() + "_11001")));

  Engine::WriteFile(Folder / "empty.json", "{}");
  // Altered after the good run above; from here on backend.json is expected to be refused for its
  // digest.
  Engine::WriteFile(Folder / "backend_root.pem", "changed");
  for (const auto& [file, reason] :
       {std::pair("missing.json", "cannot be read"), {"empty.json", "no environment"}, {"backend.json", "digest"}}) {
    const std::string outcome = run(Folder / file);
    EXPECT_TRUE(outcome.starts_with("failed: ") && outcome.find(reason) != std::string::npos) << outcome;
  }
}

}  // namespace
}  // namespace Zelkin
