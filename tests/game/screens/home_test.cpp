/*
 * Drives the home screen and the popups above it by taps and the back key, and checks which
 * screens are open, what is heard and what is drawn. The fixture loads the game and remembers the
 * stack of screens as text, and most tests end by comparing the stack with it. Animations take
 * time, so a test lets the game settle before it looks, or deliberately acts in the middle of one.
 * Sounds and problems are taken out when read, which is why they are often emptied just before the
 * step in question.
 */
#include "engine/draw/render/view.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "engine/sound/sounds.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "framework/ui/messages/confirmation_popup.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/extras/simple_screens.h"
#include "game/extras/types.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/ui/navigation/back_button_manager.h"
#include "game/ui/popups/confirmation_popup_controller.h"
#include "tests/support/game/game_test.h"

namespace Zelkin {
namespace {

using Veltrane::Services;
using Veltrane::UIScreen;

struct HomeTest : Testing::GameTest {
  HomeTest() {
    RegisterExtras();
    Load();
    Settle();
    // The names of the open screens are joined by spaces with the topmost last, so a test expects
    // a popup by adding its name to this text.
    AtHome = Stack();
  }
  static Veltrane::IUIScreenManager& Screens() { return *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager(); }
  void Back() { Type("<Escape>"); }
  // Opens a question whose two answers are merely counted, so a test can tell a double answer from
  // a single one.
  void Ask() {
    ConfirmationPopupController::SpawnPopup([this](UIScreen& screen) {
      screen.Host()
          .GetComponent<ConfirmationPopupController>()
          ->SetTitleAndDescriptionValues("Start again?", "The words that you found in this level are lost.")
          .SetConfirmationCallback([this] { ++Confirmed; })
          .SetCancelCallback([this] { ++Cancelled; })
          .SetRedConfirmButton();
    });
    Settle();
  }
  // Beyond the last level there is no board to open, so the play button shows the coming_soon
  // popup instead.
  void ReachTheLastLevel() {
    IGameMode& mode = *Services::Get().Resolve<GameModeManager>()->GameMode();
    mode.CheatJumpLevel(mode.MaxLevel());
  }

