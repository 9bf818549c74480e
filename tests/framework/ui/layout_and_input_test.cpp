/*
 * Runs layout components and input routing against small pages written as JSON. The fixture boots
 * the installers first; a test then opens a page, finds its objects by name, calls the layout or
 * drives simulated pointers, and compares positions, sizes or a string. That string gathers a word
 * per event as it is heard, so one comparison covers which events came, how often and in what
 * order.
 */
#include "engine/files/preferences.h"
#include "engine/input/input.h"
#include "engine/object/record.h"
#include "engine/scene/class_list.h"
#include "engine/scene/template.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/recycling_list.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/extras/input/scroll_helpers.h"
#include "framework/extras/ui/orientation_components.h"
#include "framework/ui/identifiers/ui_element_identifier.h"
#include "framework/ui/input/event_systems_installer.h"
#include "framework/ui/input/input_modules.h"
#include "framework/ui/layout/flexible_grid.h"
#include "framework/ui/layout/ui_safe_area_view.h"
#include "tests/support/framework/screen_test.h"

namespace Veltrane {
namespace {

using Engine::Vec2;

struct Square final : FlexibleGridItem {
  static void Describe(Engine::TypeBuilder<Square>& type) { type.Base<FlexibleGridItem>(); }
  Vec2 GetSize() const override { return {100, 100}; }
};
struct BareList final : Engine::RecyclingList {
  static void Describe(Engine::TypeBuilder<BareList>& type) { type.Base<Engine::RecyclingList>(); }
  void UpdateItem(Engine::ListItem&) override {}
};
struct WheelLog final : Engine::Component, Engine::IScrollHandler, IEndScrollHandler {
  static void Describe(Engine::TypeBuilder<WheelLog>& type) { type.Base<Engine::Component>(); }
  void OnScroll(Engine::PointerData&) override { Story += "scroll "; }
  void OnEndScroll(Engine::PointerData&) override { Story += "end "; }
  std::string Story;
};

struct LayoutAndInputTest : Testing::ScreenTest {
  LayoutAndInputTest() {
    Engine::ListClasses<Square, BareList, WheelLog>();
    const auto system = Engine::ReadTemplate("events", Engine::Json::Parse(R"({ "EventSystem": {} })"));
    const auto events = std::make_shared<EventSystemsInstaller>();
    events->Settings = {system->GetComponent<Engine::EventSystem>(), true};
    Boot({"installers/app_events", "installers/ui_identifiers", "installers/device_orientation"}, {events});
  }
  // Pastes members behind an existing entry and adds the closing brace, so the text must be bare
  // JSON members separated by commas. Names that begin with a slash become child objects, the
  // others components of the page itself.
  UIScreen& Page(const std::string& members) {
    return Open(Template("page", R"({ "use": "ui/screen", )" + members + "}"));
  }
};

TEST_F(LayoutAndInputTest, AGridWrapsAlignsItsRowsAndAlwaysEnds) {
  Page(
      R"("/Grid": { "rect": "center 320x400", "FlexibleGrid": { "spacing": [10, 20], "scaleToFit": true, "maxHeight": 400 } })");
  auto& grid = Find<FlexibleGrid>("Grid");
  grid.Init();
  grid.Init(2);
  EXPECT_EQ(grid.GetTotalHeight(), 0);
  for (int item = 0; item < 3; ++item) Engine::SceneObject::New("Item", &grid.Transform()).AddComponent<Square>();
  // Three squares and two gaps need 3 x 100 + 2 x 10 = 320, the full width, and the third still
  // goes to a new row. The first row is 210 wide, so its centres lie at -55 and 55; both rows are
  // 220 high together, so theirs lie at 60 and -60. The lone third item is centred at 0.
  grid.Init();  // the third would end exactly at the edge
  EXPECT_EQ(grid.Transform().Child(0).LocalPosition().Flat(), (Vec2{-55, 60}));
  EXPECT_EQ(grid.Transform().Child(2).LocalPosition().Flat(), (Vec2{0, -60}));

  // One item to a row makes three rows, 3 x 100 + 2 x 20 = 340 high, and 85 / 340 gives 0.25. The
  // scale lands on the grid's own transform.
  grid.MaxHeight = 85;
  grid.Init(1);
  EXPECT_FLOAT_EQ(grid.Transform().LocalScale().X, 0.25f);
  // With a reduction of 0, repeated shrinking would make no headway, so Init has to return all the
  // same and leave the child at scale 1.
  grid.SizeReducePercentage = 0;
  grid.Init();
  EXPECT_EQ(grid.Transform().Child(0).LocalScale().X, 1);
}

TEST_F(LayoutAndInputTest, InsetsCountOnceAndEachAtItsOwnEdge) {
  // The height is 24 + 408 + 48 = 480 pixels, so the insets are 5% below and 10% above, and 85% of
  // the 2436 canvas units remain, also after a second Apply. The list reaches out over the top
  // edge alone, which gives it 95%, and takes the 10% back as padding: 243.6, cut to 243.
  Engine::Screen::Get().SetSafeArea({0, 24, 270, 408});  // 24 pixels below, 48 above
  Page(R"("/Safe": { "UISafeAreaView": {},
    "LiskoSafeAreaModifier": { "safeArea": "@", "liskoOwner": "@List", "applySafeAreaAsPadding": true, "applyToEdge": "Top" },
    "/List": { "BareList": {} } })");
  UISafeAreaView::Apply();
  UISafeAreaView::Apply();
  EXPECT_NEAR(Find<Engine::RectTransform>("Safe").Height(), 2436 * 0.85, 0.1);
  EXPECT_NEAR(Find<Engine::RectTransform>("Column").Height(), 2436 * 0.85, 0.1);
  EXPECT_NEAR(Find<Engine::RectTransform>("List").Height(), 2436 * 0.95, 0.1);
  EXPECT_EQ(Find<BareList>("List").Padding().Top, 243);

