#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/economy/models/reward.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/model/player/game_model.h"
#include "game/modes/game_mode.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

class LevelEndTest : public Testing::PlayerTest {
 protected:
  void Win() {
    Board().BoardSceneController.CheatWinLevel();
    AwaitShown("Column");
  }
  bool IsShown(const std::string& path) {
    const Engine::SceneObject* object = TryFind("level_end/" + path);
    return object && object->IsActive() && object->Transform().LocalScale().X > 0.99f;
  }
  void AwaitShown(const std::string& path) {
    Await(path, [&] { return IsShown(path); });
    Pass(0.5);
  }
  std::string TextOf(const std::string& path) { return Find<Engine::Label>(path).Text(); }
  bool CounterShowsWallet() {
    return TextOf("top_bar/Column/Bar/Coins/Amount") == Engine::ToText(Model().Currency["gold"]);
  }
  std::string Background() {
    const auto& picture = Find<Engine::RawImage>("theme_background/Theme").Picture;
    return picture ? picture->Name : "plain";
  }
  static constexpr const char* kPlay = "Column/Next/Play";
};

TEST_F(LevelEndTest, AChapterEndsWithAClaimThatCountsOnce) {
  Options.Mode = "CROSSED";
  OpenLevel(10);
  Win();
  KeepPicture("level_end_burst");
  AwaitShown("ChapterReward/Claim");
  KeepAtAllSizes("level_end_chapter");
  EXPECT_FALSE(IsShown(kPlay));
  EXPECT_FALSE(CounterShowsWallet());
  EXPECT_EQ(Find("level_end/ChapterReward/Rewards")
                .Transform()
                .Child(0)
                .Find("Amount")
                ->Host()
                .GetComponent<Engine::Label>()
                ->Text(),
            Engine::Format("+{0}", Mode().RewardOf(10)->Currency["gold"]));

  const std::size_t parts = Find("level_end").Transform().ChildCount();
  Tap("level_end/ChapterReward/Claim");
  Tap("level_end/ChapterReward/Claim");
  Pass(0.9);
  KeepPicture("level_end_coins");
  EXPECT_EQ(Find("level_end").Transform().ChildCount(), parts + 1);  // one flight

  AwaitShown(kPlay);
  KeepAtAllSizes("level_end");
  EXPECT_TRUE(CounterShowsWallet());
  EXPECT_EQ(TextOf("level_end/Column/Title/Label") + ", " + TextOf("level_end/Column/Bars/Chapter/Count") + ", " +
                TextOf("level_end/Column/Bars/Theme/Count") + ", " + TextOf("level_end/Column/Next/Play/Face/Label"),
            "Level 10, Complete!, 1 / 12, Level 11");
  PlayOn();
  EXPECT_EQ(Board().LevelModel->Level, 11);
}

TEST_F(LevelEndTest, ABackgroundIsClaimedOneSkinTakenOneSkippedAndTheLookStays) {
  OpenLevel(3);
  Win();
  AwaitShown("BackgroundReward/Claim");
  KeepAtAllSizes("level_end_background");
  EXPECT_EQ(Background(), "plain");
  EXPECT_EQ(Find<Engine::Image>("level_end/Column/Bars/Theme/Frame/Thumbnail").Sprite->Picture->Name,
            "theme_meadow_thumbnail");
  Tap("level_end/BackgroundReward/Claim");
  AwaitShown(kPlay);
  EXPECT_EQ(Background(), "theme_meadow");
  EXPECT_EQ(TextOf("level_end/Column/Bars/Theme/Count"), "0 / 6");

  for (const auto& [level, button] : {std::pair{5, "Ok"}, std::pair{14, "Skip"}}) {
    OpenLevel(level);
    Win();
    AwaitShown("TileReward/Panel/New");
    KeepAtAllSizes(std::string("level_end_tiles_") + button);
    EXPECT_TRUE(CounterShowsWallet());  // level 5 pays, though the mode has no chapters
    Tap(std::string("level_end/TileReward/Panel/") + button);
    Tap("level_end/TileReward/Panel/Ok");
    AwaitShown(kPlay);
    EXPECT_EQ(Model().EquipTile.TileId, "2");
  }

  OpenLevel();
  EXPECT_EQ(Background(), "theme_coast");
  EXPECT_EQ(Model().EquipTile.TileId, "2");
  EXPECT_FALSE(TryFind("Spinner"));
}

TEST_F(LevelEndTest, BackLeadsHomeFromTheMiddleOfAnyReward) {
  Options.Mode = "CROSSED";
  for (const auto& [level, part] : {std::pair{3, "BackgroundReward"}, {10, "ChapterReward"}, {14, "TileReward"}}) {
    OpenLevel(level);
    Win();
    AwaitShown(part);
    if (level == 10) {
      Pass(0.5);
      Tap("level_end/ChapterReward/Claim");
      Pass(0.5);
    }
    GoHome();
    Pass(2);
    EXPECT_EQ(Stack(), "theme_background top_bar home") << part;
    EXPECT_TRUE(CounterShowsWallet()) << part;
    EXPECT_NE(Background(), "plain");
  }
}

}  // namespace
}  // namespace Zelkin
