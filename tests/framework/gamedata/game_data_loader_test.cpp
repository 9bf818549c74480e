/*
 * Runs a GameDataLoader through logins, offline starts, restarts and failures, and checks which
 * game model and configuration come out. The fixture puts the loader into a service container with
 * test doubles for the user, the command queue and a feature, while the files are real; Start
 * disposes the loader and builds another one from what is on disk. Saving takes three steps: a
 * request marks the model, the next frame hands it over, and the file writer finishes it, so tests
 * wait for the writer before they read or damage files. Problems reported on the way are counted
 * through TakeProblems.
 */
#include "framework/gamedata/game_data_loader.h"

#include <google/protobuf/any.pb.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/device/device.h"
#include "engine/files/file_writer.h"
#include "engine/math/random.h"
#include "framework/backend/sync/sync_journal.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/standalone_container.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/data/storage/files/paths_manager.h"
#include "framework/gamedata/game_data_loader_installer.h"
#include "tests/framework/gamedata/test_game.h"
#include "tests/support/engine_test.h"
#include "tests/support/full_disk.h"

namespace Veltrane {
namespace {

using enum GameDataParseResult;

// Tells the loader who plays. Id also names the folder of saved data, and Former is the id used
// before a login, until ForgetFormerUserId is called.
struct TestUserService final : Engine::Object, IUserService {
  LocalUser* User() override { return nullptr; }
  std::vector<std::shared_ptr<Veltrane::User>>& Friends() override { return Nobody; }
  std::uint64_t UserId() override { return Id; }
  std::uint64_t SessionId() override { return 0; }
  std::string SecurityToken() override { return ""; }
  bool UserHasRegistered() override { return false; }
  std::uint64_t FormerUserId() override { return Former; }
  void ForgetFormerUserId() override { Former = 0; }
  void ClearUser() override {}
  void ClearStoredUser() override {}
  std::uint64_t Id = 7, Former = 0;
  std::vector<std::shared_ptr<Veltrane::User>> Nobody;
};

// Keeps the delegate handed to SetAutoSync, so that Synced can ask it for the state to send;
// sending itself does nothing.
struct TestCommandQueue final : Engine::Object, ICommandQueue {
  int SendInterval() const override { return 0; }
  void SetSendInterval(int) override {}
  bool PingEnabled() const override { return false; }
  void SetPingEnabled(bool) override {}
  void SetAutoSync(SyncDelegate source) override { Source = std::move(source); }
  bool AutoSyncEnabled() const override { return IsEnabled; }
  void SetAutoSyncEnabled(bool enabled) override { IsEnabled = enabled; }
  Engine::Event<const Error&>& GeneralError() override { return Errors; }
  Engine::Event<Command&, const Error&, const Any*>& CommandError() override { return CommandErrors; }
  Engine::Event<Command&, const Any*>& CommandResponse() override { return Responses; }
  void Start() override {}
  void Stop() override {}
  void Reset() override {}
  void Add(std::shared_ptr<Command>, Finished) override {}
  int Remove(const Engine::Callback<bool(const PackedCommand&)>&) override { return 0; }
  void Flush() override {}
  void Send(Engine::Action) override {}
  void Dispose() override {}
  SyncDelegate Source;
  bool IsEnabled = true;
  Engine::Event<const Error&> Errors;
  Engine::Event<Command&, const Error&, const Any*> CommandErrors;
  Engine::Event<Command&, const Any*> Responses;
};

// A feature with its own data: it notes which way it was loaded, and setting Result lets a test
// make its part fail.
struct Component final : Engine::Object, IGameDataLoadComponent {
  GameDataParseResult LoadRemote(const Attr& data) override {
    Heard = data["extra"].ToString();
    return Result;
  }
  GameDataParseResult LoadLocal() override {
    Heard = "local";
    return Result;
  }
  std::string Heard;
  GameDataParseResult Result = Success;
};

struct GameDataLoaderTest : Testing::EngineTest {
  GameDataLoaderTest() {
    RegisterTestGame();
    PathsManager::Init();
    // The asset has to be written before it is loaded, and the installer needs it before Start.
    // Its save state is at level 30 and belongs to user 9, which the test of the prepared state
    // relies on.
    Content("loader.json",
            std::string(R"({"class":"GameDataLoaderAsset","_localConfigsEnabled":true,"_enableTableMapping":true,
      "_selectedSaveState":{"class":"TestGameModel","level":30,"_playerData":{"UserId":9}},
      "_gameModelTemplate":{"class":"TestGameModel"},"_gameConfigTemplate":)") +
                kTestGameConfig + "}");
    Installer->Settings.DataLoader = Engine::Resources::Get().Load<GameDataLoaderAsset>("loader");
    Start();
  }

