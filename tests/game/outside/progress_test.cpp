// Whatever may befall a player's progress between the game, the disk and the server, in random order.

#include "QV/Rpc/Tarquil/packet_service.pb.h"
#include "engine/device/device.h"
#include "engine/files/file_writer.h"
#include "engine/files/resources.h"
#include "engine/frame/clock.h"
#include "engine/math/random.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/protocol/rpc_exception.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/backend/user/user_service.h"
#include "framework/gamedata/game_data_loader.h"
#include "framework/gamedata/game_data_loader_installer.h"
#include "tests/framework/gamedata/test_game.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/framework/backend_test.h"
#include "tests/support/full_disk.h"

namespace Veltrane {
namespace {

namespace fs = std::filesystem;

// Plays random mishaps against one expectation: Levels holds the level that each account must
// have, and the model is compared with it after every round. Open and Close bring the program up
// and down within this process, and Kill goes through both, while Restart only raises an event.
// The queue's error handler just sets MustRestart; PlayOn acts on it and logs in until there is a
// model, so it has to run before the comparison. Disk and server are switched through SetRoom and
// SetServer, which keep track of the present state.
struct ProgressTest : Testing::BackendTest {
  ProgressTest() {
    RegisterTestGame();
    Content("loader.json",
            std::string(R"({"class": "GameDataLoaderAsset", "_gameModelTemplate": {"class": "TestGameModel"},
                            "_gameConfigTemplate": )") +
                kTestGameConfig + "}");
    Bindings = [this](IBindingContainer& container) {
      Installer = std::make_shared<GameDataLoaderInstaller>();
      Installer->Settings = {Engine::Resources::Get().Load<GameDataLoaderAsset>("loader"), false};
      Installer->InstallBindings(container);
    };
  }
  ~ProgressTest() override { SetRoom(true); }

  // Needs a loaded model, for which PlayOn waits. A model of another type makes the cast throw
  // std::bad_cast.
  static TestGameModel& Model() { return dynamic_cast<TestGameModel&>(*Get<GameDataLoader>().GameModel); }
  static std::uint64_t UserId() { return Get<IUserService>().UserId(); }
  static ICommandQueue& Queue() { return Get<ICommandQueue>(); }

  void Open() {
    const bool hadRoom = SetRoom(true);  // for the test's own files
    Start();
    // A disk that was full is full again for the game itself; only the start had room.
    SetRoom(hadRoom);
    Queue().GeneralError() += [this](const Error&) { MustRestart = true; };
  }
  void Close() {
    Loop->Quit();
    Services::ResetStatics();
    // The old loop has to go before the next one is built; a direct assignment would have both
    // alive for a moment.
    Loop = nullptr;
    Loop = std::make_unique<Engine::Loop>();
    Engine::Device::Get().SetReachability(Engine::Reachability::LocalNetwork);
  }
  void Restart() { AppEvents().TriggerGameWillRestart(); }
  /// Ends the program with the disk as it is now, and without a word to the server.
  void Kill() {
    SetRoom(true);
    Frames(1);
    for (int tries = 0; tries < 2; ++tries) Engine::FileWriter::Get().Wait();  // there may be room only now
    // Copied before Close, which may still write: the copy then replaces the folder, so that
    // nothing saved while closing survives.
    fs::copy(Folder / "data", Folder / "killed", fs::copy_options::recursive);
    // Leaves IsServerUp as it was, which tells below whether to start the server again.
    Server.Stop();
    Close();
    fs::remove_all(Folder / "data");
    fs::rename(Folder / "killed", Folder / "data");
    if (IsServerUp) Server.Start();
    Open();
  }
  void LeaveForAWhile(int seconds) {
    AppEvents().TriggerWillGoBackground();
    Get<IGRPCConnectionManager>().WaitForCalls(std::chrono::milliseconds(50));
    Engine::Clock::Advance(seconds);
    AppEvents().TriggerWasOnBackground();
  }
  void ChangeAccount(std::uint64_t id) {
    Get<IUserService>().User()->SessionId = 0;
    Get<IUserServiceInternal>().SetUserId(id);
    Restart();
  }
  void PlayOnAnotherDevice() {
    if (!IsServerUp || Server.Model(UserId()).empty()) return;
    Restart();
    Server.ClearScript();
    // About 500 wins are usual in a run of 1000 rounds, so a jump from 7 to 1007 stands out
    // against any level won here.
    Levels[UserId()] += 1000;
    Server.SetModel(UserId(), Engine::Format(R"({{"level":{0}}})", Levels[UserId()]));
  }
  void SetServer(bool isUp) {
    // Acts only on a change, so a running server is not started twice.
    if (std::exchange(IsServerUp, isUp) != isUp) isUp ? Server.Start() : Server.Stop();
  }
  /// Returns whether there was room.
  bool SetRoom(bool hasRoom) {
    const bool before = !NoRoom;
    if (hasRoom) {
      NoRoom.reset();
    } else if (before) {
      // The disk counts as full for as long as this object exists. One that is there already is
      // kept.
      NoRoom.emplace();
    }
    return before;
  }
  /// Restarts as the popup about a sync error does, and logs in until the game is there.
  void PlayOn() {
    // The flag is cleared before the restart, so an error during the restart or the login is kept
    // for the next round.
    if (std::exchange(MustRestart, false)) Restart();
    while (!Get<GameDataLoader>().GameModel) LogIn();
  }

