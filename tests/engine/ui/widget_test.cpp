#include "engine/draw/view.h"
#include "engine/input/input.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/input_field.h"
#include "engine/ui/widgets/recycling_list.h"
#include "tests/support/ui_test.h"

namespace Engine {
namespace {

/// A list of its items' numbers.
struct NumberList : RecyclingList {
  static void Describe(TypeBuilder<NumberList>& type) { type.Base<RecyclingList>(); }
  void UpdateItem(ListItem& item) override {
    item.Root().GetComponentInChildren<Label>()->SetText(std::to_string(item.Index()));
  }
  void OnBeforeRecycle(ListItem& item) override { Recycled += std::to_string(item.Index()) + " "; }
  std::string Shown() const {
    std::string all;
    for (const auto& item : Visible()) all += item->Root().GetComponentInChildren<Label>()->Text() + " ";
    return all;
  }
  std::string Recycled;
};

struct WidgetTest : Testing::UiTest {
  WidgetTest() { Type::Of<NumberList>(); }
};

TEST_F(WidgetTest, ATextWantsAsMuchRoomAsItsLettersTake) {
  Show(R"({ "A": { "rect": "center 300x100", "Text": { "text": "Level 12", "size": 40 } } })");
  auto& label = Find<Label>("A");
  const float width = label.PreferredWidth(), height = label.PreferredHeight();
  EXPECT_GT(width, 100);
  EXPECT_LT(width, 300);
  label.SetText("Level 12, and all that comes after it");
  EXPECT_GT(label.PreferredWidth(), 300);
  EXPECT_NEAR(label.PreferredHeight(), height * static_cast<float>(label.Layout().LineCount()), 1);
  label.SetFontSize(80);
  EXPECT_GT(label.PreferredHeight(), height * 4);
  label.SetText("ab");
  const auto a = label.LetterCorners(0), b = label.LetterCorners(1);
  EXPECT_GT(b.LowerLeft.X, a.LowerLeft.X);
  EXPECT_GT(b.UpperLeft.Y, a.UpperLeft.Y) << "b is higher than a";
}

TEST_F(WidgetTest, AnOutlineOfAnySizeIsDrawnInTime) {
  Show(R"({ "Text": { "text": "A", "size": 130, "outlineWidth": 80, "shadowSoftness": 80, "shadowColor": "#000000" } })");
  const Vec2 middle = Middle("");
  EXPECT_EQ(View::Get().Capture()->Pixel(static_cast<int>(middle.X), 10).A, 1);
}

TEST_F(WidgetTest, AStyleIsWhatATextBeginsWith) {
  Content("styles/title.json", R"({ "size": 72, "bold": true, "color": "#FF0000" })");
  Show(R"({ "A": { "Text": { "text": "x", "style": "title", "color": "#00FF00" } } })");
  EXPECT_EQ(Find<Label>("A").FontSize(), 72);
  EXPECT_TRUE(Find<Label>("A").Style().IsBold);
  EXPECT_EQ(Find<Label>("A").Color, Color(0, 1, 0));
  EXPECT_THROW(Show(R"({ "Text": { "style": "none" } })"), std::runtime_error);
}

TEST_F(WidgetTest, AToggleAndASliderTellOfChangesOnly) {
  Show(R"({ "Switch": { "rect": "center 100", "Image": {}, "Toggle": { "mark": "@Dot" }, "Dot": {} },
            "Line": { "rect": "bottom 400x60", "Image": {}, "Slider": { "fill": "@Fill", "handle": "@Handle" }, "Fill": {}, "Handle": { "rect": "left 40x*" } } })");
  auto& toggle = Find<Toggle>("Switch");
  EXPECT_FALSE(Find("Switch/Dot").IsActive());
  std::string told;
  toggle.Changed += [&](bool on) { told += on ? "on " : "off "; };
  toggle.SetOn(false);
  Tap("Switch");
  EXPECT_TRUE(Find("Switch/Dot").IsActive());
  Tap("Switch");
  toggle.SetOn(true);
  EXPECT_EQ(told, "on off on ");

  auto& slider = Find<Slider>("Line");
  told.clear();
  slider.Changed += [&](float value) { told += Format("{0:0.##} ", value); };
  slider.SetValue(0.5f);
  slider.SetValue(0.5f);
  slider.SetValueQuietly(0.25f);
  EXPECT_EQ(Middle("Line/Handle").X - Middle("Line").X, -100);
  EXPECT_EQ(RectTransform::Of(&Find("Line/Fill").Transform())->Width(), 100);
  Tap(Middle("Line") + Vec2{100, 0});
  const Vec2 grip = Middle("Line/Handle") + Vec2{10, 0};
  Drag(grip, grip - Vec2{200, 0}, 2);
  slider.SetValue(7);
  EXPECT_EQ(told, "0.5 0.75 0.5 0.25 1 ") << "the handle is moved as it was taken, by its edge";
}

TEST_F(WidgetTest, ControlsShowWhatAnAnimationSetsAndAKnobSlides) {
  Content("motion/fill.json",
          R"({ "fields": { "Line/Slider.value": [[0, 0], [0.1, 0.5]], "Switch/Toggle.on": [[0, true]] } })");
  Show(R"({ "AnimationPlayer": { "clip": "motion/fill", "autoPlay": true },
            "Line": { "rect": "bottom 400x60", "Slider": { "fill": "@Fill" }, "Fill": {} },
            "Switch": { "rect": "center 100", "Image": {}, "Toggle": { "knob": "@Knob" }, "Knob": { "rect": "left 20 pivot center" } } })");
  Pass(0.2);
  EXPECT_EQ(Find<RectTransform>("Line/Fill").Width(), 200);
  EXPECT_EQ(Middle("Switch/Knob").X - Middle("Switch").X, 50);
  Tap("Switch");
  Frames(2);
  EXPECT_NEAR(Middle("Switch/Knob").X - Middle("Switch").X, 0, 45) << "on its way";
  Pass(0.2);
  EXPECT_EQ(Middle("Switch/Knob").X - Middle("Switch").X, -50);
}

TEST_F(WidgetTest, ContentIsDraggedFlickedAndSpringsBack) {
  Show(
      R"({ "rect": "center 400x600", "Image": {}, "Mask": {}, "ScrollRect": { "content": "@Rows", "horizontal": false, "verticalBar": "@Bar/Scrollbar" },
            "Rows": { "rect": "top *x1600 pivot top" },
            "Bar": { "rect": "right 20x*", "Scrollbar": { "direction": "BottomToTop" } } })");
  auto& scroll = Find<ScrollRect>("");
  const Vec2 middle = Middle("");
  EXPECT_EQ(scroll.NormalizedPosition().Y, 1);
  EXPECT_FLOAT_EQ(Find<Scrollbar>("Bar").Size(), 600.0f / 1600);
  Press(middle);
  Move(middle + Vec2{0, 20});
  Move(middle + Vec2{0, 120});
  EXPECT_NEAR(scroll.Content()->AnchoredPosition().Y, 100, 1e-3);
  Release(middle + Vec2{0, 120});
  Pass(0.5);
  EXPECT_GT(scroll.Content()->AnchoredPosition().Y, 200) << "it goes on by itself";
  scroll.StopMovement();

  Find<Scrollbar>("Bar").SetValue(0);
  EXPECT_FLOAT_EQ(scroll.Content()->AnchoredPosition().Y, 1000);
  Press(middle);
  Move(middle + Vec2{0, 20});
  Move(middle + Vec2{0, 220});
  const float stretched = scroll.Content()->AnchoredPosition().Y - 1000;
  EXPECT_GT(stretched, 50);
  EXPECT_LT(stretched, 150) << "beyond the end it gives way";
  Release(middle + Vec2{0, 220});
  Pass(1);
  EXPECT_NEAR(scroll.Content()->AnchoredPosition().Y, 1000, 0.5);
  scroll.Movement = ScrollMovement::Clamped;
  Drag(middle, middle + Vec2{0, 300});
  EXPECT_NEAR(scroll.Content()->AnchoredPosition().Y, 1000, 0.5);
}

TEST_F(WidgetTest, ADragAcrossAListMovesThePageAroundIt) {
  Show(R"({ "rect": "center 400x600", "ScrollRect": { "content": "@Pages", "vertical": false },
            "Pages": { "rect": "left 800x* pivot left",
              "List": { "rect": "left 400x*", "Image": {}, "ScrollRect": { "content": "@Rows", "horizontal": false }, "Rows": { "rect": "top *x1600 pivot top" } } } })");
  const Vec2 middle = Middle("");
  Drag(middle, middle - Vec2{100, 10});
  EXPECT_LT(Find<ScrollRect>("").Content()->AnchoredPosition().X, -80);
  EXPECT_EQ(Find<ScrollRect>("Pages/List").Content()->AnchoredPosition().Y, 0);
}

TEST_F(WidgetTest, ANameIsTypedAndIsThereBeforeTheNextClick) {
  Show(
      R"({ "Name": { "rect": "center 400x80", "Image": {}, "InputField": { "label": "@Label", "placeholder": "@Hint", "caret": "@Caret", "characterLimit": 6 },
              "Label": { "Text": { "text": "old" } }, "Hint": { "Text": { "text": "Your name" } }, "Caret": { "rect": "center 4x60", "Image": {} } },
            "Ok": { "rect": "bottom 100", "Image": {}, "Button": {} } })");
  auto& field = Find<InputField>("Name");
  std::string told;
  field.ValueChanged += [&](const std::string& text) { told += text + " "; };
  field.EndEdit += [&](const std::string& text) { told += "end:" + text + " "; };
  Find<Button>("Ok").Clicked += [&] { told += "ok "; };
  Type("x");
  Tap("Name");
  EXPECT_TRUE(field.IsFocused());
  Type("Añna<Left><Left><Backspace>");
  Tap("Ok");
  EXPECT_EQ(told, "Añna Ana end:Ana ok ");
  told.clear();
  field.Focus();
  Type("bella<b>");
  Type("12");
  EXPECT_EQ(field.Text(), "Ana12") << "too long a text is not taken at all";
  Type("<Escape>");
  EXPECT_EQ(told, "Ana12 Ana end:Ana ");
  field.SetText("Christopher");
  EXPECT_EQ(Find<Label>("Name/Label").Text(), "Christ");
  EXPECT_FALSE(Find<Label>("Name/Hint").IsEnabled());
}