  /// The program begins anew.
  void Start() {
    // Disposed while its container still exists, since emplace destroys that one; Resolve then
    // sets the pointer anew. Users, queue, events and feature belong to the fixture, so what a
    // test set on them survives the restart.
    if (Loader) Loader->Dispose();
    StandaloneContainer& services = Services.emplace();
    services.Install(Installer).AddInstance<IUserService>(Users).AddInstance<IAppEvents>(Events);
    services.AddInstance<ICommandQueue>(Queue).AddInstance<IGameDataLoadComponent>(Feature);
    services.AddInstance<SyncJournal>(std::make_shared<SyncJournal>()).Resolve(Loader);
    Loop->Step(0);  // saves what was loaded
  }

  /// What the command queue gets to sync; "nothing" when there is nothing to sync.
  std::string Synced() const {
    const auto state = Queue->Source();
    return state ? AnyExtensions::ToJson(&*state) : "nothing";
  }

  TestGameConfig& Config() const { return dynamic_cast<TestGameConfig&>(*Loader->GameConfig); }
  // Needs a loaded model: after TriggerGameWillRestart the pointer is null until the next load. A
  // model of another class throws std::bad_cast.
  TestGameModel& Model() const { return dynamic_cast<TestGameModel&>(*Loader->GameModel); }
  // Looks in the folder of user 7 whatever Users->Id says.
  std::string At(const std::string& name) const { return (Folder / "data/SavedData/7" / name).string(); }
  void Save() const {
    Loader->RequestSave();
    Loop->Step(0);
    Engine::FileWriter::Get().Wait();
  }
  void Damage(const std::string& name, const std::string& content) const {
    // A write still under way could otherwise replace the damaged content.
    Engine::FileWriter::Get().Wait();
    FileUtils::WriteAllText(At(name), content);
  }

  /// What the backend sends: shop and best offer of a date, a player or none, and tables.
  static google::protobuf::Any Payload(int date, const std::string& user = "{}", const std::string& tables = "{}") {
    // The date serves as title and price as well, so Payload(200) gives a shop titled "200" and a
    // best offer for 200, and a test can tell which login a value came from. Data is JSON within a
    // JSON text, hence the escaped quotes.
    const std::string when = std::to_string(date);
    const auto record = [&](const std::string& id, const std::string& type, const std::string& data) {
      return R"({"Identifier":")" + id + R"(","DateModified":")" + when + R"(","_fullyQualifiedTypeName":"Veltrane.)" +
             type + R"(","Data":"{\"_dateModified\":)" + when + "," + data + R"(}"})";
    };
    return AnyExtensions::FromJson(R"({"extra":"e","config":{"Shop":)" + tables + R"(,"game_1":{"References":[)" +
                                   record("shop", "TestShopConfig", R"(\"title\":\")" + when + R"(\")") + "," +
                                   record("best", "OfferConfig", R"(\"price\":)" + when) + R"(]}},"user":)" + user +
                                   "}");
  }

  std::shared_ptr<GameDataLoaderInstaller> Installer = std::make_shared<GameDataLoaderInstaller>();
  std::shared_ptr<TestUserService> Users = std::make_shared<TestUserService>();
  std::shared_ptr<TestCommandQueue> Queue = std::make_shared<TestCommandQueue>();
  std::shared_ptr<AppEvents> Events = std::make_shared<AppEvents>();
  std::shared_ptr<Component> Feature = std::make_shared<Component>();
  std::optional<StandaloneContainer> Services;
  GameDataLoader* Loader = nullptr;
};

