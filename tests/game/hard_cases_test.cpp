// The real game on broken content, restarts and unusual configurations, and the pieces that no shipped level shows.

#include <set>

#include "engine/files/resources.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"
#include "engine/sound/sounds.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/update/main_thread_action_dispatcher.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/board/tiles/tile.h"
#include "game/board/travel/travel_particle_controller.h"
#include "game/board/travel/traveling_letters.h"
#include "game/board/travel/traveling_rewards.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/player/game_model.h"
#include "game/modes/board_modes.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

namespace fs = std::filesystem;
using Engine::Path;
using Veltrane::Services;

// Adds two tools to the player's test: changing the built-in configuration before a start, and
// building single pieces on an open board.
struct HardCasesTest : Testing::PlayerTest {
  // Looked up on each call, because a restart replaces the configuration; do not keep the
  // reference across one.
  static GameConfig& Config() { return *Services::Get().Resolve<GameDataProxy>()->Config(); }

  /// From the next start on, a global of the built-in configuration is false.
  void SwitchOff(const std::string& key) {
    // Reuses the content folder if the test already has one. The text, however, comes from the
    // built file on each call, so after two calls only the last key is off.
    const Path file = (fs::exists(Folder / "content") ? Folder / "content" : CopyContent()) / "game.json";
    std::string text = Engine::ReadFile(Engine::Paths::Made() / "game.json").value();
    const std::string entry = "\"" + key + "\",\"value\":";
    // Looks for the key with its value, in exactly this spelling without spaces, and replaces the
    // four characters of "true". For "home_screen_enabled" the entry is 30 characters long, so the
    // replacement starts 30 characters after the match. The key has to be there and be true.
    Engine::WriteFile(file, text.replace(text.find(entry + "true") + entry.size(), 4, "false"));
  }

  /// An object from the text of a template, beside the board's tiles.
  template <class T>
  T& Make(const std::string& members) {
    // The members have to include a component T, since the result of GetComponent is dereferenced.
    // An open board is needed too, because the copy goes under the parent of its first tile.
    const Path file = Folder / "piece.json";
    Engine::WriteFile(file, "{" + members + "}");
    const auto original = Engine::Resources::Get().Read(file, "piece", Engine::Type::Of<Engine::SceneObject>());
    return *Engine::Instantiate(dynamic_cast<Engine::SceneObject&>(*original), FirstTile().Transform().Parent())
                .GetComponent<T>();
  }
  // Needs a board with at least one tile; open a level first.
  static Tile& FirstTile() { return *Engine::Scenes::Get().FindComponent<Tile>(); }
};

TEST_F(HardCasesTest, ABrokenFileOfTheBuiltInGameDataCanBeRetriedOnceItIsRepaired) {
  Options.Mode = "SEARCH";
  const Path content = CopyContent();
  for (const char* name :
       {"gamedata/game_config", "gamedata/loader", "gamedata/shop/search", "settings/modes/search"}) {
    SCOPED_TRACE(name);
    const Path file = content / (std::string(name) + ".json");
    const std::string text = Engine::ReadFile(file).value();
    Quit();
    // Half of a JSON text breaks off in the middle and cannot be parsed. The whole text stays in
    // memory for the repair, and the game has quit before, so the next start has to read the
    // damaged file.
    Engine::WriteFile(file, text.substr(0, text.size() / 2));
    Start();
    Await("the retry popup", [&] { return TryFind("alert"); });
    Pass(0.4);
    EXPECT_EQ(TakeProblems().size(), 2u) << "the file's mistake, and the failed load";
    // The repair comes before the tap; otherwise the retry would read the torn file again.
    Engine::WriteFile(file, text);
    Tap("alert/Dialog/Panel/Buttons/Button0");
    FinishLoading();
    EXPECT_EQ(Config().GameModeData.Mode, GameMode::SEARCH);
    EXPECT_GT(Mode().MaxLevel(), 10);
  }
}

TEST_F(HardCasesTest, AfterARestartTheGameSavesByItselfAgain) {
  Load();
  Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
  FinishLoading();
  Mode().CheatJumpLevel(5);
  // Gives the timed save its chance, so that what KillAndLoad finds does not depend on an orderly
  // end of the game.
  Pass(25);
  KillAndLoad();
  EXPECT_EQ(Mode().CurrentLevel(), 5);
}

TEST_F(HardCasesTest, TheBackKeyInTheFrameOfARestartIsDropped) {
  Load();
  Settle();
  const std::string home = Stack();
  // Queued instead of called, so that the restart runs in the frame that handles the key. That
  // home is missing right after the key proves that it did, and the equal stack at the end that
  // the key opened nothing.
  Services::Get().Resolve<Veltrane::MainThreadActionDispatcher>()->Add(
      [] { Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame(); });
  Type("<Escape>");
  EXPECT_FALSE(TryFind("home"));
  Await("home", [this] { return TryFind("home"); });
  Settle();
  EXPECT_EQ(Stack(), home);
}

