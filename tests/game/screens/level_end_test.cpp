/*
 * Wins levels by a cheat and checks what the level end then offers: coins for a chapter, a
 * background or a tile skin, and at last the button to play on. Rewards appear one after another
 * and grow into view, so the tests wait for a part to be shown before they tap it. The wallet in
 * the model changes at once, while the counter on the screen waits for the flying coins; several
 * checks rest on that difference. The levels are chosen for what they unlock: 3 a background, 10 a
 * chapter's end, 5 and 14 a skin.
 */
#include <set>

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/board/tiles/custom_tile.h"
#include "game/features/rewards/coin_fly_controller.h"
#include "game/features/themes/screens/theme_background_screen_controller.h"
#include "game/features/themes/unlocks.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/theme_config.h"
#include "game/model/config/tile_config.h"
#include "game/model/modes/game_mode.h"
#include "game/model/player/game_model.h"
#include "game/screens/levelend/chapter_controllers.h"
#include "game/screens/levelend/level_end_screen_controller.h"
#include "game/screens/levelend/theme_unlock_screen_controller.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

using Veltrane::Services;

class LevelEndTest : public Testing::PlayerTest {
 protected:
  // Wins without solving any word, and returns when the main column of the level end has grown to
  // its size.
  void Win() {
    Board().BoardSceneController.CheatWinLevel();
    AwaitShown("Column");
  }
  bool IsShown(const std::string& path) {
    const Engine::SceneObject* object = TryFind("level_end/" + path);
    // A part that is still growing does not count as shown, since its scale has not yet reached 1.
    return object && object->IsActive() && object->Transform().LocalScale().X > 0.99f;
  }
  void AwaitShown(const std::string& path) {
    Await(path, [&] { return IsShown(path); });
    // The extra half second lets the rest of the animation end before a picture is taken or a
    // button tapped.
    Pass(0.5);
  }
  // Compares the text in the top bar with the gold in the model. The two differ from a win until
  // the coins have landed.
  bool CounterShowsWallet() {
    return TextOf("top_bar/Column/Bar/Coins/Amount") == Engine::ToText(Model().Currency["gold"]);
  }
  std::string Background() {
    const auto& picture = Find<Engine::RawImage>("theme_background/Theme").Picture;
    return picture ? picture->Name : "plain";
  }
  static GameConfig& Config() { return *Services::Get().Resolve<GameDataProxy>()->Config(); }
  /// The picture of the second or the third background, and so on.
  static std::string PictureOf(int theme) {
    // Themes are counted from 1 and the list from 0, so PictureOf(2) reads the entry at index 1. A
    // number beyond the list throws instead of reading past its end.
    return Config().ThemeCollectionConfigTabular->ThemeConfigList.Configs().at(theme - 1)->Background_bundle;
  }
  static constexpr const char* kPlay = "Column/Next/Play";
};

TEST_F(LevelEndTest, AChapterEndsWithAClaimThatCountsOnce) {
  Options.Mode = "CROSSED";
  OpenLevel(10);
  const std::int64_t gold = Model().Currency["gold"];
  Board().LevelModel = std::make_shared<LevelModel>(*Board().LevelModel);  // another variant, as after a failure
  // An amount of 77 is easy to recognise below, both in the wallet and on the label.
  Board().LevelModel->Reward = std::make_shared<Veltrane::CurrencySetReward>(Veltrane::CurrencySet{{"gold", 77}});
  Win();
  // The gold is in the wallet before anything is claimed, so leaving early cannot lose it.
  EXPECT_EQ(Model().Currency["gold"], gold + 77);
  KeepPicture("level_end_burst");
  AwaitShown("ChapterReward/Claim");
  KeepAtAllSizes("level_end_chapter");
  EXPECT_FALSE(IsShown(kPlay));
  // The counter still shows the old amount, as the coins have yet to be claimed.
  EXPECT_FALSE(CounterShowsWallet());
  EXPECT_EQ(TextOf("level_end/ChapterReward/Rewards"), "+77");

  // A flight of coins is added as a child of the level end, so the number of children tells how
  // many were started by the two taps.
  const std::size_t parts = Find("level_end").Transform().ChildCount();
  Tap("level_end/ChapterReward/Claim");
  Tap("level_end/ChapterReward/Claim");
  Pass(0.9);
  KeepPicture("level_end_coins");
  EXPECT_EQ(Find("level_end").Transform().ChildCount(), parts + 1);  // one flight

  AwaitShown(kPlay);
  KeepAtAllSizes("level_end");
  // Once the flight is over, the counter has caught up with the wallet.
  EXPECT_TRUE(CounterShowsWallet());
  EXPECT_EQ(TextOf("level_end/Column/Title/Label"), Localized("hud_level", {10}));
  EXPECT_EQ(TextOf("level_end/Column/Bars/Chapter/Count"), Localized("level_end_popup_complete_progress"));
  EXPECT_EQ(TextOf("level_end/Column/Bars/Theme/Count"), "1 / 12");
  EXPECT_EQ(TextOf("level_end/Column/Next/Play"), "[Play] " + Localized("level_end_next", {11}));
  PlayOn();
  EXPECT_EQ(Board().LevelModel->Level, 11);
}