TEST_F(GameDataLoaderTest, ProgressIsThereAgainWithoutABackend) {
  EXPECT_EQ(Model().Level, 1);
  EXPECT_EQ(Model().Chosen, 1);
  // Level 5 reaches the queue without being saved; 6 is saved by quitting.
  Model().Level = 5;
  EXPECT_EQ(Synced(), R"({"level":5,"notes":"","_playerData":{"UserId":7}})");
  Model().Level = 6;
  Events->TriggerApplicationQuit();
  Start();
  EXPECT_EQ(Model().Level, 6);
  EXPECT_EQ(Model().Chosen, 1);

  Model().Level = 7;
  Events->TriggerGameWillRestart();
  EXPECT_EQ(Loader->GameModel, nullptr);
  EXPECT_EQ(Synced(), "nothing") << "nobody's state is no state to sync";
  EXPECT_EQ(Loader->LoadLocal(), Success);
  EXPECT_EQ(Model().Level, 7);
  EXPECT_EQ(Feature->Heard, "local");
  Loop->Step(0);

  Model().Level = 8;
  // With syncing switched off, quitting saves nothing: 8 is lost and the 7 from before comes back.
  Queue->IsEnabled = false;
  Events->TriggerApplicationQuit();
  Start();
  EXPECT_EQ(Model().Level, 7);
}

TEST_F(GameDataLoaderTest, WhatHappensInOneFrameIsKeptOrLostTogether) {
  const auto saved = [this] {
    // Ten characters are exactly {"level":1, so this works for levels of one digit.
    Engine::FileWriter::Get().Wait();
    return Engine::ReadFile(At("model.json")).value().substr(0, 10);
  };
  Model().Level = 5;
  // The request only marks the model; the next Step writes it as it is then, with 6 and not the 5
  // of the request.
  Loader->RequestSave();
  Model().Level = 6;
  EXPECT_EQ(saved(), R"({"level":1)");
  Loop->Step(0);
  EXPECT_EQ(saved(), R"({"level":6)");

  // This writes at once and leaves a request behind, so the 7 set afterwards is still written by
  // the next Step.
  Loader->SaveModelLocally();  // as going to the background does, in the middle of a frame
  Model().Level = 7;
  Loop->Step(0);
  EXPECT_EQ(saved(), R"({"level":7)");
  Model().Level = 8;
  Loop->Step(0);
  EXPECT_EQ(saved(), R"({"level":7)") << "nobody asked";
  Loader->RequestSave();
  Loader->ResetData();
  EXPECT_EQ(saved(), R"({"level":8)") << "before the model is gone";
}

TEST_F(GameDataLoaderTest, ThePlayerOfTheBackendWinsAndNoneMeansTheSavedOne) {
  Model().Level = 5;
  Model().Notes = "mine";
  Loader->SaveModelLocally();
  // The sent player replaces the model as a whole, so the notes are gone, and its UserId of 1
  // gives way to the 7 who is logged in.
  EXPECT_EQ(Loader->LoadRemote(Payload(200, R"({"level":3,"_playerData":{"UserId":1}})")), Success);
  EXPECT_EQ(Model().Level, 3);
  EXPECT_EQ(Model().Notes, "");
  EXPECT_EQ(Model().PlayerData().UserId, 7u);
  EXPECT_EQ(Model().Chosen, 1);
  EXPECT_EQ(Feature->Heard, "e");
  Save();
  // With model.json broken the copy before it is read. That one has to hold level 3 by now, since
  // a 5 there would undo the login.
  Damage("model.json", "{");
  Start();
  EXPECT_EQ(Model().Level, 3) << "and is kept: the former one is no backup of it";
  EXPECT_EQ(TakeProblems().size(), 1u);
  EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
  EXPECT_EQ(Model().Level, 3);

  Users->Id = 8;
  EXPECT_EQ(Synced(), "nothing") << "the model belongs to another player";
  Feature->Result = ParseError;
  EXPECT_EQ(Loader->LoadLocal(), ParseError);
}

TEST_F(GameDataLoaderTest, AnUnusableModelIsSetAsideAndTheOneBeforeItIsPlayed) {
  for (const char* broken : {"", "{\"level\":", "[]", "{}", "5", R"({"level":9,"_playerData":{"UserId":8}})"}) {
    // Two saves put 4 into the copy before and 5 into model.json, so falling back shows as level
    // 4.
    for (int level : {4, 5}) {
      Model().Level = level;
      Save();
    }
    Damage("model.json", broken);
    Start();
    EXPECT_EQ(Model().Level, 4) << broken;
    EXPECT_EQ(TakeProblems().size(), 1u) << broken;
  }
  // The second broken text is still there after four more were set aside, so a later one does not
  // overwrite it.
  EXPECT_EQ(FileUtils::ReadAllText(At("model.json.broken2")), "{\"level\":");
}

