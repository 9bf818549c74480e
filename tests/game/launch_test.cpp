/*
 * Starts, quits and restarts the whole game and checks what survives and what the player is told.
 * One number in the player's statistics, reached through Progress(), stands for all saved data: a
 * test sets it, loads again and compares. Options and files are changed between starts, mostly
 * after Quit, so that the running game does not write over them. Failures show up twice, as an
 * alert that AnswerAlert taps away and as logged problems that TakeProblems hands over, and the
 * tests count both.
 */
#include <set>

#include "engine/files/file_writer.h"
#include "engine/files/preferences.h"
#include "engine/files/resources.h"
#include "engine/math/random.h"
#include "engine/scene/scene.h"
#include "engine/ui/widgets/button.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/gamedata/game_data_loader.h"
#include "framework/loading/loading_controller.h"
#include "framework/ui/alert/alert_view.h"
#include "game/model/player/game_model.h"
#include "tests/support/game/game_test.h"

namespace Zelkin {
namespace {

namespace fs = std::filesystem;
using Engine::Scenes;
using Veltrane::Services;

struct LaunchTest : Testing::GameTest {
  static std::uint64_t UserId() { return Services::Get().Resolve<Veltrane::IUserService>()->UserId(); }
  static Veltrane::GameDataLoader& Loader() { return *Services::Get().Resolve<Veltrane::GameDataLoader>(); }
  // Points into the model that is loaded now. Load and a restart replace that model, so call this
  // again afterwards instead of keeping the reference.
  static std::int64_t& Progress() {
    return static_cast<GameModel&>(*Loader().GameModel).PlayerStatistics.VideoAdsPlayed;
  }

  /// The first button of the alert that is showing, or null.
  Engine::Button* AlertButton() {
    Engine::SceneObject* alert = TryFind("alert");
    return alert ? alert->GetComponentInChildren<Engine::Button>() : nullptr;
  }
  void AnswerAlert(const std::string& picture) {
    // A failed ASSERT leaves this helper, not the test that called it. Without it, the tap below
    // would dereference a null button.
    ASSERT_TRUE(PassUntil([&] { return AlertButton(); }, 2));
    Pass(0.5);
    KeepAtAllSizes(picture);
    Tap(Middle(AlertButton()->Host()));
  }
};

TEST_F(LaunchTest, TheBarMovesUntilTheMainSceneTakesOver) {
  Start();
  // A reference that notices destruction: it turns false once the loading scene is gone, which the
  // end of the test relies on.
  const Engine::Ref screen = Scenes::Get().FindComponent<Veltrane::LoadingController>();
  Frames();
  EXPECT_EQ(screen->Message(), "logging in...");
  const float early = screen->Progress();
  ASSERT_TRUE(PassUntil([&] { return screen->Message() == "Loading Scenes..."; }, 1));
  EXPECT_GT(screen->Progress(), early);
  FinishLoading();
  EXPECT_FALSE(screen);
  EXPECT_EQ(Scenes::Get().Active().Name, "main");
}

TEST_F(LaunchTest, WithoutASeedEachStartShowsOtherSparks) {
  Engine::Random& shown = Engine::Random::ForShow();
  const Engine::Random before = shown;
  Options.Seed.reset();
  std::set<std::uint32_t> draws;
  for (int start = 0; start < 2; ++start) {
    // Both starts begin from the same state of the generator. If a start without a seed did not
    // reseed it, both draws would be equal and the set would hold one number.
    shown = before;
    Start();
    draws.insert(shown.Next());
  }
  EXPECT_EQ(draws.size(), 2u);
  // The generator is shared by the whole program, so later tests get it back as it was.
  shown = before;
}

TEST_F(LaunchTest, ThePlayerAndTheirDataOutlastTheProgramAndBrokenFiles) {
  Load();
  const std::uint64_t userId = UserId();
  const Engine::Path model = Loader().ModelFilePath();
  Progress() = 7;
  // Another seed would give a new player another id, so an equal id must have come from the disk.
  Options.Seed = 2;
  Load();
  EXPECT_EQ(UserId(), userId);
  EXPECT_EQ(Progress(), 7);
  Progress() = 8;
  Quit();

  // The torn file held the 8 saved on quitting. The 7 expected below has to come from an earlier
  // save, so a damaged file costs the last step and not the whole game.
  Engine::WriteFile(model, "{\"torn");
  Engine::WriteFile(Folder / "data/local_config_version.json", R"({"config_version": 999999999})");
  Engine::WriteFile(Folder / "data/local_config.json", "{\"torn");
  Load();
  EXPECT_EQ(Progress(), 7);
  EXPECT_FALSE(AlertButton());
  // One for each of the two torn files; the version file is valid JSON.
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(LaunchTest, WithoutAServerTheGameThatHasComeFurthestOpensWhereverItCameFrom) {
  Load();
  const std::uint64_t own = UserId();
  Quit();
  const fs::path data = Options.Data;
  const std::string preferences = *Engine::ReadFile(data / "preferences.json");
  Options.Seed = 2;  // a new id differs from the lost one
  // With Board left at 0 the words belong to no level of the table, since the levels there start
  // at 1.
  struct Game {
    std::uint64_t User;
    int Level, Board = 0;  // on which two words were found
  };
  // The preferences name the own user unless a case replaces them. The highest level wins: 13
  // beats 4, which a comparison as text would get wrong. On a tie the named user wins, unless
  // another has found words on the board of the current level: {8, 4, 4} beats {own, 4}, but {8,
  // 4, 3} does not, because its words belong to level 3, already won.
  const struct {
    const char* Story;
    std::string Preferences;
    std::vector<Game> Games;
    std::uint64_t Opens;
  } cases[] = {
      {"beside a game that was only opened", preferences, {{9, 3}, {8, 4}, {own, 1}}, 8},
      {"only the saved games were copied", "{}", {{8, 4}, {9, 1}}, 8},
      {"a lost user id", R"({"VeltraneLoginUserId": "abc"})", {{own, 4}, {9, 1}}, own},
      {"the preferences name somebody without a game", preferences, {{9, 13}, {8, 4}}, 9},
      {"both were played", preferences, {{own, 2}, {8, 13}}, 8},
      {"both are as far", preferences, {{8, 4}, {own, 4}, {9, 4}}, own},
      {"words count on the next board", preferences, {{own, 4}, {8, 4, 4}, {9, 3, 3}}, 8},
      {"and not on one that was won", preferences, {{own, 4}, {8, 4, 3}}, own},
  };
  for (const auto& [story, stored, games, opens] : cases) {
    SCOPED_TRACE(story);
    // Games of the case before would otherwise take part in the choice.
    fs::remove_all(data);
    Engine::WriteFile(data / "preferences.json", stored);
    const auto save = [&](const Game& game) {
      // Doubled braces are literal ones for Format; {0}, {1} and {2} are the user, the level and
      // the board of the two words.
      Engine::WriteFile(
          data / "SavedData" / Engine::ToText(game.User) / "model.json",
          Engine::Format(R"({{"EnjinCrossWordCrossedModels": {{"keyData": [0], "valueData": [{{"Level": {1},
                            "SavedLevel": {{"Level": {2}, "WordsFound": ["A", "B"]}}}}]}}, "_playerData": {{"UserId": {0}}}}})",
                         game.User, game.Level, game.Board));
    };
    for (const Game& game : games) save(game);
    Load();
    EXPECT_EQ(UserId(), opens);
    // The second load shows that the choice was kept and is not made differently the next time.
    Load();
    EXPECT_EQ(UserId(), opens) << "from then on";
    Quit();
    // Level 14 is above every level in the table, so user 7 has to win even against a choice
    // already stored.
    save({7, 14});
    Load();
    EXPECT_EQ(UserId(), 7u) << "that one arrived later";
    Quit();
  }
}

