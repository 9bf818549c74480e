// Taps and keys in the few frames in which screens change. Each of these once left the player without a way on.

#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"
#include "game/model/player/game_model.h"
#include "game/ui/hud/game_hud_controller.h"
#include "game/wordstack/screen/ws_screen_controller_base.h"
#include "tests/game/tutorials/tutorial_test.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

using HastyPlayerTest = Testing::BotTest;

TEST_F(HastyPlayerTest, TheShopDoesNotOpenWhileTheWheelHidesTheBarWithItsBackButton) {
  Options.Mode = "TRIVIA";
  Load();
  Settle();
  // The place is noted while the bar can still be seen; the second tap follows the first at once,
  // before the wheel has settled.
  const Engine::Vec2 coins = Middle("top_bar/Column/Bar/Coins");
  Tap("home/Column/Wheel");
  Tap(coins);
  Settle();
  EXPECT_EQ(FrontScreen(), "SpinningWheelPopup");
}

TEST_F(HastyPlayerTest, APrizeThatCoversTheShopTakesItsTap) {
  Options.Mode = "TRIVIA";
  Load();
  Model().Currency.Set("trivia_ticket", 1);
  // The button exists before it can be used, so its presence alone is not enough.
  PlayUntil("the spin", [&] { return TryFind("TriviaMainScreen/Skip") && Find("TriviaMainScreen/Skip").IsActive(); });
  Tap("top_bar/Column/Bar/Coins");
  Await("the prize", [&] { return TryFind("Reveal"); });
  // The prize lies over the shop without counting as the front screen.
  ASSERT_EQ(FrontScreen(), "ShopScreen");
  PlayUntil(
      "the way back", [] { return FrontScreen() == "TriviaMainScreen"; }, 10);
}

TEST_F(HastyPlayerTest, ABoardThatIsBeingLeftOpensNothingAndWhatTheGameOpensCanBeClosed) {
  ShowsTutorials = false;
  OpenLevel();
  Settle();
  const auto awaitHome = [&] {
    Await(
        "home", [] { return FrontScreen() == "home"; }, 2);
    Settle();
  };
  for (const char* button : {"Coins", "Buttons/Settings"}) {
    // Escape starts the way home, and the tap falls into that change. It must neither open
    // anything nor keep home from coming.
    Type("<Escape>");
    Tap(std::string("top_bar/Column/Bar/") + button);
    awaitHome();
    Play();
    Settle();
  }

  Type("<Escape>");
  // Unlike a tap, a call from the game does open the shop on a leaving board, and a single Escape
  // must then lead home.
  GameHudController::OpenShop();
  Pass(2);
  ASSERT_EQ(FrontScreen(), "ShopScreen");
  Type("<Escape>");
  awaitHome();
}

TEST_F(HastyPlayerTest, AScreenThatWasStillComingWhenTheWheelOpenedIsThereAfterwards) {
  ShowsTutorials = false;
  Options.Mode = "TRIVIA";
  Load();
  Settle();
  Tap("home/Column/Play");
  // Long enough for the trivia screen to be on its way, too short for it to have settled.
  Pass(0.1);
  SpinningWheelPopupController::Open(SpinningWheelTrackingOpenSource::LevelMap);
  Settle();
  ASSERT_EQ(FrontScreen(), "SpinningWheelPopup");
  Type("<Escape>");
  Settle();
  EXPECT_EQ(FrontScreen(), "TriviaMainScreen");
}

TEST_F(HastyPlayerTest, AShopThatCameOverATutorialCanBeLeft) {
  OpenLevel();
  Await("the tutorial", [] { return Testing::Tutorials().HasActive(); });
  GameHudController::OpenShop();
  Settle();
  ASSERT_EQ(FrontScreen(), "ShopScreen");
  Type("<Escape>");
  Settle();
  // The tutorial must still be showing its words, and the won level proves that it can be played
  // to its end.
  EXPECT_NE(Testing::TutorialWords(), "");
  WinLevels(1);
}

TEST_F(HastyPlayerTest, ATutorialWaitsForTheNextVisitWhenItsScreenIsLeaving) {
  Options.Mode = "STACKS";
  Load();
  PlayUntil("the heap", [] { return StackScreen(); });
  // Goes back at the very moment the screen has finished entering, so that a tutorial due then
  // meets a screen that is leaving.
  StackScreen()->OnGameTransitionInCompleteEvent += [] { StackScreen()->OnBackKey(); };
  Await("the home screen", [] { return !StackScreen(); });
  Pass(1);
  // The broken off visit must leave no trace, or the tutorial might count as seen and not come on
  // the next one.
  EXPECT_EQ(Testing::TutorialTraces(), "");
  PlayUntil("the tutorial", [] { return Testing::Tutorials().HasActive(); });
  WinLevels(1);
}

}  // namespace
}  // namespace Zelkin
