/*
 * Drives the screen manager through pushes, pops, hides and replacements and checks which screens
 * are left, which are visible and whether the lowest one still takes taps. Calls on the manager
 * may be made back to back; Settle lets them and their animations run out before the outcome is
 * compared. Stack lists the screens from the bottom up, with hidden ones in brackets, and Story
 * keeps the order of the events.
 */
#include "engine/files/resources.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/widgets/button.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/actions/ui_interaction_blocker.h"
#include "framework/ui/screens/canvas_extruder.h"
#include "framework/ui/screens/setup/ui_screen_manager_installer.h"
#include "tests/support/framework/screen_test.h"

namespace Veltrane {
namespace {

struct ScreenStackTest : Testing::ScreenTest {
  /// A full screen whose button counts its taps.
  UIScreen& OpenHome() {
    UIScreen& home = Open(Template("home", R"({ "use": "ui/screen", "/Column/Play": { "use": "ui/button" } })"));
    Find<Engine::Button>("home/Column/Play").Clicked += [this] { ++Taps; };
    return home;
  }
  // Sends a real tap and looks for a higher count, so a screen that is present but blocked or
  // covered gives false.
  bool HomeAnswers() {
    const int before = Taps;
    Tap("home/Column/Play");
    return Taps > before;
  }
  void BootInStackMode() {
    auto installer = std::make_shared<UIScreenManagerInstaller>();
    installer->Settings.ScreenManagerCanvasPrefab = Engine::Resources::Get().Load<Engine::SceneObject>("gui/root");
    installer->Settings.Mode = UIScreenManagerMode::Stack;
    Boot({}, {installer});
  }
  void Record(Engine::Event<UIScreen&>& event, const std::string& what) {
    // Names are cut to four letters to drop the suffix of the clone, so a popup appears as popu.
    // The text is captured by value because the handler outlives this call.
    event += [this, what](UIScreen& screen) { Story += screen.Host().Name.substr(0, 4) + ":" + what + " "; };
  }
  void RecordAll() {
    Record(Screens().CreatedScreen, "created");
    Record(Screens().ShowScreen, "show");
    Record(Screens().ShownScreen, "shown");
    Record(Screens().HideScreen, "hide");
    Record(Screens().HiddenScreen, "hidden");
    Record(Screens().RemovedScreen, "removed");
  }