TEST_F(LaunchTest, WithoutAServerAnotherComputersFileInPlaceOfTheOwnOneOpens) {
  Load();
  Progress() = 7;
  const std::string model = Loader().ModelFilePath(), own = Engine::ToText(UserId());
  Quit();
  std::string text = *Engine::ReadFile(model);
  // The file stays in the own user's folder, but the first mention of the id inside it now names
  // user 5.
  Engine::WriteFile(model, text.replace(text.find(own), own.size(), "5"));
  Load();
  EXPECT_EQ(Progress(), 7);
}

TEST_F(LaunchTest, TenRestartsLeaveNothingBehindAndLoseNothing) {
  Load();
  int loads = 0;
  // Added once, before the restarts. That loads equals the number of restarts shows that the
  // listener outlives them and is called once for each.
  Services::Get().Resolve<Veltrane::IAppEvents>()->GameWasLoaded().Add([&] { ++loads; });
  const auto census = [] {
    return std::pair(Scenes::Get().FindComponents<Engine::Component>(true).size(), Engine::Routines::Get().Count());
  };
  std::vector<decltype(census())> counts;
  for (int restart = 1; restart <= 10; ++restart) {
    Progress() = restart;
    // Weak pointers, so the test itself does not keep the old model and configuration alive; if
    // they have not expired, something else still holds them.
    const std::weak_ptr model = Loader().GameModel;
    const std::weak_ptr config = Loader().GameConfig;
    Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
    FinishLoading();
    Frames(10);
    EXPECT_EQ(Progress(), restart);
    EXPECT_EQ(loads, restart);
    EXPECT_TRUE(model.expired() && config.expired());
    counts.push_back(census());
  }
  // Compares the tenth restart with the third.
  EXPECT_EQ(counts.back(), counts[2]);  // by then pools have filled
}