  std::string AtHome;
  int Confirmed = 0, Cancelled = 0;
};

TEST_F(HomeTest, APopupIsHeardAndCanBeClosedInAVeryNarrowWindow) {
  Engine::View::Get().Resize(150, 480);
  Frames(3);
  // Sounds from the launch are thrown away, so that the count below belongs to the popup.
  Engine::Sounds::Get().TakePlayed();
  Tap("Buttons/Settings");
  Settle();
  ASSERT_EQ(Stack(), AtHome + " settings");
  EXPECT_EQ(std::ranges::count(Engine::Sounds::Get().TakePlayed(), "ui_popup_in"), 1);
  // The button has to lie inside the window, which is 150 wide, or nobody could close the popup.
  EXPECT_LT(Middle("settings/Panel/Close").X, 150);
  Tap("settings/Panel/Close");
  Settle();
  EXPECT_EQ(Stack(), AtHome);

  Engine::Sounds::Get().TakePlayed();
  Ask();  // it is shown without an animation to wait for
  EXPECT_EQ(std::ranges::count(Engine::Sounds::Get().TakePlayed(), "ui_popup_in"), 1);
}

TEST_F(HomeTest, TheLaunchHasNoBlackFrameAndEndsOnAVisiblePlayButton) {
  const auto colorAt = [](Engine::Vec2 place) {
    return Engine::View::Get().Capture()->Pixel(static_cast<int>(place.X), static_cast<int>(place.Y));
  };
  // The fixture has already gone through a launch, so the game is started again to watch it frame
  // by frame.
  Start();
  for (int frame = 1; frame <= 20; ++frame) {
    Frames();
    // The green of a pixel near the corner stands for the whole background; black would have none.
    EXPECT_GT(colorAt({5, 5}).G, 0.1f) << "frame " << frame;
  }
  Pass(1);
  const Engine::Vec2 disc = Middle("home/Column/Play/Face/Disc/Icon");
  const Engine::Color shown = colorAt(disc);
  // The button is hidden and the same pixel read again. Only if the colour changes was the button
  // really drawn there, and not just present in the scene.
  Find("home/Column/Play").SetActive(false);
  Frames();
  EXPECT_NE(colorAt(disc), shown);
}

TEST_F(HomeTest, TheBackKeyAsksBeforeLeaving) {
  EXPECT_TRUE(AtHome.starts_with("theme_background home")) << AtHome;
  EXPECT_EQ(TextOf("home/Column/Play/Face/Label"), "PLAY\nLevel 1");
  Pass(0.6);
  KeepAtAllSizes("home");
  Back();
  Pass(0.4);
  // The second press comes soon after the first and must neither open another question nor close
  // this one.
  Back();
  Settle();
  EXPECT_EQ(Stack(), AtHome + " ConfirmationPopup");
  EXPECT_FALSE(Find("ConfirmationPopup/Panel/Close").IsActive()) << "\"No\" closes it";
  KeepAtAllSizes("exit_question");
  // Second is the answer that stays in the game, and Confirm the one that leaves it.
  Tap("ConfirmationPopup/Panel/Two/Second");
  Settle();
  EXPECT_EQ(Stack(), AtHome);
  EXPECT_FALSE(Loop->IsQuitting());

  Back();
  Settle();
  Tap("ConfirmationPopup/Panel/Two/Confirm");
  EXPECT_TRUE(Loop->IsQuitting());
}

TEST_F(HomeTest, ADoubleTapOnPlayOpensOneBoardInPlaceOfHomeAndBackLeadsHome) {
  const int count = Screens().StackSize();
  // The place is worked out once, because the button may be gone by the second tap.
  const Engine::Vec2 play = Middle("home/Column/Play");
  Tap(play);
  Tap(play);
  Settle();
  EXPECT_FALSE(TryFind("home")) << Stack();
  // The board replaces home instead of lying on top of it, so the stack is as high as before.
  EXPECT_EQ(Screens().StackSize(), count) << Stack();
  Back();
  ASSERT_TRUE(PassUntil([&] { return TryFind("home"); }, 5)) << Stack();
  Settle();
  EXPECT_EQ(Screens().StackSize(), count) << Stack();
}

TEST_F(HomeTest, AConfirmationTakesOneAnswerAndShieldsHome) {
  Ask();
  Pass(0.3);
  KeepAtAllSizes("confirmation");
  // This tap falls on the button behind the question. Had it gone through, a board would have
  // taken the place of home by the end.
  Tap("home/Column/Play");
  Screens().PushScreenOperation([] {});  // keeps it open for a second tap
  Screens().PushScreenOperation([] {});
  Tap("ConfirmationPopup/Panel/One/Confirm");
  Tap("ConfirmationPopup/Panel/One/Confirm");
  Settle();
  Ask();
  Tap("ConfirmationPopup/Panel/Close");
  Settle();
  // The two taps on Confirm count once, and closing the second question counts as a cancel.
  EXPECT_EQ(std::pair(Confirmed, Cancelled), std::pair(1, 1));
  EXPECT_EQ(Stack(), AtHome);
}

TEST_F(HomeTest, TapsAndTheBackKeyAtEveryMomentOfAPopupLeaveHomeAlive) {
  ReachTheLastLevel();
  const Engine::Vec2 play = Middle("home/Column/Play");
  // The delays run from 0 to 21 frames in steps of 3, with half of that before the second press:
  // for a delay of 9 the back key comes after 9 frames and again after 4 more. This reaches the
  // popup while it opens, stands and closes.
  for (int delay = 0; delay < 24; delay += 3) {
    SCOPED_TRACE(delay);
    Tap(play);
    Tap(play);
    Frames(delay);
    Back();
    // Whether the popup is there at this moment depends on the delay, so its absence is no
    // failure.
    if (TryFind("coming_soon")) Tap("coming_soon/Panel/Ok");
    Frames(delay / 2);
    Back();
    Settle();
    if (TryFind("coming_soon")) Tap("coming_soon/Panel/Ok");
    // The last press may have raised the question about leaving; Second answers it without
    // quitting the game.
    if (TryFind("ConfirmationPopup")) Tap("ConfirmationPopup/Panel/Two/Second");
    Settle();
    ASSERT_EQ(Stack(), AtHome);
    // A popup that was interrupted must not leave home on view but deaf to taps.
    ASSERT_TRUE(Screens().CurrentScreen()->InteractionsEnabled());
  }
  ExpectOnlyRefusedBackKeys();
  Tap(play);
  Settle();
  EXPECT_EQ(Stack(), AtHome + " coming_soon");
  KeepAtAllSizes("coming_soon");
}

TEST_F(HomeTest, TheBackKeyClosesOtherScreensUnlessItIsLockedAndNeverLeavesABareBackground) {
  auto& back = *Services::Get().Resolve<BackButtonManager>();
  Screens().PushAndShow(UIScreen::Load("screens/support_confirmation"));
  Settle();
  // Two locks are set to show that the refusal names all the holders, in the order in which they
  // came.
  back.AddLock("A");
  back.AddLock("B");
  Back();
  EXPECT_NE(TakeProblems().at(0).find("the following lockers: [A, B]"), std::string::npos);
  back.RemoveLock("A");
  back.RemoveLock("B");
  Back();
  Settle();
  EXPECT_EQ(Stack(), AtHome);

  // Home is replaced here and not covered, so going back has to open a new one rather than uncover
  // the old.
  Screens().Replace(UIScreen::Load("ui/screen"), true, true);
  Settle();
  Back();
  Settle();
  EXPECT_TRUE(Stack().ends_with("home")) << Stack();
}

TEST_F(HomeTest, GoingBackIsHeardOnceIfItClosesSomething) {
  Veltrane::ConfirmationPopup::Data question;
  // Opens a screen, presses the back key twice and counts the closing sounds. The question is
  // captured by reference, so a change to it between two calls reaches the next popup.
  const auto closingsHeard = [&](const char* screen) {
    Screens().PushAndShow(UIScreen::Load(screen), false, [&](UIScreen& created) {
      if (auto* popup = created.Host().GetComponent<Veltrane::ConfirmationPopup>()) popup->Init(question);
    });
    Settle();
    Engine::Sounds::Get().TakePlayed();
    // The second press comes while the screen is already closing, and must not be heard again.
    Type("<Escape><Escape>");
    Settle();
    return std::ranges::count(Engine::Sounds::Get().TakePlayed(), "btn_close");
  };
  for (const char* screen : {"screens/support_confirmation", "screens/coming_soon", "screens/shop/buy_popup",
                             "economy/rewards_received", "ads/card", "gui/two_button_popup"}) {
    EXPECT_EQ(closingsHeard(screen), 1) << screen;
    EXPECT_EQ(Stack(), AtHome);
  }
  ExpectOnlyRefusedBackKeys();

  // A question that insists on an answer ignores the back key: it stays open and makes no closing
  // sound.
  question.AllowCloseWithBackground = false;
  EXPECT_EQ(closingsHeard("gui/two_button_popup"), 0);
  EXPECT_EQ(Stack(), AtHome + " two_button_popup");
}

TEST_F(HomeTest, AButtonThatClosesAPopupIsHeardOnce) {
  constexpr const char* kNotEnough = "screens/shop/insufficient_currency_popup";
  // The first pair gives its type to the list, which lets the others be written in plain braces.
  for (const auto& [popup, button] : {std::pair("screens/settings", "Panel/Close"),
                                      {"screens/BonusWord/BonusWordPopup", "Panel/Close"},
                                      {"profile/edit_popup", "Panel/Close"},
                                      {kNotEnough, "Panel/Close"},
                                      {kNotEnough, "Panel/Confirm"}}) {
    Screens().PushAndShow(UIScreen::Load(popup));
    Settle();
    Engine::Sounds::Get().TakePlayed();
    Tap(button);
    Settle();
    // The whole list is compared, so a closing sound on top of the click would fail as well.
    EXPECT_EQ(Engine::Sounds::Get().TakePlayed(), std::vector<std::string>{"ui_button_click"}) << popup << button;
    EXPECT_EQ(Stack(), AtHome);
  }
}

TEST_F(HomeTest, ATemplateCanOpenScreensAndCloseTheCurrentOne) {
  // The screen is put together from JSON alone. Its second component opens the question as soon as
  // the screen starts.
  const auto opener =
      Engine::ReadTemplate("opener", Engine::Json::Parse(R"({ "use": "ui/screen", "WSShopController": {},
      "ScreenToLoadOnStart": { "screens": ["ConfirmationPopup"] } })"));
  Screens().PushAndShow(opener->GetComponent<UIScreen>(), true);
  Frames(10);
  Settle();
  EXPECT_EQ(Stack(), AtHome + " opener ConfirmationPopup");
  // The controller sits on the lower screen, yet it closes the one on top, so the opener itself
  // remains.
  Find<WSShopController>("opener").OnPressClose();
  Settle();
  EXPECT_EQ(Stack(), AtHome + " opener");
}

TEST_F(HomeTest, ASplashClosesItselfAndARestartOpensHomeAnew) {
  const auto splash =
      Engine::ReadTemplate("splash", Engine::Json::Parse(R"({ "use": "ui/screen", "SplashScreenController": {} })"));
  // Nothing is tapped here; the splash has to go away by itself.
  Screens().PushAndShow(splash->GetComponent<UIScreen>(), true);
  Settle();
  EXPECT_EQ(Stack(), AtHome);
  // A question is left open on purpose, to show that it does not survive the restart.
  Ask();
  Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
  FinishLoading();
  Settle();
  EXPECT_EQ(Stack(), AtHome);
}

}  // namespace
}  // namespace Zelkin