  std::shared_ptr<GameDataLoaderInstaller> Installer;
  std::map<std::uint64_t, int> Levels;  // that each account must have
  bool IsServerUp = true;
  bool MustRestart = false;
  std::optional<Testing::FullDisk> NoRoom;
};

TEST_F(ProgressTest, DISABLED_NeverGoesBack) {
  const RpcException cut(RpcStatusCode::Unavailable, "cut");
  Engine::Random random(Testing::SeedOfThisRun());
  const auto win = [this] {
    // Model and expectation rise together, and the save is requested before the mishap strikes.
    Model().Level = ++Levels[UserId()];
    Get<GameDataLoader>().RequestSave();
  };
  // Range leaves out its upper end: accounts are 101 to 103, and server and disk are on in two
  // cases of three.
  const std::pair<const char*, std::function<void()>> events[] = {
      {"send", [&] { Queue().Send(); }},
      {"restart", [&] { Restart(); }},
      {"frames", [&] { Frames(3); }},
      {"a timed sync", [&] { Step(21); }},
      {"background", [&] { LeaveForAWhile(random.Range(0, 200)); }},
      {"quit", [&] { SetRoom(true), Close(), Open(); }},
      {"kill", [&] { Kill(); }},
      {"another account", [&] { ChangeAccount(random.Range(101, 104)); }},
      {"another device", [&] { PlayOnAnotherDevice(); }},
      {"server", [&] { SetServer(random.Range(0, 3) > 0); }},
      {"packet lost", [&] { Server.Script("Packet", {.Failure = cut}); }},
      {"answer lost", [&] { Server.Script("Packet", {.Failure = cut, .AfterHandling = true}); }},
      {"nonsense", [&] { Server.Script("Packet", {.Garbage = "\xFF", .AfterHandling = true}); }},
      {"login lost", [&] { Server.Script("Login", {.Failure = cut, .AfterHandling = true}); }},
      {"session lost", [&] { Server.DropSessions(); }},
      {"disk", [&] { SetRoom(random.Range(0, 3) > 0); }},
      {"clock back", [&] { Engine::Clock::SetUtc(Engine::Clock::Utc() - std::chrono::seconds(5)); }}};
  Open();
  LogIn();
  // Without these entries the map would begin an account at 0, and its first win would expect 1
  // instead of 2.
  Levels = {{UserId(), 1}, {101, 1}, {102, 1}, {103, 1}};
  std::string story;
  const int rounds = 10 * Testing::FromEnvironment("ZELKIN_ROUNDS", 100);
  for (int round = 0; round < rounds; ++round) {
    const auto& [name, happen] = events[random.Range(0, std::size(events))];
    // Written down before it happens, so that a failure names the event that led to it.
    story += std::string(name) + ", ";
    if (random.Range(0, 2)) win();
    happen();
    PlayOn();
    ASSERT_EQ(Model().Level, Levels[UserId()]) << story;
  }
  Testing::ShowFigures(Engine::Format("{0} events", rounds));
  SetRoom(true);
  Services::ResetStatics();
  // Taken after the services are reset, so that complaints from their end count too. Trouble with
  // calls and a full disk is what the events provoke; other lines fail the test.
  for (const std::string& line : TakeProblems())
    EXPECT_TRUE(line.find("Rpc:") != line.npos || line.find("disk is full") != line.npos) << line;
}

}  // namespace
}  // namespace Veltrane