  Find<UISafeAreaView>("Safe").BottomPercentage = 0.5f;
  Pass(1);
  EXPECT_NEAR(Find<Engine::RectTransform>("Safe").AnchorMax().Y, 0.95, 0.001);
}

TEST_F(LayoutAndInputTest, OneButtonAtATimeAndForcedReceiversHearEveryPress) {
  Page(R"("/A": { "use": "ui/button", "rect": "center 560x148 0,300", "SingleButtonEventHandler": {} },
    "/B": { "use": "ui/button", "SingleButtonEventHandler": {}, "tag": "Quiet" }, "/Spy": { "EventTrigger": {} })");
  std::string story;
  Find<Engine::Button>("A").Clicked += [&] { story += "A "; };
  Find<Engine::Button>("B").Clicked += [&] { story += "B "; };
  Press(Middle("A"), 0);
  // Pointer 1 taps B while pointer 0 still holds A, and that tap is lost. B answers again once A
  // is released.
  Tap(Middle("B"), 1);
  Release(Middle("A"), 0);
  Tap("B");
  EXPECT_EQ(std::exchange(story, ""), "A B ");

  Find<Engine::EventTrigger>("Spy").Handlers(Engine::EventKind::PointerDown) += [&](auto&) { story += "spy "; };
  auto& module = *Services::Get().Resolve<QVStandaloneInputModule>();
  // The last argument names a tag whose objects this receiver is not told about. A second
  // registration for the same event and receiver is refused, even when it leaves out the tag.
  module.RegisterEventReceiver(Engine::EventKind::PointerDown, Find("Spy"), "Quiet");
  EXPECT_THROW(module.RegisterEventReceiver(Engine::EventKind::PointerDown, Find("Spy")), std::invalid_argument);
  Find("B/Face").Tag = "Quiet";
  Find("B/Face/Label").Tag = "Quiet";
  Find<Engine::EventTrigger>("Spy").Handlers(Engine::EventKind::PointerExit) += [&](auto&) { story += "out "; };
  module.RegisterEventReceiver(Engine::EventKind::PointerExit, Find("Spy"), "Quiet");
  Tap("A");
  Tap("B");
  EXPECT_EQ(story, "spy A out B ");
}

TEST_F(LayoutAndInputTest, ADragTakesThePressFromAnItemOnce) {
  Page(R"("/List": { "Image": {}, "BareList": { "content": "@Content" }, "/Content": {},
    "/Item": { "rect": "center 560x148", "Image": {}, "Button": {} } }, "/Spy": { "EventTrigger": {} })");
  int releases = 0;
  Find<Engine::EventTrigger>("Spy").Handlers(Engine::EventKind::PointerUp) += [&](auto&) { ++releases; };
  Services::Get().Resolve<QVStandaloneInputModule>()->RegisterEventReceiver(Engine::EventKind::PointerUp, Find("Spy"));
  const Vec2 item = Middle("Item");
  Press(item);
  // The list takes over the drag and the item gets its release early, once for all three moves.
  // Letting go for real is the second release counted.
  for (const float way : {20.0f, 40.0f, 60.0f}) Move(item + Vec2{0, way});
  EXPECT_EQ(releases, 1);
  Release(item);
  EXPECT_EQ(releases, 2);
}

