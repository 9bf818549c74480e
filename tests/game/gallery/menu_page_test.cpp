/*
 * Runs the swiping menu with its button bar inside a loaded game, where a sample screen replaces
 * home. Tests send drags, flicks, taps and game events, then let the menu come to rest and check
 * that pages, buttons, icons and marker agree on the same page. The pages are Shop, Play and
 * Stars, numbered from 0, and the menu starts on Play.
 */
#include "engine/draw/render/view.h"
#include "engine/files/file.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "engine/ui/layout/layout_element.h"
#include "framework/core/services/services.h"
#include "framework/extras/menu/portrait_menu_control.h"
#include "framework/extras/menu/snapping_scroll_rect.h"
#include "framework/extras/types.h"
#include "framework/social/presence/component/mock_user_presence_manager.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/ui/widgets/tab_group_control.h"
#include "game/ui/hud/top_bar_screen_controller.h"
#include "tests/support/game/game_test.h"

namespace Zelkin {
namespace {

using namespace Veltrane;
using Engine::Vec2;

/// The sample menu in the place of home and the top bar, with the game's own shop.
struct MenuPageTest : Testing::GameTest {
  MenuPageTest() {
    // Has to come before the sample is read, since its JSON names component types.
    Veltrane::RegisterExtras();
    Load();
    Settle();
    UIScreenManagerExtension::CloseScreenOf(*TopBarScreenController::Find(), true);
    Show(SampleText());
  }

  static std::string SampleText() {
    return Engine::ReadFile(Engine::Paths::Content() / "../tests/game/gallery/menu_page.json").value();
  }
  void Show(const std::string& text) {
    Sample = Engine::ReadTemplate("menu", Engine::Json::Parse(text));
    // Sample holds a share in the object whose screen component goes to the manager. The frames
    // after it give the layout time to take its final sizes.
    UIScreenManagerHandler::ResolveUIScreenManager()->Replace(Sample->GetComponent<UIScreen>(), true, true);
    Settle();
    Frames(3);
  }

  static IGameEventDispatcher& Events() { return *Services::Get().Resolve<IGameEventDispatcher>(); }
  /// On a line across the screen, in shares of its width.
  static Vec2 At(float share) { return Engine::View::Get().Size() * Vec2{share, 0.5f}; }

  /// The page on which the menu comes to rest; its bar must agree.
  int RestingPage() {
    Pass(0.4);
    const int page = Find<PortraitMenuControl>("menu/Bar").SelectedIndex();
    const float bar = Find<Engine::RectTransform>("menu/Bar").Width();
    for (int index = 0; const std::string name : {"Shop", "Play", "Stars"}) {
      const bool isShown = index++ == page;
      // The chosen button takes half the bar and the other two a quarter each, which adds up to
      // the full width.
      EXPECT_NEAR(Find<Engine::RectTransform>("Bar/Buttons/" + name).Width(), bar / (isShown ? 2 : 4), 0.5) << name;
      EXPECT_NEAR(Middle("Bar/" + name + "Icon").X, Middle("Bar/Buttons/" + name).X, 0.5) << name;
      if (!isShown) continue;
      EXPECT_NEAR(Middle("Pages/Content/" + name).X, At(0.5f).X, 0.5);
      EXPECT_NEAR(Find<Engine::RectTransform>("Pages/Content/" + name).Width(),
                  Find<Engine::RectTransform>("menu/Pages").Width(), 0.5);
      EXPECT_NEAR(Middle("Bar/Marker/Handle").X, Middle("Bar/Buttons/" + name).X, 0.5);
    }
    return page;
  }