TEST_F(HardCasesTest, ARestartAtAnyMomentOfAWinKeepsTheLevelAndPaysOnce) {
  Load();
  for (const double moment : {0.0, 2.5, 4.5}) {
    SCOPED_TRACE(moment);
    Mode().CheatJumpLevel(15);
    // Both amounts are copied before the win, since the restart replaces the model. With 100 gold
    // and a reward of 25, the game has to come back with 125: neither 100, if the restart lost the
    // payment, nor 150, if it was made twice.
    const std::int64_t gold = Model().Currency["gold"];
    const std::int64_t reward = dynamic_cast<BoardMode&>(Mode()).Levels()->GetLevel(15, 0)->Reward->Currency["gold"];
    Play();
    Board().BoardSceneController.CheatWinLevel();
    // The moments count from here, where the level number has moved from 15 to 16. At 0.0 the
    // restart follows at once and cuts off whatever the win still had to show.
    Await("the win", [] { return Mode().CurrentLevel() == 16; });
    Pass(moment);
    Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
    FinishLoading();
    EXPECT_EQ(Mode().CurrentLevel(), 16);
    EXPECT_EQ(Model().Currency["gold"], gold + reward);
  }
}

TEST_F(HardCasesTest, ARestartTakesTheScreensOfEveryModeWithIt) {
  ShowsTutorials = true;
  for (const char* mode : {"SEARCH", "STACKS", "QUARRICK", "TRIVIA"}) {
    SCOPED_TRACE(mode);
    Options.Mode = mode;
    // A folder for each mode, so that progress made in one does not change the home screen of the
    // next.
    Options.Data = Folder / mode;
    Load();
    Settle();
    const std::string home = Stack();
    for (const double moment : {0.2, 2.5}) {
      // The condition does the tapping: it is repeated until a play button could be tapped.
      Await("the play button", [&] { return TapAny({"Play"}); });
      Pass(moment);
      Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
      // Checked with no frame in between: the screens have to go within the call itself, not
      // during the loading that follows.
      EXPECT_FALSE(TryFind("top_bar"));
      FinishLoading();
      Settle();
      EXPECT_EQ(Stack(), home);
    }
  }
}

TEST_F(HardCasesTest, TheShopOpensAgainAfterARestartThatCutItShort) {
  Load();
  for (const int frames : {0, 5, 60}) {
    Settle();
    Tap("top_bar/Column/Bar/Coins");
    // Cuts the opening of the shop short at three stages: before a single frame has passed, after
    // a few, and after 60.
    Frames(frames);
    Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
    FinishLoading();
  }
  Settle();
  Tap("top_bar/Column/Bar/Coins");
  Settle();
  EXPECT_TRUE(TryFind("ShopScreen"));
}

TEST_F(HardCasesTest, TheSupportPopupClosesByEitherButtonAlsoWithoutASupportService) {
  Load();
  for (const char* button : {"Cancel", "Support"}) {
    Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
        Veltrane::UIScreen::Load("screens/support_confirmation"));
    Settle();
    Tap(std::string("support_confirmation/Panel/Buttons/") + button);
    Settle();
    EXPECT_FALSE(TryFind("support_confirmation"));
  }
}

TEST_F(HardCasesTest, WithoutHomeTheGameStartsInItsLevelAndGoingBackAsksWhetherToLeave) {
  SwitchOff("home_screen_enabled");
  const auto expectQuestion = [&](const std::string& before) {
    for (const bool isKey : {true, false}) {
      // Throws away the sounds heard so far, so that the count below covers this one press.
      Engine::Sounds::Get().TakePlayed();
      isKey ? Type("<Escape>") : Tap("top_bar/Column/Bar/Buttons/Back");
      Settle();
      EXPECT_EQ(Stack(), before + " ConfirmationPopup");
      EXPECT_EQ(std::ranges::count(Engine::Sounds::Get().TakePlayed(), "btn_close"), 0) << "nothing has closed";
      // Tapped only if it is there, so a missing question fails at the stack above and the loop
      // can go on.
      if (TryFind("ConfirmationPopup")) Tap("ConfirmationPopup/Panel/Two/Second");
      Settle();
      EXPECT_EQ(Stack(), before);
    }
  };
  for (const char* mode : {"CROSSWORD_CROSSED", "SEARCH", "STACKS", "TRIVIA"}) {
    SCOPED_TRACE(mode);
    Options.Mode = mode;
    Options.Data = Folder / mode;
    Load();
    Pass(1);
    Settle();
    EXPECT_TRUE(Stack().starts_with("theme_background ") && !TryFind("home") && TryFind("top_bar")) << Stack();
    // Spaces separate the names in the stack, so three names mean at least two screens above the
    // background.
    EXPECT_GE(Engine::Split(Stack(), ' ').size(), 3u) << Stack();
    expectQuestion(Stack());
  }
  // The last case asks at the end of a level instead of inside one. The data folder is still that
  // of the last mode above.
  Options.Mode = "CROSSED";
  Load();
  Await("the board", [] { return HasBoard() && Board().IsPlaying(); });
  AwaitBoard();
  WinLevel();
  Await("the level end", [&] { return TryFind("level_end/Column/Next/Play"); });
  Settle();
  expectQuestion(Stack());
}

