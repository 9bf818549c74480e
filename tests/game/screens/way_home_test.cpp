/*
 * Leaves a level, unfinished or won, by the back key or by the top bar's button, and expects to
 * reach home in each mode. Screens may lie on the way, so one step is repeated until home is in
 * front, and each step also checks the closing sound.
 */
#include "engine/sound/sounds.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

using WayHomeTest = Testing::EveryModeTest;

TEST_P(WayHomeTest, TheBackKeyAndTheTopBarsButtonLeadHomeFromTheLevelAndItsEnd) {
  ShowsTutorials = false;
  Load();
  for (const bool isWon : {false, true}) {
    for (const bool isKey : {true, false}) {
      SCOPED_TRACE(Engine::Format("{0} {1}", isWon, isKey));
      EnterLevel();
      const std::string level = FrontScreen();
      if (isWon) {
        WinLevels(1);
        Await("the level's end", [&] { return FrontScreen() != level; });
        Pass(1);
      }
      Await("home", [&] {  // an event's screen lies on the way, and refuses to close while it gives a prize
        const std::string left = FrontScreen();
        bool isHeard = !left.starts_with("BoardMain") && left != "TriviaBoard";
        // Drops earlier sounds, so the count below covers this step alone.
        Engine::Sounds::Get().TakePlayed();
        if (isKey) {
          // Two keys at once may still sound only once.
          Type("<Escape><Escape>");
        } else if (left == "RewardFeedbackPopup" || TapAny({"Continue"})) {  // popups that cover the bar
          isHeard = false;
        } else {
          Tap("top_bar/Column/Bar/Buttons/Back");
        }
        Pass(1);
        // One sound if the screen has gone and was one that sounds, otherwise none.
        EXPECT_EQ(std::ranges::count(Engine::Sounds::Get().TakePlayed(), "btn_close"),
                  isHeard && Stack().find(left) == std::string::npos)
            << left;
        return FrontScreen() == "home";
      });
      Settle();
      ExpectOnlyRefusedBackKeys();
      EXPECT_EQ(Stack(), "theme_background top_bar home");
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Modes, WayHomeTest, testing::Values("CROSSED", "SEARCH", "STACKS", "TRIVIA"),
                         Testing::ModeName);

}  // namespace
}  // namespace Zelkin