TEST_F(WidgetTest, ALongListMakesOnlyWhatIsSeen) {
  Show(
      R"({ "rect": "center 400x500", "Image": {}, "NumberList": { "content": "@Content", "horizontal": false, "item": "@Content/Row", "defaultItemSize": 90, "spacing": 10, "padding": [0, 20] },
            "Content": { "Row": { "Text": {} } } })");
  auto& list = Find<NumberList>("");
  int refreshes = 0;
  list.ItemsRefreshed += [&](int, int) { ++refreshes; };
  list.Reset(1000);
  EXPECT_EQ(list.Shown(), "0 1 2 3 4 ");
  EXPECT_EQ(list.Content()->Height(), 1000 * 100 - 10 + 40);
  const Vec2 middle = Middle("");
  Drag(middle, middle + Vec2{0, 210}, 20);
  EXPECT_EQ(list.Shown(), "1 2 3 4 5 6 ");
  EXPECT_EQ(list.Recycled, "0 ");
  list.SetScrollPosition(1);
  EXPECT_EQ(list.Shown(), "995 996 997 998 999 ");
  EXPECT_EQ(list.Content()->ChildCount(), 7u) << "few views serve all items";

  bool isDone = false;
  EXPECT_TRUE(list.SmoothScrollTo(10, 0.2f, 0, 0, {}, [&] { isDone = true; }));
  EXPECT_FALSE(list.SmoothScrollTo(20, 0.2f, 0, 0, {}, {}, false));
  Pass(0.3);
  EXPECT_TRUE(isDone);
  EXPECT_EQ(list.Shown(), "10 11 12 13 14 ");
  list.Remove(11, 2);
  EXPECT_EQ(list.Shown(), "10 13 14 13 14 ") << "those behind move up as they are, and new ones follow them";
  list.Insert(0, 3);
  EXPECT_EQ(list.Count(), 1001);
  list.SetItemSize(13, 400);
  Frames();
  list.Refresh();
  EXPECT_EQ(refreshes, 4);
  list.Reset(2);
  EXPECT_EQ(list.Shown(), "0 1 ");
  list.Reset(0);
  EXPECT_EQ(list.VisibleCount(), 0);
}