TEST_F(LevelEndTest, NoButtonFlashesBeforeItGrows) {
  Options.Mode = "CROSSED";
  for (const auto& [level, reward] :
       {std::pair{3, "BackgroundReward/Claim"}, {10, "ChapterReward/Claim"}, {14, "TileReward/Panel/Skip"}}) {
    OpenLevel(level);
    Win();
    for (const std::string path : {reward, kPlay}) {
      // This waits for the object to be active and not for it to be shown, so the check below sees
      // the first frame in which the button exists.
      Await(path, [&] { return Find("level_end/" + path).IsActive(); });
      KeepPicture(Engine::Format("level_end_{0}_first_frame_of_{1}", level, path == kPlay ? "play" : "reward"));
      // A button that is switched on at full size before its animation begins would flash for one
      // frame.
      EXPECT_LT(Visibility(Find("level_end/" + path)), 0.1f) << path;
      AwaitShown(path);
      // The tap on the reward makes way for the play button, which is the second part to be looked
      // at.
      Tap("level_end/" + path);
    }
  }
}

TEST_F(LevelEndTest, ABackgroundIsClaimedOneSkinTakenOneSkippedAndTheLookStays) {
  OpenLevel(3);
  Win();
  AwaitShown("BackgroundReward/Claim");
  KeepAtAllSizes("level_end_background");
  // The new background is announced by its thumbnail but not put up until it is claimed.
  EXPECT_EQ(Background(), "plain");
  EXPECT_EQ(Find<Engine::Image>("level_end/Column/Bars/Theme/Frame/Thumbnail").Sprite->Picture->Name,
            PictureOf(2) + "_thumbnail");
  Tap("level_end/BackgroundReward/Claim");
  AwaitShown(kPlay);
  EXPECT_EQ(Background(), PictureOf(2));
  // With the background claimed, the bar starts again from nothing towards the next one.
  EXPECT_EQ(TextOf("level_end/Column/Bars/Theme/Count"), "0 / 6");

  const auto secondSkin = Config().TileRewardCollectionConfigTabular->TileRewardCollectionConfigTabular.Configs()[1];
  // The skin of level 5 is taken and that of level 14 refused, so the same skin must be worn after
  // both.
  for (const auto& [level, button] : {std::pair{5, "Ok"}, std::pair{14, "Skip"}}) {
    OpenLevel(level);
    Win();
    AwaitShown("TileReward/Panel/New");
    KeepAtAllSizes(std::string("level_end_tiles_") + button);
    EXPECT_TRUE(CounterShowsWallet());  // level 5 pays, though the mode has no chapters
    Tap(std::string("level_end/TileReward/Panel/") + button);
    // After Skip this tap comes too late and must not put the skin on after all; after Ok it is a
    // second tap that changes nothing.
    Tap("level_end/TileReward/Panel/Ok");
    AwaitShown(kPlay);
    EXPECT_EQ(Model().EquipTile.TileId, secondSkin->Id);
  }

  OpenLevel();
  // The levels won since have brought a third background, which has to be in place on the next
  // board.
  EXPECT_EQ(Background(), PictureOf(3));
  EXPECT_EQ(Model().EquipTile.TileId, secondSkin->Id);
  std::set<std::string> skins;  // of all faces that a tile can show
  // The true includes hidden faces, so a face with a wrong skin is found before play ever turns it
  // up.
  for (const auto* face : Board().LetterTiles()[0]->Host().GetComponentsInChildren<Engine::Image>(true)) {
    const std::string picture = face->Sprite ? face->Sprite->Name : "";
    // What stands before the mark is the name of the skin's bundle: from "a_SPR_TILE_b" it keeps
    // "a". Pictures without the mark are no tile faces and are passed over.
    if (const std::size_t end = picture.find("_SPR_TILE_"); end != picture.npos) skins.insert(picture.substr(0, end));
  }
  EXPECT_EQ(skins, std::set{secondSkin->Tile_bundle});
  EXPECT_TRUE(std::ranges::any_of(Board().LetterTiles(), [](const Tile* tile) {
    return tile->Label().Color == CustomTile::LetterColorHinted();
  })) << "a free letter could not be read";
  EXPECT_FALSE(TryFind("Spinner"));
}

TEST_F(LevelEndTest, WithoutBackgroundsAChaptersEndStillOffersItsTiles) {
  Options.Mode = "CROSSED";
  OpenLevel(5);
  // The feature is switched off after the level has opened, so the level end has to look at the
  // setting when it is won.
  Config().Globals.Set("CROSSED_PALLOMAR_theme_feature_enabled", false);
  Win();
  AwaitShown("ChapterReward/Claim");
  Tap("level_end/ChapterReward/Claim");
  // The step for the background is left out, and the skin follows directly on the chapter's coins.
  AwaitShown("TileReward/Panel/New");
  KeepAtAllSizes("level_end_no_background_tiles");
  Tap("level_end/TileReward/Panel/Ok");
  AwaitShown(kPlay);
  KeepAtAllSizes("level_end_no_background");
  PlayOn();
}