TEST_F(LayoutAndInputTest, ADragIsForThePageTheListOrTheItemAndEndsItsPressOnce) {
  Page(
      R"("/Pages": { "rect": "fill", "ScrollRect": { "content": "@Wide", "vertical": false, "inertia": false }, "/Wide": { "rect": "center 3000x2000",
      "/List": { "rect": "center 900x1200", "BareList": { "content": "@Rows", "horizontal": false, "item": "@Row", "defaultItemSize": 150 },
        "/Rows": {}, "/Row": { "Image": {}, "InteractiveScrollableEventTrigger": {} } },
      "/Column": { "rect": "center 300 0,-800", "ScrollRect": { "content": "@Model", "horizontal": false },
        "/Model": { "rect": "center 300", "Image": {}, "RotateDraggingController": { "objectToRotate": "@Globe" }, "/Globe": {} } } } })");
  const auto& pages = Find<Engine::ScrollRect>("Pages");
  auto& list = Find<BareList>("List");
  list.Reset(100);
  std::string story;
  auto& row = *list.VisibleItem(0)->Root().GetComponent<InteractiveScrollableEventTrigger>();
  row.PointerDown += [&] { story += "down "; };
  row.PointerUp += [&] { story += "up "; };

  // With 2436 units on 480 pixels, a pixel is about 5 units: 30 pixels move the page by some 150,
  // and 120 move the list by some 600, four rows of 150. The direction decides which of the two
  // takes the drag.
  Drag(Middle(row.Host()), Middle(row.Host()) + Vec2{30, 0});
  EXPECT_GT(pages.Content()->AnchoredPosition().X, 100);
  Drag(Middle(row.Host()), Middle(row.Host()) + Vec2{0, 120});  // its row is recycled on the way
  EXPECT_GT(list.Content()->AnchoredPosition().Y, 500);
  EXPECT_EQ(story, "down up down up ");

  Drag(Middle("Model"), Middle("Model") + Vec2{30, 0}, 2);
  // Angles run from 0 to 360, so 330 is a turn of -30. The model keeps this drag although scroll
  // rects surround it.
  EXPECT_NEAR(Find("Globe").Transform().Angles().Y, 330, 0.1);
  EXPECT_FALSE(list.IsDragging() || pages.IsDragging());
}

TEST_F(LayoutAndInputTest, ADragGoesOnWhenItsItemWasDisabledForAMoment) {
  Page(R"("/Item": { "rect": "center 300", "Image": {}, "EventTrigger": {} })");
  auto& item = Find<Engine::EventTrigger>("Item");
  std::string story;
  item.Handlers(Engine::EventKind::Drag) += [&](auto&) { story += "drag "; };
  item.Handlers(Engine::EventKind::EndDrag) += [&](auto&) { story += "end "; };
  const Vec2 from = Middle("Item");
  Press(from);
  for (const float way : {30.0f, 60.0f, 90.0f}) {
    // The trigger is off for the middle move alone. That move goes unheard, but the drag stays
    // with the item, so the move to 90 and the end still arrive.
    item.SetEnabled(way != 60);
    Move(from + Vec2{0, way});
  }
  Release(from + Vec2{0, 90});
  EXPECT_EQ(story, "drag drag end ");
}

TEST_F(LayoutAndInputTest, TheWheelReachesTheParentOfATriggerAndEnds) {
  Page(R"("WheelLog": {}, "/Item": { "Image": {}, "PropagatingEventTrigger": {} })");
  Engine::Input::Get().MouseMove(Middle("Item"));
  Engine::Input::Get().MouseWheel({0, 1});
  // The wheel moves once; the end follows when the next frames bring no more of it.
  Frames(3);
  EXPECT_EQ(Find<WheelLog>("page").Story, "scroll end ");
}

TEST_F(LayoutAndInputTest, IdentifiedObjectsAreKnownWhileTheyExist) {
  Page(R"("/Coins": { "UIElementIdentifierController": { "elementIdentifier": "coins" } })");
  const auto& provider = *Services::Get().Resolve<IUIIdentifiedElementsProvider>();
  const UIElementIdentifierReference coins("coins");
  EXPECT_EQ(provider.GetIdentifiedElements(coins)->at(0), &Find("Coins"));
  Screens().Pop();
  Settle();
  EXPECT_FALSE(provider.GetIdentifiedElements(coins, false));

  const auto known = std::make_shared<UIElementIdentifierConfig>();
  Engine::ReadRecord(*known, R"({ "uiElementIdentifiers": ["coins"] })");
  // The reference was made before this binding, so Get has to look up the config when called. It
  // returns the address of the entry inside the config, not of a copy.
  Bind<IUIElementIdentifierDrawerListProvider>(Services::Get().Container()).ToInstance(known);
  EXPECT_EQ(coins.Get(), &known->UIElementIdentifiers().at(0));
}

TEST_F(LayoutAndInputTest, TheChosenOrientationIsStoredAndPicksSceneAndObjects) {
  auto& handler = *Services::Get().Resolve<IDeviceOrientationHandler>();
  DeviceOrientationSceneGroup group(SceneField("wide"), {});
  group.PortraitScene = SceneField("upright");
  EXPECT_EQ(group.MainScene().SceneName(), "upright");
  handler.SetOrientation(UIScreenOrientation::Landscape);
  // The default of -1 tells a missing entry from the stored 0 of landscape.
  EXPECT_EQ(Engine::Preferences::Get().Integer("locked_orientation", -1), 0);
  EXPECT_FALSE(Engine::Screen::Get().RotatesToPortrait);
  EXPECT_EQ(group.MainScene().SceneName(), "wide");
  Page(R"("/Upright": { "OrientationVisibilitySetter": { "visibleIn": "Portrait" } })");
  EXPECT_FALSE(Find("page/Upright").IsActive());
}

}  // namespace
}  // namespace Veltrane
