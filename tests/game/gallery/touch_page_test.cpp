/*
 * Runs one page of touch widgets, built from a JSON template, under simulated fingers and
 * simulated time. The fixture opens the page with nine words in its grid and a hundred numbered
 * entries in its list; a test then taps or drags, lets frames or seconds go by, and checks the
 * scene. The waits matter: bubbles, zooms, list animations and messages reach the checked state
 * some time after the touch, so another wait can change what a check sees.
 */
#include "engine/files/file.h"
#include "engine/scene/class_list.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/core/services/services.h"
#include "framework/data/scene/ui_rect_extensions.h"
#include "framework/extras/input/pinchable_scroll_rect.h"
#include "framework/extras/input/scroll_helpers.h"
#include "framework/extras/ui/animated_lisko_grid_adapter.h"
#include "framework/ui/layout/flexible_grid.h"
#include "framework/ui/messages/confirmation_popup.h"
#include "framework/ui/messages/stacked_messages_service.h"
#include "framework/ui/messages/wait_screen.h"
#include "framework/ui/tooltips/tooltip.h"
#include "tests/support/framework/screen_test.h"

namespace Zelkin {
namespace {

using namespace Veltrane;
using Engine::Vec2;

struct GalleryWord final : FlexibleGridItem {
  static void Describe(Engine::TypeBuilder<GalleryWord>& type) { type.Base<FlexibleGridItem>(); }
  Vec2 GetSize() const override { return {152, 166}; }
};

struct GalleryEntry : IExpandable {
  int Number = 0;
};
struct GalleryRow final : Engine::Component, IItemView<GalleryEntry> {
  static void Describe(Engine::TypeBuilder<GalleryRow>& type) { type.Base<Engine::Component>(); }
  // A row can be reused for another entry, so whatever depends on the entry is set anew here. That
  // is the label alone, which leaves OnRecycle nothing to undo.
  void Configure(const GalleryEntry& entry) override {
    Host().GetComponentInChildren<Engine::Label>()->SetText(Engine::ToText(entry.Number));
  }
  void OnRecycle() override {}
};
struct GalleryList final : AnimatedInsertRemovalLiskoGridAdapter<GalleryEntry, GalleryRow> {
  static void Describe(Engine::TypeBuilder<GalleryList>& type) { DescribeGrid(type); }
};

struct TouchPageTest : Testing::ScreenTest {
  TouchPageTest() {
    // Comes before Open, because the template brings the GalleryList with it: no code here adds
    // that component, yet List() finds it.
    Engine::ListClasses<GalleryWord, GalleryRow, GalleryList>();
    Boot({"installers/tooltips", "installers/gestures", "installers/stacked_messages", "installers/wait_screen"});
    Open(
        Template("page", Engine::ReadFile(Engine::Paths::Content() / "../tests/game/gallery/touch_page.json").value()));
    for (int word = 0; word < 9; ++word) Instantiate(Find("Column/Word"), &Find("Words").Transform()).SetActive(true);
    Find<FlexibleGrid>("Words").Init();
    SetRows(100);
  }
  GalleryList& List() { return Find<GalleryList>("List"); }
  // Replaces the whole list by entries whose number equals their index; the empty braces fill the
  // IExpandable base. The frames at the end let the list catch up before a test asks for visible
  // items.
  void SetRows(int count) {
    std::vector<GalleryEntry> entries;
    for (int number = 0; number < count; ++number) entries.push_back({{}, number});
    List().Data().SetItems(entries);
    Frames();
  }
};

TEST_F(TouchPageTest, TabsTogglesAndGlow) {
  EXPECT_FLOAT_EQ(Find("Words").Transform().Child(0).LocalScale().X, 0.7f);
  Tap("CoinsTab");
  EXPECT_TRUE(TryFind("Coins") && !TryFind("Words"));
  EXPECT_TRUE(Find("CoinsTab/Selected").IsActive() && !Find("WordsTab/Selected").IsActive());
  Tap("Sound");
  EXPECT_TRUE(Find("Sound/Off").IsActive() && !Find("Sound/On").IsActive());
  Tap("Glow");
  Frames(4);
  // A reference to the graphic's own field. The last check reads the field again after the glow
  // has ended; a copy would still hold the material and fail it.
  const auto& material = Find<Engine::Graphic>("Glow/Face/Icon").Material;
  EXPECT_GT(material->Value("_Overbright"), 1.2f);
  Pass(0.2);
  EXPECT_FALSE(material);
}

TEST_F(TouchPageTest, ATooltipKeepsOnScreenAndClosesAtATouchOutside) {
  Tap("Help");
  Frames(3);
  EXPECT_EQ(Find<Engine::CanvasGroup>("tooltip_bubble").Alpha, 1);
  EXPECT_NEAR(UiRectExtensions::GetScreenRect(Find<Engine::RectTransform>("tooltip_bubble/Bubble")).X, 0, 0.1);
  Services::Get().Resolve<IStackedMessagesService>()->ShowWarningMessage("Not enough coins");
  Pass(0.2);
  KeepAtAllSizes("touch_page");
  Tap("Map");
  Pass(0.2);
  EXPECT_FALSE(TryFind("tooltip_bubble"));

  Find<Tooltip>("Help").Text = "";  // its size never changes
  Find<Tooltip>("Help").Anchor = Edge::Left;
  Tap("Help");
  Frames(3);
  EXPECT_EQ(Find<Engine::CanvasGroup>("tooltip_bubble").Alpha, 1);
  // Anchored to the left edge, the bubble has to open towards the right, so its middle lies right
  // of the button's.
  EXPECT_GT(Middle("tooltip_bubble/Bubble").X, Middle("Help").X);
}

TEST_F(TouchPageTest, APinchZoomsAroundTheFingersAndADragTurns) {
  const Vec2 pin = Middle("Pin"), step{10, 0};
  Press(pin - step, 0);
  Press(pin + step, 1);
  // The fingers go from 20 apart (pin - 10 to pin + 10) to 60 apart, three times as far, yet the
  // land is expected to stop at a scale of 2. The pin on it shrinks to 0.5, and 2 * 0.5 = 1 keeps
  // its size on the screen.
  Move(pin + step * 5, 1);
  Pass(1.2);
  EXPECT_FLOAT_EQ(Find("Land").Transform().LocalScale().X, 2);
  EXPECT_NEAR(Find("Pin").Transform().LocalScale().X, 0.5, 0.001);
  Release(pin - step, 0);
  for (const int way : {10, 20, 30}) Move(pin + Vec2{50, static_cast<float>(way)}, 1);  // it does not drag the map
  Release(pin + Vec2{50, 30}, 1);
  Pass(0.3);
  // The pin was the midpoint of the two fingers when they went down, so the zoom has to leave it
  // where it was.
  EXPECT_LT((Middle("Pin") - pin).Length(), 0.5);

  Drag(Middle("Turn"), Middle("Turn") - step * 4, 2);
  // Forty units to the left turn the tile by 40 degrees, and after the release it has to swing
  // back to no rotation.
  EXPECT_NEAR(Find("Turn/Tile").Transform().Angles().Y, 40, 0.1);
  Pass(0.3);
  EXPECT_LT(Distance(Find("Turn/Tile").Transform().WorldRotation(), Engine::Rotation()), 0.1);
}

TEST_F(TouchPageTest, AListRecyclesTellsTapsFromDragsAndAnimatesItsEntries) {
  int clicks = 0;
  Engine::SceneObject& row = List().VisibleItem(8)->Root();
  row.GetComponent<InteractiveScrollableEventTrigger>()->AddClickListener([&] { ++clicks; });
  Tap(Middle(row));
  // Starts on the same row as the tap, so a list that took drags for taps would count 2. It also
  // scrolls entry 0 out of view.
  Drag(Middle(row), Middle(row) + Vec2{0, 120});
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(List().VisibleItem(0));
  EXPECT_LT(Find("Rows").Transform().ChildCount(), 20u);

  SetRows(3);
  EXPECT_EQ(List().Movement, Engine::ScrollMovement::Clamped);
  // With three entries, 0 to 2 can be removed and 0 to 3 are places to insert at; these are the
  // first values outside.
  EXPECT_FALSE(List().AnimatedRemove(3) || List().AnimatedRemove(-1) || List().AnimatedInsert(4, {}));
  std::string story;
  EXPECT_TRUE(List().AnimatedInsert(3, {{}, 7}, [&] { story += "in "; }));
  EXPECT_LT(List().ItemSize(3), 20);
  // Begins while the inserted entry is still growing, so both animations run at once and must
  // finish in the order they began.
  EXPECT_TRUE(List().AnimatedRemove(0, [&] { story += "out"; }));
  Pass(0.3);
  EXPECT_EQ(story, "in out");
  EXPECT_EQ(List().Count(), 3);
  // The numbers 0, 1, 2 became 0, 1, 2, 7 and then 1, 2, 7, which puts the 7 at index 2, by now at
  // its full height.
  EXPECT_EQ(List().Data()[2].Number, 7);
  EXPECT_FLOAT_EQ(List().ItemSize(2), 136);
}

TEST_F(TouchPageTest, MessagesComeOneASecondAndGoByThemselves) {
  const auto shown = [] { return Engine::Scenes::Get().FindComponents<StackedMessageUi>().size(); };
  for (const char* text : {"One", "One", "Two"}) Services::Get().Resolve<IStackedMessagesService>()->ShowMessage(text);
  EXPECT_EQ(shown(), 1u);
  Pass(1.1);
  EXPECT_EQ(shown(), 2u);
  Pass(2.3);
  EXPECT_EQ(shown(), 0u);
}

TEST_F(TouchPageTest, TheWaitScreenBlocksUntilItsTimeOutAndAQuestionTakesItsAnswer) {
  Services::Get().Resolve<IWaitScreenManager>()->Show();
  // Shortens the time-out to 0.8 seconds: after 0.5 the screen still has to hold back the tap, and
  // after 0.5 + 0.4 = 0.9 it has to be gone.
  Find<WaitScreenController>("wait_screen").Init(0.8f);
  Tap("CoinsTab");
  Pass(0.5);
  KeepAtAllSizes("wait_screen");
  EXPECT_FALSE(TryFind("Coins"));
  Pass(0.4);
  EXPECT_FALSE(TryFind("wait_screen"));

  int accepted = 0;
  ConfirmationPopup::Data data;
  data.Title = "Turn the screen?";
  data.Description = "The game starts again.";
  data.LeftButton.Pressed = [&] { ++accepted; };
  data.AllowCloseWithBackground = false;
  Open("gui/two_button_popup", [&](UIScreen& screen) { screen.Host().GetComponent<ConfirmationPopup>()->Init(data); });
  KeepPicture("two_button_popup");
  // A tap in the corner, outside the panel. If it closed the popup, the button tapped next would
  // be missing and accepted would stay 0.
  Tap(Vec2{5, 5});
  Settle();
  Tap("two_button_popup/Panel/Buttons/Left");
  Settle();
  EXPECT_EQ(accepted, 1);
  EXPECT_EQ(Stack(), "page");
}

}  // namespace
}  // namespace Zelkin