TEST_F(LevelEndTest, BackLeadsHomeFromTheMiddleOfAnyReward) {
  Options.Mode = "CROSSED";
  for (const auto& [level, part] : {std::pair{3, "BackgroundReward"}, {10, "ChapterReward"}, {14, "TileReward"}}) {
    OpenLevel(level);
    Win();
    AwaitShown(part);
    // For the chapter the coins are sent off first, so that home is reached while they are still
    // in the air.
    if (level == 10) {
      Pass(0.5);
      Tap("level_end/ChapterReward/Claim");
      Pass(0.5);
    }
    GoHome();
    Pass(2);
    EXPECT_EQ(Stack(), "theme_background top_bar home") << part;
    // The counter must be right at home even though the flight was cut short or never began.
    EXPECT_TRUE(CounterShowsWallet()) << part;
    // A background that was won but not claimed is kept as well, for at level 3 the player leaves
    // before the claim.
    EXPECT_NE(Background(), "plain");
  }
}

TEST_F(LevelEndTest, AMissingBackgroundLeavesThePreviousOneAndQuittingInAFlightIsClean) {
  OpenLevel(10);
  ThemeConfig missing;
  // No picture has this name, so loading it fails and leaves a problem in the log.
  missing.Background_bundle = "theme_nowhere";
  ThemeBackgroundScreenController::Find()->ShowTheme(&missing);
  Pass(0.5);
  EXPECT_FALSE(TakeProblems().empty());
  // The third background is the one that goes with level 10, and it has to stay up when its
  // successor cannot be loaded.
  EXPECT_EQ(Background(), PictureOf(3));
  EXPECT_TRUE(Find<Engine::RawImage>("theme_background/Theme").IsEnabled());
  EXPECT_FALSE(Find("theme_background/Theme").GetComponentInChildren<Engine::Image>());  // the spinner

  Win();
  // Quitting has to happen while the coins fly, so the test waits for the flight itself and not
  // for a fixed time.
  Await("the coins", [&] { return Find("level_end").GetComponentInChildren<CoinFlyController>(); });
  Quit();
}

/// For the eye: every background and skin at play and at the level end.
TEST_F(LevelEndTest, DISABLED_Pictures) {
  for (int skin = 1; const int level : {4, 11, 23, 38, 59, 79}) {
    Load();
    // The jump is saved by quitting, and the next load then shows home as a player at that level
    // would see it.
    Mode().CheatJumpLevel(level);
    Quit();
    Load();
    // The skins take turns from 1 to 5: the counter values 1 to 6 give the skins 2, 3, 4, 5, 1 and
    // 2.
    Model().EquipTile.TileId = Engine::ToText(skin++ % 5 + 1);
    Settle();
    Pass(1);
    KeepAtAllSizes(Engine::Format("look_home_{0:00}", level));
    Play();
    SolveWord(Board().GetRemainingWordsToFind()[0]->Word);
    Pass(2);
    // A solved word and a hint put tiles in different states into the same picture.
    Board().GiveHintTile();
    Pass(2);
    KeepAtAllSizes(Engine::Format("look_board_{0:00}", level));
    Win();
    AwaitShown(kPlay);
    KeepAtAllSizes(Engine::Format("look_end_{0:00}", level));
  }
}

TEST_F(LevelEndTest, TheChapterAndThemeScreensLeadBackAndTheBackKeyLeavesAFailure) {
  Options.Mode = "CROSSED";
  OpenLevel(10);
  Win();
  AwaitShown("ChapterReward/Claim");
  Tap("level_end/ChapterReward/Claim");
  AwaitShown(kPlay);
  // The address is kept to check below that the very same level end comes back, and not a new one
  // that looks like it.
  auto* levelEnd = &Find<LevelEndScreenController>("level_end");
  auto& screens = *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  for (const std::string name : {"chapter_end", "theme_unlock"}) {
    screens.PushAndShow(Veltrane::UIScreen::Load("screens/" + name));
    Settle();
    Pass(1);
    KeepAtAllSizes(name);
    Tap(name + "/Reward/Claim");
    Settle();
    EXPECT_EQ(screens.CurrentScreen(), levelEnd->UIScreen.Get()) << name;
  }
  PlayOn();

  Tap("top_bar/Column/Bar/Buttons/Settings");
  Settle();
  // The level fails while the settings lie over the board, so the failure has to wait its turn.
  Board().FailLevel();
  Pass(6);
  EXPECT_FALSE(TryFind("level_failed")) << "it waits for the settings";
  // The back key closes the settings, and that is what lets the failure appear.
  Type("<Escape>");
  Await("the failure", [&] { return TryFind("level_failed"); });
  Pass(1.2);
  KeepAtAllSizes("level_failed");
  // On the failure screen the same key gives up the level and leads home.
  Type("<Escape>");
  Settle();
  EXPECT_EQ(Stack(), "theme_background top_bar home");
}

}  // namespace
}  // namespace Zelkin