  int Taps = 0;
  std::string Story;
};

TEST_F(ScreenStackTest, APopupCoversAndUncoversTheScreenBelow) {
  Boot();
  UIScreen& home = OpenHome();
  EXPECT_EQ(home.Host().Name, "home(Clone) (1)");
  RecordAll();
  Record(home.Covered, "covered");
  Record(home.Uncovered, "uncovered");
  // The callback runs before the popup is on the stack and before its created event, so Story
  // begins with home alone. The second tap on Close must change nothing: hide, hidden and removed
  // appear once. Home is uncovered as soon as the hiding starts, not when it ends.
  const Engine::Ref popup = &Open("ui/popup", [&](UIScreen&) { Story += Stack() + " "; });
  EXPECT_FALSE(home.InteractionsEnabled());
  EXPECT_EQ(Find<Engine::CanvasGroup>("popup").Alpha, 1);
  Tap("popup/Panel/Close");
  Tap("popup/Panel/Close");
  Settle();
  EXPECT_EQ(Story,
            "home popu:created home:covered popu:show popu:shown popu:hide home:uncovered popu:hidden popu:removed ");
  EXPECT_FALSE(popup);
  EXPECT_TRUE(HomeAnswers());
}

TEST_F(ScreenStackTest, AScreenHiddenWhileItComesIsNeverShownAndCanComeAgain) {
  Boot();
  RecordAll();
  Screens().PushAndShow(Template("card", R"({ "use": "ui/popup",
    "/In.GlidewerkAnimableScreen": { "enableInteractionsWhilePlaying": true } })"));
  // No frame passes between the push and this call, so the shown event never comes. The screen is
  // hidden but not removed, which lets ShowTop bring it back, and its alpha and scale must return
  // to 1 after the broken animation.
  Screens().HideTop(false, false);
  Settle();
  EXPECT_EQ(std::exchange(Story, ""), "card:created card:show card:hide card:hidden ");
  Screens().ShowTop(true);
  Frames(3);
  EXPECT_EQ(Story, "card:show card:shown ");
  EXPECT_EQ(Find<Engine::CanvasGroup>("card").Alpha, 1);
  EXPECT_EQ(Find("card/Panel").Transform().LocalScale().X, 1);
}

TEST_F(ScreenStackTest, AFloatingBarIsNeverTheTop) {
  Boot();
  Open(Template("ground", R"({ "use": "ui/screen" })"));
  UIScreen& home = OpenHome();
  Open(Template("bar", R"({ "use": "ui/screen", "UIScreen": { "floats": true } })"));
  EXPECT_EQ(Screens().TopScreen(), &home);
  EXPECT_EQ(Screens().CurrentScreen(), &home);
  EXPECT_TRUE(HomeAnswers());
  // The bar was pushed last, yet the replacement takes the place of home, the highest screen that
  // does not float. From here on the reference to home must not be used.
  Screens().Replace(Template("board", R"({ "use": "ui/screen" })"), false, false);
  Settle();
  EXPECT_EQ(Stack(), "ground bar board");
  UIScreenManagerExtension::HideTopAndShowNewTopScreen(&Screens(), true, true, true);
  Settle();
  EXPECT_EQ(Stack(), "ground bar");
}

TEST_F(ScreenStackTest, TheWholeStackIsHiddenReplacedAndPopped) {
  Boot();
  UIScreen& ground = Open(Template("ground", R"({ "use": "ui/screen" })"));
  OpenHome();
  Open("ui/popup");
  EXPECT_EQ(Screens().GetScreenFromStack(2), &ground);
  EXPECT_EQ(Screens().GetScreenFromStack(3), nullptr);
  const UIScreen* board = Template("board", R"({ "use": "ui/screen" })");
  // The order of the steps matters, as each starts from the stack the one before it left. Where a
  // comma joins two calls, the second is made before the first has settled. HideAllExceptTop also
  // removes screens that were hidden already.
  const std::pair<std::function<void()>, const char*> steps[] = {
      {[&] { UIScreenManagerExtension::ReplaceShowNewTopScreenFirst(&Screens(), board, false, false, true, {}); },
       "ground home board"},
      {[] { Screens().HideAll(false, false); }, "[ground] [home] [board]"},
      {[&] { Screens().Show(&ground), Screens().ShowTopHideAll(false, false); }, "[ground] [home] board"},
      {[] { Screens().HideAllExceptTop(true, true); }, "board"},
      {[&] { Screens().PushAndShow(board), Screens().PopAll(); }, ""}};
  for (const auto& [step, stack] : steps) {
    step();
    Settle();
    EXPECT_EQ(Stack(), stack);
  }
  OpenHome();
  EXPECT_TRUE(HomeAnswers());
}

TEST_F(ScreenStackTest, ATaggedObjectTakesADepthAmongTheScreens) {
  BootInStackMode();
  Open(Template("ground", R"({ "use": "ui/screen" })"));
  Engine::SceneObject::New("Plain", &Find("Screens").Transform());
  auto& tagged = Engine::SceneObject::New("Model", &Find("Screens").Transform()).AddComponent<UI3DTag>();
  // Depth goes down by 500 per place: ground is at 0, the tagged object at -500 and home at -1000.
  // The plain object takes no place, otherwise home would lie deeper.
  EXPECT_EQ(OpenHome().Transform().LocalPosition().Z, -1000);
  EXPECT_EQ(tagged.Transform().LocalPosition().Z, -500);
}

TEST_F(ScreenStackTest, TheScreenBeneathAnswersAfterAPushThatLeadsNowhere) {
  Boot();
  OpenHome();
  const UIScreen* popup = UIScreen::Load("ui/popup");
  // Each entry holds the number of problems it should report and the attempt itself. Whatever
  // fails, the loop below expects home alone on the stack and a single child under the manager, so
  // a failed screen may not leave its object behind.
  const std::vector<std::pair<std::size_t, std::function<void()>>> problemsAndAttempts = {
      {1, [&] { EXPECT_THROW(Screens().Replace(UIScreen::Load("nowhere"), true, true), std::invalid_argument); }},
      {1, [&] { EXPECT_THROW(Screens().Push(UIScreen::Load("ui/button")), std::invalid_argument); }},
      {1, [&] { Screens().PushAndShow(Template("bare", R"({ "UIScreen": {} })")); }},
      {1, [&] { Screens().PushAndShow(popup, false, [](UIScreen&) { throw std::runtime_error("no data"); }); }},
      {0, [&] { Screens().Push(popup), Screens().Pop(); }},
      {0, [&] { Screens().PushScreenOperation([] { Screens().ClearScreenOperations(); }), Screens().Push(popup); }},
      {0, [&] { Engine::Destroy(&Open(popup).Host()); }},
      {1, [&] { Screens().PushAndShowHideAll(Template("bare", R"({ "UIScreen": {} })"), true, true); }},
      {1, [&] {
         // Here home is hidden as well when the replacement fails, so it must also be shown again
         // to take the tap.
         Open(popup);
         Screens().HideAll(true, false);
         Settle();
         Screens().Replace(Template("bare", R"({ "UIScreen": {} })"), true, true);
       }}};
  for (const auto& [problems, attempt] : problemsAndAttempts) {
    attempt();
    Settle();
    EXPECT_EQ(TakeProblems().size(), problems);
    EXPECT_EQ(Stack(), "home");
    EXPECT_EQ(Find("Screens").Transform().ChildCount(), 1u);
    EXPECT_TRUE(HomeAnswers());
  }
}

TEST_F(ScreenStackTest, NothingWaitsForAnAnimationThatDoesNotExist) {
  Boot();
  // One animation has no tweens and the other loops without end; waiting for either would keep the
  // screen from ever taking input.
  for (const char* tweens : {R"({ "tweens": [] })", R"({ "field": "scale", "from": 0, "loops": -1 })"}) {
    const UIScreen& screen =
        Open(Template("odd", std::string(R"({ "use": "ui/screen", "/In.TweenAnimation": )") + tweens + "}"));
    EXPECT_TRUE(screen.InteractionsEnabled());
  }
  Screens().PushAndShow(Template("skipped", R"({ "use": "ui/screen", "/In.TweenAnimation": {
      "field": "rotation", "to": 360, "loops": -1, "ease": "Linear" } })"),
                        true);
  Settle();
  const float angle = Find("skipped/In").Transform().LocalAngles().Z;
  Pass(0.1);
  EXPECT_NE(Find("skipped/In").Transform().LocalAngles().Z, angle) << "it goes on turning";
}