TEST_F(GameDataLoaderTest, AModelThatCannotBeCarriedOverCountsAsUnusable) {
  // The model with "spoilt" is written last; it fails only while it is being taken over, and the
  // one before it is played.
  for (const char* notes : {"good", "spoilt"}) {
    Model().Notes = notes;
    Save();
  }
  Start();
  ASSERT_TRUE(Loader->GameModel);
  EXPECT_EQ(Model().Notes, "good");
  EXPECT_EQ(Model().Chosen, 1);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(GameDataLoaderTest, WhatANewerVersionSavedIsWrittenBack) {
  // The model has no field for pet, so it has to be kept beside the known ones and written again
  // after them.
  EXPECT_EQ(Loader->LoadRemote(Payload(50, R"({"pet":{"name":"Rex"},"level":4,"_playerData":{"UserId":7}})")), Success);
  Model().Level = 5;
  Events->TriggerApplicationQuit();
  Start();
  EXPECT_EQ(Synced(), R"({"level":5,"notes":"","_playerData":{"UserId":7},"pet":{"name":"Rex"}})");
}

TEST_F(GameDataLoaderTest, LoadingAgainWithoutABackendGoesOnWithWhatIsPlayed) {
  Model().Level = 5;  // not saved yet
  EXPECT_EQ(Loader->LoadLocal(), Success);
  EXPECT_EQ(Model().Level, 5);
  EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
  EXPECT_EQ(Model().Level, 5);

  // the backend knows a new player by another id than the device did
  Users->Id = 8;
  EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
  EXPECT_EQ(Model().Level, 5);
  EXPECT_EQ(Model().PlayerData().UserId, 8u);
  Start();
  EXPECT_EQ(Model().Level, 5) << "saved at once: the old id is forgotten";
}

TEST_F(GameDataLoaderTest, WhoPlayedBeforeTheFirstLoginGoesOnUnderTheNewId) {
  Model().Level = 9;
  Model().Notes = std::string(200, 'x');
  Events->TriggerGameWillRestart();
  // User 7 left a game at level 9. What the backend sends for 8 goes first; the former game is
  // used only when it sends none, as for user 10 below.
  Users->Id = 8;
  Users->Former = 7;
  EXPECT_EQ(Loader->LoadRemote(Payload(200, R"({"level":3})")), Success);
  EXPECT_EQ(Model().Level, 3) << "the backend knows this player";
  const auto former = [this] {
    // The former id is dropped only once the new file is on disk, so this saves, waits and lets
    // another frame pass before it looks.
    Save();
    Loop->Step(0);
    return Users->Former;
  };
  EXPECT_EQ(former(), 0u);

  std::optional<Testing::FullDisk> fullDisk(64);  // there is room for the smallest files
  Users->Id = 10;
  Users->Former = 7;
  Loader->ResetData();
  EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
  EXPECT_EQ(Model().Level, 9);
  EXPECT_EQ(Model().PlayerData().UserId, 10u);
  EXPECT_EQ(former(), 7u) << "the new file cannot be written yet";
  fullDisk.reset();
  EXPECT_EQ(former(), 0u) << "taken over once";
  EXPECT_EQ(TakeProblems().size(), 1u);
  Start();
  EXPECT_EQ(Model().Level, 9);
}

TEST_F(GameDataLoaderTest, WhoLogsInAsAnotherUserFindsBothGamesAgain) {
  const auto switchTo = [&](std::uint64_t id) {
    // The id changes before the restart is announced, so the game under way has to be saved by the
    // id in the model and not by the current one.
    Users->Id = id;
    Events->TriggerGameWillRestart();
    EXPECT_EQ(Loader->LoadLocal(), Success);
  };
  // Beyond the range of a signed 64-bit number, where it would read as -16, so the id has to stay
  // unsigned on its way into files and back.
  constexpr std::uint64_t kOther = 0xFFFF'FFFF'FFFF'FFF0;
  Model().Level = 5;
  switchTo(kOther);
  EXPECT_EQ(Model().Level, 1);
  Model().Level = 2;
  switchTo(7);
  EXPECT_EQ(Model().Level, 5);
  switchTo(kOther);
  EXPECT_EQ(Model().Level, 2);
}

TEST_F(GameDataLoaderTest, WhatIsPlayedOfflineDescendsFromTheGameThatWasLoaded) {
  const std::string other = R"({"level":30,"notes":"","_playerData":{"UserId":7}})";
  const auto playOffline = [this] {
    Start();
    ++Model().Level;
    Save();
  };
  EXPECT_EQ(Loader->LoadRemote(Payload(200, R"({"level":20})")), Success);
  Save();
  const std::string journal = FileUtils::ReadAllText(At(SyncJournal::FileName));
  EXPECT_EQ(Loader->LoadRemote(Payload(200, other)), Success);
  Save();
  // The files now hold 30 while the journal still tells of 20. Even so 31 is recognised as a
  // continuation of the 30 the backend sends, and wins.
  Damage(SyncJournal::FileName, journal);  // the program was killed before it was written
  playOffline();
  EXPECT_EQ(Loader->LoadRemote(Payload(200, other)), Success);
  EXPECT_EQ(Model().Level, 31);

  Save();
  // With both copies unusable the game starts at 1 and is saved with 2; it descends from nothing
  // the backend knows, so 30 replaces it.
  for (const char* copy : {"model.json", "model.json.before"}) Damage(copy, "{");
  playOffline();
  EXPECT_EQ(Model().Level, 2);
  EXPECT_EQ(TakeProblems().size(), 2u);
  EXPECT_EQ(Loader->LoadRemote(Payload(200, other)), Success);
  EXPECT_EQ(Model().Level, 30) << "a game that was begun anew replaces none";
}

TEST_F(GameDataLoaderTest, TheNewestConfigurationIsUsedAndKept) {
  EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
  EXPECT_EQ(Config().Shop->Title, "200");
  EXPECT_EQ(Config().Shop->Offers.Count(), 2);
  Start();
  EXPECT_EQ(Config().Shop->Title, "200");
  EXPECT_EQ(Config().Shop->Best->Price, 200);
  EXPECT_EQ(Loader->LoadRemote(Payload(150)), Success);
  EXPECT_EQ(Config().Shop->Title, "200");

  // In this mode the configuration of the backend counts whatever its date, an empty answer means
  // the built-in one, and loading without a backend fails.
  Installer->Settings.DataLoader->SetConfigLoadingMode(ConfigLoadingModeEnum::Remote);
  EXPECT_EQ(Loader->LoadRemote(Payload(50)), Success);
  EXPECT_EQ(Config().Shop->Title, "50");
  EXPECT_EQ(Loader->LoadRemote(AnyExtensions::FromJson("{}")), Success);
  EXPECT_EQ(Config().Shop->Title, "Shop") << "built in";
  EXPECT_EQ(Loader->LoadLocal(), ParseError);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(GameDataLoaderTest, AnOlderConfigurationThanBeforeNeedsALogin) {
  EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
  Engine::Device::Get().AppVersion = "1.0.1";  // its built-in configuration is older than what the backend had sent
  EXPECT_EQ(Loader->LoadLocal(), GameConfigRollback);
  EXPECT_EQ(TakeProblems().size(), 1u);
  // Once allowed, the rollback still leaves a problem behind but uses the built-in objects.
  Loader->AllowConfigRollback(true);
  EXPECT_EQ(Loader->LoadLocal(), Success);
  EXPECT_EQ(Config().Shop->Title, "Shop");
  EXPECT_EQ(TakeProblems().size(), 1u);

  EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
  Loader->AllowConfigRollback(false);
  Engine::Device::Get().AppVersion = "1.0.2";
  const auto builtIn = Installer->Settings.DataLoader->GameConfigTemplate();
  for (const auto& [identifier, config] : builtIn->AllConfigs()) Engine::ReadRecord(*config, R"({"_dateModified":0})");
  EXPECT_EQ(Loader->LoadLocal(), Success) << "what has no date is as new as the game";
}

TEST_F(GameDataLoaderTest, WhatOnlyAnotherVersionOfTheGameCanUseIsLeftOut) {
  // Sends a shop dated 300, newer than the 200 in use, so only its content can keep it out.
  const auto login = [&](const std::string& type, const std::string& data) {
    const std::string record = R"({"Identifier":"shop","DateModified":"300","_fullyQualifiedTypeName":"Veltrane.)";
    return Loader->LoadRemote(AnyExtensions::FromJson(R"({"config":{"game":{"References":[)" + record + type +
                                                      R"(","Data":")" + data + R"("}]}}})"));
  };
  EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
  // The first login names an offer that does not exist, the second a class that is not known;
  // either record is passed over with one problem, and the login succeeds.
  EXPECT_EQ(login("TestShopConfig", R"({\"offers\":{\"_elementsIdentifiers\":[\"of 2.0\"]}})"), Success);
  EXPECT_EQ(TakeProblems().size(), 1u);
  EXPECT_EQ(login("ShopConfig2", "{}"), Success);
  EXPECT_EQ(TakeProblems().size(), 2u);
  EXPECT_EQ(Config().Shop->Title, "200") << "as saved";
}