TEST_F(HardCasesTest, WithTheBackKeySwitchedOffItAsksTheExitQuestionOverTheBoard) {
  SwitchOff("back_button_enabled");
  OpenLevel(20);
  const std::string before = Stack();
  Type("<Escape>");
  Settle();
  // The second press may neither stack another question nor close the first: the stack has to be
  // longer by exactly one.
  Type("<Escape>");
  Settle();
  EXPECT_TRUE(HasBoard());
  EXPECT_EQ(Engine::Split(Stack(), ' ').size(), Engine::Split(before, ' ').size() + 1) << Stack();
}

TEST_F(HardCasesTest, ALevelWithoutWordsOrWithoutTheirLettersIsSkipped) {
  Load();
  Mode().CheatJumpLevel(21);
  const auto level = [](int number) -> LevelModel& {
    // The loaded levels are const to the game; the cast lets the test damage them in memory. This
    // has to happen after Load, which brings the levels, and before Play, which reads them.
    return const_cast<LevelModel&>(*dynamic_cast<BoardMode&>(Mode()).Levels()->GetLevel(number, 0));
  };
  level(21).Words.clear();
  level(22).OriginalLetters.resize(1);
  Play();
  // Level 21 has no words and 22 has a single letter left, so one Play passes over both, with one
  // problem logged for each.
  EXPECT_EQ(Mode().CurrentLevel(), 23);
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(HardCasesTest, EveryKindOfFlightReportsOnceAndLeavesNothingBehind) {
  OpenLevel(20);
  Tile& tile = FirstTile();
  const std::string flight = R"("use": "board/travel/flight", )";
  auto& blocked = Make<TravelingLetterBlocked>(
      flight + R"("TravelingLetterBlocked": { "visuals": "@Scaled/Visuals", "label": "@Scaled/Visuals/Letter" })");
  auto& coin = Make<TravelingCoin>(flight + R"("TravelingCoin": { "visuals": "@Scaled/Visuals" })");
  auto& collectible = Make<TravelingFeatureCollectible>(flight + R"("TravelingFeatureCollectible": {
      "visuals": "@Scaled/Visuals", "label": "@Scaled/Visuals/Letter", "iconContainer": "@Scaled/Visuals" })");
  auto& points = Make<CustomTravelParticleController>(R"("rect": "center 100", "/Text": { "Text": {} },
      "/Icon": { "Image": {} }, "CustomTravelParticleController": { "particleLabel": "@Text", "resourceIcons": ["@Icon"] })");
  const auto& icon = Make<Engine::RectTransform>(R"("rect": "center 60", "Image": { "sprite": "icons/coin" })");

  // A multiset, because a plain set would hide a flight that reports twice.
  std::multiset<std::string> reports;
  blocked.OnComplete += [&] { reports.insert("blocked"); };
  coin.OnComplete += [&] { reports.insert("coin"); };
  blocked.Setup(tile, false, true);
  blocked.TravelTo(tile.Transform().Position(), true);
  coin.Setup(icon);
  coin.TravelTo(tile.Transform().Position(), true);
  collectible.Setup(icon, tile);
  points.Animate(
      5, [&](TravelParticleController& done) { reports.insert(Engine::ToText(done.Score)); }, nullptr);
  // These references turn false when their object is destroyed, unlike the C++ references above,
  // which must not be used after the flights. The collectible has no report attached, so its
  // disappearance is its whole check.
  const std::vector<Engine::Ref<Engine::Component>> flights{&blocked, &coin, &collectible};
  Pass(4);
  EXPECT_EQ(reports, (std::multiset<std::string>{"5", "blocked", "coin"}));
  for (const auto& one : flights) EXPECT_FALSE(one);

  const std::string before = BoardText();
  EXPECT_TRUE(Board().HintAllLetters(icon));
  Pass(5);
  // An underscore stands for a letter still hidden; the hint has to leave fewer of them. Winning
  // afterwards shows that the flights have not left the board stuck.
  EXPECT_LT(std::ranges::count(BoardText(), '_'), std::ranges::count(before, '_'));
  WinLevel();
}

}  // namespace
}  // namespace Zelkin