TEST_F(WidgetTest, PagesAreAsLargeAsTheViewAndComeToRestInIt) {
  Show(
      R"({ "rect": "center 50%x500", "Image": {}, "NumberList": { "content": "@Content", "vertical": false, "item": "@Content/Page", "defaultItemSize": 0, "snaps": true },
            "Content": { "Page": { "Text": {} } } })");
  auto& list = Find<NumberList>("");
  list.Reset(4);
  EXPECT_EQ(list.Shown(), "0 ");
  const Vec2 middle = Middle("");
  Drag(middle, middle - Vec2{150, 0}, 3);
  Pass(0.5);
  EXPECT_EQ(list.Shown(), "1 ") << "a flick is enough";
  Press(middle);
  Move(middle + Vec2{100, 0});
  Frames(60);
  Release(middle + Vec2{100, 0});
  Pass(0.5);
  EXPECT_EQ(list.Shown(), "1 ") << "a short slow drag is taken back";
  Input::Get().MouseMove(middle);
  Input::Get().MouseWheel({0, -1});
  Pass(0.5);
  EXPECT_EQ(list.Shown(), "2 ");
  View::Get().Resize(2436, 1125);
  Frames(2);
  EXPECT_EQ(list.Shown(), "2 ") << "also when the view is turned";
  EXPECT_EQ(list.VisibleItem(2)->RectTransform().Size(), list.RectTransform().Size());
}

TEST_F(WidgetTest, AGridRecyclesWholeLines) {
  Show(
      R"({ "rect": "center 400x250", "Image": {}, "NumberList": { "content": "@Content", "vertical": false, "item": "@Content/Row", "defaultItemSize": 100, "columns": 3 },
            "Content": { "Row": { "Text": {} } } })");
  auto& list = Find<NumberList>("");
  list.Reset(14);
  EXPECT_EQ(list.Shown(), "0 1 2 3 4 5 6 7 8 9 10 11 ");
  EXPECT_EQ(list.Content()->Size(), Vec2(500, 250));
  const Vec3 corner = list.VisibleItem(5)->RectTransform().LocalPosition();
  EXPECT_NEAR(corner.X, 150, 1e-3) << "the second column, as the list runs to the right";
  EXPECT_NEAR(corner.Y, -250.0 / 3, 1e-3) << "its lowest cell";
  list.SetScrollPosition(1);
  EXPECT_EQ(list.Shown(), "3 4 5 6 7 8 9 10 11 12 13 ");
}

}  // namespace
}  // namespace Engine