TEST_F(GameDataLoaderTest, ARecordIsReadInAnyFormAndNeverLeftOutAlone) {
  const std::string start =
      R"({"_fullyQualifiedTypeName":"Veltrane.TestShopConfig","Identifier":"shop","DateModified":)";
  const auto asText = [](const std::string& json) { return Engine::Json(json).Write(); };
  const std::string record = start + R"(300,"Data":"{\"title\":\"new\"}"})";
  const std::pair<std::string, const char*> cases[] = {
      {"[null," + record + "]", ""},
      {"[" + asText(record) + "]", ""},
      {asText("[" + record + "]"), ""},
      {R"("none")", "References is neither a list nor an object"},
      {"[5]", "A record is neither a list nor an object"},
      {"[" + start + R"("soon","Data":"{}"}])", "shop: DateModified: expected a number, found \"soon\""},
      {"[" + start + R"([],"Data":"{}"}])", "A record: DateModified: expected a text, found a list"},
      {R"([{"DateModified":300,"Data":"{}"}])", "A record has no Identifier"},
      {"[" + start + R"(300,"Data":"{"}])", "shop: Data: line 1, column 2: "},
  };
  for (const auto& [records, problem] : cases) {
    ++Users->Id;  // who has no saved configuration
    const std::string tables = R"("Shop":{"Offers":[{"id":"x","price":7}]})";
    EXPECT_EQ(Loader->LoadRemote(
                  AnyExtensions::FromJson(R"({"config":{"game":{"References":)" + records + "}," + tables + "}}")),
              Success);
    const bool isUsed = *problem == '\0';
    EXPECT_EQ(Config().Shop->Title, isUsed ? "new" : "Shop") << records;
    // The table is dropped along with a faulty record: its single offer shows only when the
    // records were used, otherwise the two built-in ones remain.
    EXPECT_EQ(Config().Shop->Offers.Count(), isUsed ? 1 : 2) << records;
    const std::vector<std::string> problems = TakeProblems();
    ASSERT_EQ(problems.size(), isUsed ? 0u : 1u) << records;
    for (const std::string& line : problems) EXPECT_NE(line.find(problem), std::string::npos) << line;
  }
}