TEST_F(LaunchTest, WithoutAllInstallersTheGameEndsAndTheLogSaysWhy) {
  const Engine::Path list = CopyContent() / "installers/GlobalDependencyConfigurer.json";
  // The first element is written as a pair so that the type of the braced ones after it can be
  // deduced. The misspelt names are deliberate: the log has to repeat them.
  for (const auto& [text, reason] : {std::pair(R"({"installers": ["installers/base" "installers/game"]})", "a comma"),
                                     {R"({"instalers": ["installers/base"]})", "has no \"instalers\""},
                                     {R"({"installers": ["installers/base", "installers/laoding"]})", "laoding"}}) {
    Engine::WriteFile(list, text);
    EXPECT_THROW(Start(), std::runtime_error);
    const auto problems = TakeProblems();
    EXPECT_TRUE(!problems.empty() && problems[0].find(reason) != std::string::npos) << reason;
  }
}

TEST_F(LaunchTest, ABrokenBuiltInConfigurationCanBeRetriedOnceItIsRepaired) {
  const Engine::Path broken = CopyContent() / "game.json";  // hides the one that the build made
  Engine::WriteFile(broken, "{\"config\": [");
  Start();
  Frames(2);
  EXPECT_EQ(TakeProblems().size(), 2u);
  // Removing the broken copy uncovers the built file again. It has to happen before the alert is
  // answered, because the answer starts the retry.
  fs::remove(broken);
  AnswerAlert("launch_broken_configuration");
  FinishLoading();
}

TEST_F(LaunchTest, AMissingSceneCanBeRetriedOnceItIsBack) {
  const Engine::Path scene = CopyContent() / "scenes/main.json";
  fs::rename(scene, Folder / "away");
  Start();
  Frames(15);
  EXPECT_EQ(TakeProblems().size(), 1u);
  fs::rename(Folder / "away", scene);
  AnswerAlert("launch_retry");
  FinishLoading();
  Pass(0.5);
  EXPECT_FALSE(AlertButton());
}

TEST_F(LaunchTest, ADataFolderThatCannotBeWrittenIsReportedOnce) {
  // A plain file where a folder is needed: nothing can be created below it, whatever rights the
  // user running the test has.
  Engine::WriteFile(Folder / "file", "");
  Options.Data = Folder / "file/data";
  Load();
  AnswerAlert("launch_not_saved");
  Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
  FinishLoading();
  // The restart meets the same folder again but must not repeat the alert, and quitting must not
  // log a second problem.
  EXPECT_FALSE(AlertButton());
  Quit();
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(LaunchTest, ASavedGameThatCannotBeReadIsSparedAndTheProblemReported) {
  Load();
  Progress() = 7;
  const fs::path model = Loader().ModelFilePath(), preferences = fs::path(Options.Data) / "preferences.json";
  Quit();
  Options.Seed = 2;  // a new id differs from the lost one
  for (const auto& files : {std::vector{model}, {model, preferences}}) {
    for (const fs::path& file : files) {
      fs::rename(file, Folder / file.filename());
      fs::create_symlink("/proc/self/mem", file);  // opens, and fails when it is read, as on a share that is away
    }
    Load();
    EXPECT_EQ(Progress(), 0);
    AnswerAlert("launch_not_read");
    // A change that would reach the disk if the game still saved; the single user found after Quit
    // shows that it did not.
    Progress() = 1;
    Quit();
    EXPECT_EQ(TakeProblems().size(), 1u) << "once for each file";
    // Renaming replaces the link itself, not what it points to, so the original files are back for
    // the load below.
    for (const fs::path& file : files) fs::rename(Folder / file.filename(), file);
    EXPECT_EQ(Veltrane::SavedGames::Users().size(), 1u) << "nothing was saved, as the player was told";
    Load();
    EXPECT_EQ(Progress(), 7);
    Quit();
  }
}

TEST_F(LaunchTest, ASaveThatFirstFailsDuringARestartIsReportedAfterIt) {
  Load();
  Pass(1);
  // Writes still under way have to finish first, or one could put the file back after it is
  // removed.
  Engine::FileWriter::Get().Wait();
  const Engine::Path model = Loader().ModelFilePath();
  fs::remove(model);
  // A folder with something in it takes the file's place, so a save can neither open the path as a
  // file nor rename one over it.
  fs::create_directories(model / "in the way");
  Progress() = 7;
  Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
  FinishLoading();
  EXPECT_TRUE(PassUntil([&] { return AlertButton(); }, 2));
  // The 7 never reached the disk, so the restart has to carry it over in another way.
  EXPECT_EQ(Progress(), 7);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

}  // namespace
}  // namespace Zelkin