TEST_F(ScreenStackTest, StackModeRestoresLivingScreensAndDropsDestroyedOnes) {
  BootInStackMode();
  UIScreen& ground = Open(Template("ground", R"({ "use": "ui/screen" })"));
  UIScreen& home = OpenHome();
  EXPECT_EQ(home.Transform().LocalPosition().Z, -500);
  EXPECT_THROW(Screens().Hide(&home, true, true), std::logic_error);
  Open("ui/popup");
  // Neither call waits for the other to settle, and together they must cost the stack the popup
  // alone and leave home visible.
  Screens().Pop();
  Screens().HideTop(true, false);
  Settle();
  EXPECT_EQ(Stack(), "ground home");
  EXPECT_TRUE(HomeAnswers());
  Screens().PushAndShowHideAll(UIScreen::Load("ui/popup"), true, true);
  Settle();
  EXPECT_EQ(Stack(), "[ground] [home] popup");
  // Ground is destroyed while hidden, so the pop has only home to bring back and the size falls to
  // 1.
  Engine::Destroy(&ground.Host());
  Screens().Pop();
  Settle();
  EXPECT_EQ(Stack(), "home");
  EXPECT_EQ(Screens().StackSize(), 1);
  EXPECT_TRUE(HomeAnswers());
}

TEST_F(ScreenStackTest, StackModeShowsWhatADestroyedScreenHidAfterTheNextPop) {
  BootInStackMode();
  OpenHome();
  Screens().PushAndShowHideAll(Template("board", R"({ "use": "ui/screen" })"), true, true);
  Settle();
  Open("ui/popup");
  Open(Template("bar", R"({ "use": "ui/screen", "UIScreen": { "floats": true } })"));
  // The board had hidden home and takes that knowledge with it, but home stays hidden until the
  // next pop. That pop passes over the floating bar and removes the popup.
  Engine::Destroy(&Find("board"));
  Settle();
  EXPECT_EQ(Stack(), "[home] popup bar");
  Screens().Pop();
  Settle();
  EXPECT_EQ(Stack(), "home bar");
  EXPECT_TRUE(HomeAnswers());
}

TEST_F(ScreenStackTest, TheBlockerStopsTouchesForAWhile) {
  Boot();
  OpenHome();
  Services::Get().Resolve<IUIInteractionBlocker>()->SetEnabledFor(true, 0.3f);
  EXPECT_FALSE(HomeAnswers());
  Pass(0.3);
  EXPECT_TRUE(HomeAnswers());
}

TEST_F(ScreenStackTest, TheNextScenesManagerTakesOver) {
  Boot();
  const Engine::Ref home = &OpenHome();
  Record(home->Remove, "removed");
  // Adding a second manager is enough: the screens of the first are removed, and Open works with
  // the new one.
  Engine::SceneObject::New("Next").AddComponent<UIScreenManager>();
  Open("ui/popup");
  EXPECT_FALSE(home);
  EXPECT_EQ(Story, "home:removed ");
  EXPECT_EQ(Stack(), "popup");
}

}  // namespace
}  // namespace Veltrane