TEST_F(GameDataLoaderTest, APreparedStateBecomesTheGameOfTheCurrentUser) {
  // The prepared state is that of user 9, yet it has to be saved for user 7 to be found again by
  // Start.
  EXPECT_TRUE(Loader->TryLoadSaveState());
  Save();
  Start();
  EXPECT_EQ(Model().Level, 30);
}

TEST_F(GameDataLoaderTest, TablesOfTheBackendFillTheConfiguration) {
  const auto prices = [&] {
    std::string all;
    for (const auto& offer : Config().Shop->Offers.Configs())
      all += offer->Id + "=" + std::to_string(offer->Price) + " ";
    return all;
  };
  EXPECT_EQ(Loader->LoadRemote(Payload(200, "{}", R"({"Offers":[{"id":"x","price":7},{"id":"y","price":8}]})")),
            Success);
  EXPECT_EQ(prices(), "x=7 y=8 ");
  Start();
  EXPECT_EQ(prices(), "x=7 y=8 ") << "without a backend";

  // Once with a restart and once without: neither the running configuration nor the files may have
  // taken anything from the login with the price "much".
  for (const bool isFirst : {true, false}) {
    EXPECT_EQ(Loader->LoadRemote(Payload(201, "{}", R"({"Offers":[{"id":"z","price":"much"}]})")), Success);
    EXPECT_EQ(TakeProblems().size(), 1u) << "the next login tries it anew";
    if (isFirst) Start();
    EXPECT_EQ(prices(), "x=7 y=8 ") << "what cannot be used is not kept";
    EXPECT_EQ(Config().Shop->Title, "200") << "neither are the records that came with it";
  }

  Damage("TabularConfig/Shop.json", "{");
  Start();
  EXPECT_EQ(prices(), "=10 =20 ") << "built in";
  EXPECT_EQ(TakeProblems().size(), 1u);

  EXPECT_EQ(Loader->LoadRemote(Payload(200, "{}", R"({"Offers":[{"id":"x","price":7}]})")), Success);
  EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
  Start();
  EXPECT_EQ(prices(), "=10 =20 ") << "the backend has no such table any more";

  ++Users->Id;
  EXPECT_EQ(Loader->LoadRemote(Payload(100, "{}", R"({"Offers":[{"id":"x","price":7}]})")), Success);
  // The same saved table has to show in both modes, whether the objects are the built-in ones by
  // choice or by comparing dates.
  for (const auto mode : {ConfigLoadingModeEnum::SettingsAssets, ConfigLoadingModeEnum::UseNewest}) {
    Installer->Settings.DataLoader->SetConfigLoadingMode(mode);
    EXPECT_EQ(Loader->LoadLocal(), Success);
    EXPECT_EQ(prices(), "x=7 ") << "the built-in objects have the saved tables, too";
  }
}