  std::shared_ptr<Engine::SceneObject> Sample;
};

TEST_F(MenuPageTest, FlicksDragsAndTapsAlwaysEndOnAPage) {
  EXPECT_EQ(RestingPage(), 1);
  KeepAtAllSizes("menu_play");
  // Moves 0.3 of the width at a slow pace, too little to change the page. The next drag moves 0.7
  // and does.
  Drag(At(0.9f), At(0.6f), 50);
  EXPECT_EQ(RestingPage(), 1) << "a short slow drag snaps back";
  Drag(At(0.9f), At(0.2f), 50);
  EXPECT_EQ(RestingPage(), 2) << "a long one snaps on";
  KeepPicture("menu_stars");
  Drag(At(0.3f), At(0.7f), 4);
  EXPECT_EQ(RestingPage(), 1) << "a flick";
  Engine::Input& input = Engine::Input::Get();
  // All three touches arrive before the next frame. The distance is again 0.3 of the width, which
  // snapped back when slow, so here the speed has to decide.
  input.FingerDown(0, At(0.7f));
  input.FingerMove(0, At(0.5f));
  input.FingerUp(0, At(0.4f));
  Step(0.1);
  EXPECT_EQ(RestingPage(), 2) << "a flick within one slow frame";
  Drag(At(0.3f), At(0.7f), 4);

  Tap("Bar/Buttons/Shop");
  Frames(3);
  // The menu is still on its way to Shop, and the later tap must win.
  Tap("Bar/Buttons/Stars");
  EXPECT_EQ(RestingPage(), 2) << "a tap during a move";
  Tap("Bar/Buttons/Shop");
  Drag(At(0.3f), At(0.7f), 4);
  EXPECT_EQ(RestingPage(), 0) << "a flick beyond the end during a move";

  for (const auto& [width, height] : {std::pair(400, 300), {1080, 2520}}) {
    // Page positions depend on the width, so after a resize the menu has to line up on the same
    // page again.
    Engine::View::Get().Resize(width, height);
    EXPECT_EQ(RestingPage(), 0);
  }
}

TEST_F(MenuPageTest, SwitchingDragsOffEndsTheOneUnderWay) {
  Press(At(0.9f));
  for (const float share : {0.8f, 0.5f, 0.1f}) Move(At(share));
  // The finger is still down, 0.8 of the width from where it started. The menu must settle on the
  // next page without waiting for the release.
  Events().Raise(SwippyMenuEnabledEvent(false));
  EXPECT_EQ(RestingPage(), 2);
  Release(At(0.9f));
  Drag(At(0.3f), At(0.7f), 4);
  EXPECT_EQ(RestingPage(), 2);
  // Turning drags off leaves the buttons working.
  Tap("Bar/Buttons/Play");
  EXPECT_EQ(RestingPage(), 1);
}

TEST_F(MenuPageTest, ASinglePageTakesTheWholeBar) {
  std::string text = SampleText();
  for (const std::string name : {"Shop", "Stars"}) {
    const std::size_t item = text.find(R"({ "page": "@/Pages/Content/)" + name);
    // Takes the page's entry out of the bar's list together with one comma: the one after it for
    // Shop, which comes first, and the one before it for Stars, which comes last. Otherwise the
    // list would no longer be valid JSON.
    const std::size_t from = name == "Shop" ? item : text.rfind(',', item);
    text.erase(from, text.find('}', item) + (name == "Shop" ? 2 : 1) - from);
    const std::string child = "\"/" + name + "\": {";  // its page and its button
    // Switches off both objects of that name. The search goes on from the next character, so it
    // does not find the same place again.
    for (auto at = text.find(child); at != std::string::npos; at = text.find(child, at + 1)) {
      text.insert(at + child.size(), R"("active": false,)");
    }
  }
  Show(text);
  Drag(At(0.9f), At(0.2f), 4);
  Pass(0.4);
  // Play is the one entry left, so its index is now 0 instead of 1, and the flick has nowhere to
  // go.
  EXPECT_EQ(Find<PortraitMenuControl>("menu/Bar").SelectedIndex(), 0);
  EXPECT_NEAR(Middle("Pages/Content/Play").X, At(0.5f).X, 0.5);
  EXPECT_NEAR(Find<Engine::RectTransform>("Bar/Buttons/Play").Width(), Find<Engine::RectTransform>("menu/Bar").Width(),
              0.5);
}

TEST_F(MenuPageTest, ItTellsThePresenceManagerWhereThePlayerIs) {
  const auto presence = std::make_shared<MockUserPresenceManager>();
  Bind<IUserPresenceManager>(Services::Get().Container()).ToInstance(presence);
  // The sample is shown again after the binding, so that the new menu finds the mock.
  Show(SampleText());
  EXPECT_EQ(presence->OwnPresenceData.value().StringData, "Main Menu");
}

TEST_F(MenuPageTest, AMissingCurrencyLeadsToTheShopPage) {
  int shown = 0;
  const auto listener = Register<ShowMinimumSufficientShopItemEvent>(Events(), [&](const auto&) { ++shown; });
  Events().Raise(ShowRequiredCurrencyEvent(CurrencyValue("hint", 5)));
  // The event for the shop is held back until the menu has reached the shop page.
  EXPECT_EQ(shown, 0);
  EXPECT_EQ(RestingPage(), 0);
  EXPECT_EQ(shown, 1);
  Events().Raise(ShowRequiredCurrencyEvent(CurrencyValue("hint", 5)));
  // The menu is already on the shop page, so the second request is passed on at once.
  EXPECT_EQ(shown, 2);
  KeepAtAllSizes("menu_shop");
  Drag(At(0.7f), At(0.3f), 4);
  EXPECT_EQ(RestingPage(), 1) << "the shop's list hands a sideways flick on";
}

}  // namespace
}  // namespace Zelkin