TEST_F(GameDataLoaderTest, DamagedFilesNeverKeepThePlayerOut) {
  const std::pair<const char*, const char*> cases[] = {
      {"Config/shop.json", ""},
      {"Config/shop.json",
       R"({"Identifier":"shop","DateModified":"300","Data":"{","_fullyQualifiedTypeName":"Veltrane.TestShopConfig"})"},
      {"Config/a.json", "[1,"},
      {"Config/new.json", R"({"Identifier":"new","DateModified":"300","Data":"{}","_fullyQualifiedTypeName":"Gone"})"},
      {"metadata.json", "{"},
  };
  for (const auto& [file, content] : cases) {
    EXPECT_EQ(Loader->LoadRemote(Payload(200)), Success);
    Model().Level = 5;
    Save();
    Damage(file, content);
    // Forgets what is in memory, so that model and configuration have to come from the files
    // again.
    Loader->ResetData();
    EXPECT_EQ(Loader->LoadLocal(), Success) << file << content;
    EXPECT_EQ(Model().Level, 5);
    EXPECT_FALSE(TakeProblems().empty());
    EXPECT_EQ(Loader->LoadLocal(), Success) << "mended";
  }
}

TEST_F(GameDataLoaderTest, WhatIsNoGameDataChangesNothing) {
  EXPECT_EQ(Loader->LoadRemote({}), ParseError);
  EXPECT_EQ(Loader->LoadRemote(AnyExtensions::FromJson("{\"config\":")), ParseError);
  EXPECT_EQ(TakeProblems().size(), 1u);
  const std::string twice = R"({"Identifier":"a","Data":"{}"})";
  EXPECT_EQ(Loader->LoadRemote(
                AnyExtensions::FromJson(R"({"config":{"game":{"References":[)" + twice + "," + twice + "]}}}")),
            Success);
  EXPECT_EQ(TakeProblems().size(), 1u);

  // names from outside become files only below their folder
  EXPECT_EQ(
      Loader->LoadRemote(AnyExtensions::FromJson(
          R"({"config":{"game":{"References":[{"Identifier":"../../../../evil","DateModified":"1",)"
          R"("Data":"{}","_fullyQualifiedTypeName":"Veltrane.OfferConfig"},{"Identifier":"shop","DateModified":"999",)"
          R"("Data":{"title":"applied"},"_fullyQualifiedTypeName":"Veltrane.TestShopConfig"}]},"game2":{}}})")),
      Success);
  EXPECT_EQ(TakeProblems().size(), 2u) << "two documents, and data that is no text";
  // Data given as an object instead of a text is reported and used nevertheless.
  EXPECT_EQ(Config().Shop->Title, "applied");
}

TEST_F(GameDataLoaderTest, ALoginWithoutAConfigurationKeepsTheOneBefore) {
  EXPECT_EQ(Loader->LoadRemote(Payload(200, "{}", R"({"Offers":[{"id":"x","price":7}]})")), Success);
  // Leaves the configuration out, or sends it empty; the new player is taken either way.
  for (const std::string config : {"", R"("config":{},)"}) {
    EXPECT_EQ(Loader->LoadRemote(AnyExtensions::FromJson("{" + config + R"("user":{"level":3}})")), Success);
    EXPECT_EQ(Config().Shop->Title, "200");
    EXPECT_EQ(Config().Shop->Offers.Count(), 1);
    EXPECT_EQ(Model().Level, 3);
  }
}

TEST_F(GameDataLoaderTest, AFullDiskLosesNothing) {
  Model().Level = 5;
  Save();
  std::optional<Testing::FullDisk> fullDisk(64);  // there is room for the smallest files
  Model().Level = 6;
  Model().Notes = std::string(200, 'x');
  // Returns the model as text even when the file cannot be written, and that text serves as the
  // player of the login below.
  const std::string text = Loader->SaveModelLocally();
  const auto loaded = Loader->LoadRemote(Payload(300, text));
  Engine::FileWriter::Get().Wait();
  // The model has to reach the disk after this, since the next loader has only the files to read.
  fullDisk.reset();
  EXPECT_NE(text.find("\"level\":6"), std::string::npos) << "the backend gets it all the same";
  EXPECT_EQ(loaded, Success);
  EXPECT_EQ(TakeProblems().size(), 1u) << "for three failed writes";
  Start();
  EXPECT_EQ(Model().Level, 6) << "it is written once there is room";
  EXPECT_EQ(Config().Shop->Title, "300");
}

TEST_F(GameDataLoaderTest, WheneverTheProgramIsKilledTheLastCompleteStateIsThere) {
  // In memory, where nothing waits for a disk: so the kills hit every step alike.
  const std::filesystem::path place = "/dev/shm/zelkin-test-" + std::to_string(::getpid());
  // The folder has to be set before Init and Start, or the loader would still use the one before.
  Engine::Paths::SetData(place);
  PathsManager::Init();
  Start();
  // Begun is raised before a save and Done after it, so a kill in between leaves the files at one
  // of the two.
  struct Progress {
    std::atomic<int> Begun, Done;
  };
  // Shared between parent and child; ordinary memory is copied by fork, and the parent would never
  // see the child's counters move.
  void* shared = ::mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  auto& progress = *new (shared) Progress();
  const auto saveModels = [&] {
    for (int level = Model().Level + 1;; ++level) {
      progress.Begun = level;
      Model().Level = level;
      // The size varies with the level and can be checked from the level alone: 21 gives 20937 %
      // 20000 = 937 characters.
      Model().Notes = std::string(static_cast<std::size_t>(level) * 997 % 20'000, 'x');
      Save();
      progress.Done = level;
    }
  };
  const auto saveConfigs = [&] {
    // The built-in price is 1, so the first date is 102, newer than the built-in 100.
    for (int date = Config().Shop->Best->Price + 101;; ++date) {
      progress.Begun = date;
      Loader->LoadRemote(Payload(date));
      Engine::FileWriter::Get().Wait();
      progress.Done = date;
    }
  };
  Engine::Random random(static_cast<int>(::getpid()));
  for (int round = 0; round < 200; ++round) {
    const bool isModel = round % 3 != 0;
    // Both start at the present value, so a changed Done means at least one finished save.
    progress.Begun = progress.Done = isModel ? Model().Level : Config().Shop->Best->Price;
    const int before = progress.Done;
    Engine::FileWriter::Get().Wait();  // its thread would be missing in the child
    const pid_t child = ::fork();
    if (child == 0) {
      ::prctl(PR_SET_PDEATHSIG, SIGKILL);
      // Neither call returns, so the child never reaches the code below.
      isModel ? saveModels() : saveConfigs();
    }
    while (progress.Done == before) {  // the first save, however slow the machine is
      ASSERT_EQ(::waitpid(child, nullptr, WNOHANG), 0) << "the child ended by itself";
      ::usleep(100);
    }
    ::usleep(static_cast<useconds_t>(random.Range(0, 3000)));
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    Start();
    const int found = isModel ? Model().Level : Config().Shop->Best->Price;
    EXPECT_TRUE(found == progress.Begun || found == progress.Done)
        << found << " of " << progress.Begun << ", " << progress.Done;
    // The last factor makes this 0 for level 1, a new model without notes, where the formula alone
    // gives 997.
    EXPECT_EQ(Model().Notes.size(), static_cast<std::size_t>(Model().Level) * 997 % 20'000 * (Model().Level > 1));
    // Above 1 the configuration came from a login, whose shop and best offer share a date; unequal
    // values would mean a mixture of two logins.
    if (Config().Shop->Best->Price > 1) {
      EXPECT_EQ(Config().Shop->Title, std::to_string(Config().Shop->Best->Price));
    }
    ASSERT_TRUE(TakeProblems().empty()) << round;
  }
  // 133 of the 200 rounds save models, and each waits for at least one finished save, so a low
  // level would mean lost progress.
  EXPECT_GT(Model().Level, 20);
  // A late write could bring back a file in the folder that is being removed.
  Engine::FileWriter::Get().Wait();
  std::filesystem::remove_all(place);
}

}  // namespace
}  // namespace Veltrane
