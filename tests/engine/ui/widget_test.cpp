/*
 * The tests build screens from JSON, drive them with taps, drags, keys and passing frames, and
 * check what widgets show, where their parts lie and which events they tell. NumberList writes an
 * item's number into its label and can refuse or fail at a chosen index, so a string of labels
 * shows how a list fills, moves and recycles its views. The last test loads a crowded scene in
 * which Meddlers answer events with random changes, within a shared budget of acts, while random
 * input comes in. After each seed it stops the acts, lets go of the pointers and checks that
 * nothing is left pressed or dragged.
 */
#include "engine/draw/render/view.h"
#include "engine/input/input.h"
#include "engine/math/random.h"
#include "engine/motion/animation/animation_player.h"
#include "engine/motion/animation/animator.h"
#include "engine/motion/animation/tween_animation.h"
#include "engine/motion/timeline/signal_receiver.h"
#include "engine/motion/timeline/timeline_director.h"
#include "engine/motion/transform_tweens.h"
#include "engine/scene/scene.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/input_field.h"
#include "engine/ui/widgets/recycling_list.h"
#include "tests/support/ui_test.h"

namespace Engine {
namespace {

/// A list of its items' numbers.
struct NumberList : RecyclingList {
  static void Describe(TypeBuilder<NumberList>& type) { type.Base<RecyclingList>(); }
  // The two special indexes fail in different ways: the refused item loses its whole view during
  // the call, while the broken one keeps whatever text it had, since the throw comes before
  // SetText.
  void UpdateItem(ListItem& item) override {
    if (item.Index() == Refused) return DestroyNow(&item.Root());
    if (item.Index() == Broken) throw std::runtime_error("no data");
    item.Root().GetComponentInChildren<Label>()->SetText(std::to_string(item.Index()));
  }
  // The number is noted before the throw, so Recycled also holds the broken item.
  void OnBeforeRecycle(ListItem& item) override {
    Recycled += std::to_string(item.Index()) + " ";
    if (item.Index() == Broken) throw std::runtime_error("no data");
  }
  // Labels are read, not indexes, so a view that has moved without being filled again shows its
  // former number.
  std::string Shown() const {
    std::string all;
    for (const auto& item : Visible()) all += item->Root().GetComponentInChildren<Label>()->Text() + " ";
    return all;
  }
  std::string Recycled;
  // Items count from 0, so -1 matches none and turns the failure off.
  int Refused = -1, Broken = -1;
};

struct WidgetTest : Testing::UiTest {
  // Scenes name NumberList only as text, so its type is asked for before a test shows one.
  WidgetTest() { Type::Of<NumberList>(); }
};

TEST_F(WidgetTest, ATextWantsAsMuchRoomAsItsLettersTake) {
  Show(R"({ "/A": { "rect": "center 300x100", "Text": { "text": "Level 12", "size": 40 } } })");
  auto& label = Find<Label>("A");
  const float width = label.PreferredWidth(), height = label.PreferredHeight();
  EXPECT_GT(width, 100);
  EXPECT_LT(width, 300);
  label.SetText("Level 12, and all that comes after it");
  // The wanted width is not held to the rect's 300, while the wanted height follows the lines that
  // the text is broken into.
  EXPECT_GT(label.PreferredWidth(), 300);
  EXPECT_NEAR(label.PreferredHeight(), height * static_cast<float>(label.Layout().LineCount()), 1);
  label.SetFontSize(80);
  // Doubling the size doubles the height of a line, and the text, now wider than 600, needs at
  // least three of them: about six times the first height or more.
  EXPECT_GT(label.PreferredHeight(), height * 4);
  label.SetText("ab");
  const auto a = label.LetterCorners(0), b = label.LetterCorners(1);
  EXPECT_GT(b.LowerLeft.X, a.LowerLeft.X);
  EXPECT_GT(b.UpperLeft.Y, a.UpperLeft.Y) << "b is higher than a";
}

TEST_F(WidgetTest, AnOutlineOfAnySizeIsDrawnInTime) {
  Show(
      R"({ "Text": { "text": "A", "size": 130, "outlineWidth": 80, "shadowSoftness": 80, "shadowColor": "#000000" } })");
  const Vec2 middle = Middle("");
  // Capture has to finish drawing an outline of 80 and a shadow softness of 80 on a letter of size
  // 130 before a pixel can be read.
  EXPECT_EQ(View::Get().Capture()->Pixel(static_cast<int>(middle.X), 10).A, 1);
}

TEST_F(WidgetTest, AStyleIsWhatATextBeginsWith) {
  Content("styles/title.json", R"({ "size": 72, "bold": true, "color": "#FF0000" })");
  // The text's own color wins over the red of the style; size and bold are left to the style.
  Show(R"({ "/A": { "Text": { "text": "x", "style": "title", "color": "#00FF00" } } })");
  EXPECT_EQ(Find<Label>("A").FontSize(), 72);
  EXPECT_TRUE(Find<Label>("A").Style().IsBold);
  EXPECT_EQ(Find<Label>("A").Color, Color(0, 1, 0));
  // A style that does not exist fails while the screen is built, not later when the text is drawn.
  EXPECT_THROW(Show(R"({ "Text": { "style": "none" } })"), std::runtime_error);
}

TEST_F(WidgetTest, AToggleAndASliderTellOfChangesOnly) {
  Show(R"({ "/Switch": { "rect": "center 100", "Image": {}, "Toggle": { "mark": "@Dot" }, "/Dot": {} },
            "/Line": { "rect": "bottom 400x60", "Image": {}, "Slider": { "fill": "@Fill", "handle": "@Handle" }, "/Fill": {}, "/Handle": { "rect": "left 40x*" } } })");
  auto& toggle = Find<Toggle>("Switch");
  EXPECT_FALSE(Find("Switch/Dot").IsActive());
  std::string told;
  toggle.Changed += [&](bool on) { told += on ? "on " : "off "; };
  // The toggle is off already, so this tells nothing; the two taps and the last SetOn give the
  // three words.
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
  // The parts move although nothing is told: 0.25 of 400 puts the handle 100 from the left end,
  // which is -100 from the middle.
  slider.SetValueQuietly(0.25f);
  EXPECT_EQ(Middle("Line/Handle").X - Middle("Line").X, -100);
  EXPECT_EQ(RectTransform::Of(&Find("Line/Fill").Transform())->Width(), 100);
  // The value follows the place of the tap: (200 + 100) / 400 = 0.75.
  Tap(Middle("Line") + Vec2{100, 0});
  const Vec2 grip = Middle("Line/Handle") + Vec2{10, 0};
  // The grip is 10 beside the handle's middle. If the handle jumped under the finger, the press
  // alone would tell 0.775; instead the two steps of 100 tell 0.5 and 0.25.
  Drag(grip, grip - Vec2{200, 0}, 2);
  // Values are held to at most 1, so 7 is told as 1.
  slider.SetValue(7);
  EXPECT_EQ(told, "0.5 0.75 0.5 0.25 1 ") << "the handle is moved as it was taken, by its edge";
}

TEST_F(WidgetTest, ControlsShowWhatAnAnimationSetsAndAKnobSlides) {
  Content("motion/fill.json",
          R"({ "fields": { "Line/Slider.value": [[0, 0], [0.1, 0.5]], "Switch/Toggle.on": [[0, true]] } })");
  Show(R"({ "AnimationPlayer": { "clip": "motion/fill", "autoPlay": true },
            "/Line": { "rect": "bottom 400x60", "Slider": { "fill": "@Fill" }, "/Fill": {} },
            "/Switch": { "rect": "center 100", "Image": {}, "Toggle": { "knob": "@Knob" }, "/Knob": { "rect": "left 20 pivot center" } } })");
  // The clip lasts 0.1 s, so by now it has set its last values and does not write over the tap
  // that follows.
  Pass(0.2);
  EXPECT_EQ(Find<RectTransform>("Line/Fill").Width(), 200);
  // When on, the knob's middle stands on the right edge of the switch, 100 wide; that mirrors the
  // left edge where its rect puts it, at -50.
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
            "/Rows": { "rect": "top *x1600 pivot top" },
            "/Bar": { "rect": "right 20x*", "Scrollbar": { "direction": "BottomToTop" } } })");
  auto& scroll = Find<ScrollRect>("");
  const Vec2 middle = Middle("");
  EXPECT_EQ(scroll.NormalizedPosition().Y, 1);
  EXPECT_FLOAT_EQ(Find<Scrollbar>("Bar").Size(), 600.0f / 1600);
  Press(middle);
  Move(middle + Vec2{0, 20});
  Move(middle + Vec2{0, 120});
  // The content has moved by the whole way since the press, the first 20 included.
  EXPECT_NEAR(scroll.Content()->AnchoredPosition().Y, 120, 1e-3);
  Release(middle + Vec2{0, 120});
  Pass(0.5);
  EXPECT_GT(scroll.Content()->AnchoredPosition().Y, 200) << "it goes on by itself";
  // Otherwise the glide would still be running when the bar places the content.
  scroll.StopMovement();

  Find<Scrollbar>("Bar").SetValue(0);
  // The end lies at 1600 - 600 = 1000.
  EXPECT_FLOAT_EQ(scroll.Content()->AnchoredPosition().Y, 1000);
  Press(middle);
  Move(middle + Vec2{0, 20});
  Move(middle + Vec2{0, 220});
  // The finger goes 220 past the end, but the content follows only part of the way and comes back
  // to 1000 after the release. Clamped, further down, lets it go no way past the end.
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
            "/Pages": { "rect": "left 800x* pivot left",
              "/List": { "rect": "left 400x*", "Image": {}, "ScrollRect": { "content": "@Rows", "horizontal": false }, "/Rows": { "rect": "top *x1600 pivot top" } } } })");
  const Vec2 middle = Middle("");
  // The finger lands on the inner list, which scrolls only up and down. The way is mainly
  // sideways, so the outer page takes the drag and the inner content stays at 0, without even the
  // 10 it was moved vertically.
  Drag(middle, middle - Vec2{100, 10});
  EXPECT_LT(Find<ScrollRect>("").Content()->AnchoredPosition().X, -80);
  EXPECT_EQ(Find<ScrollRect>("Pages/List").Content()->AnchoredPosition().Y, 0);

  Press(middle);
  Move(middle + Vec2{200, 0});
  // The pressed object vanishes in the middle of the drag, so the page has to learn of the end
  // without it.
  Find("Pages/List").SetActive(false);
  Release(middle);
  EXPECT_FALSE(Find<ScrollRect>("").IsDragging()) << "also when the list is gone by then";
}

TEST_F(WidgetTest, AListFollowsOneFinger) {
  Show(
      R"({ "rect": "center 400x600", "Image": {}, "ScrollRect": { "content": "@Rows", "horizontal": false }, "/Rows": { "rect": "top *x1600 pivot top" } })");
  const auto& scroll = Find<ScrollRect>("");
  const Vec2 middle = Middle("");
  Press(middle, 0);
  Move(middle + Vec2{0, 100}, 0);
  const float place = scroll.Content()->AnchoredPosition().Y;
  // A second finger must neither move the content nor, by its release, end the drag of the first:
  // the next 50 of finger 0 still arrive in full.
  Press(middle - Vec2{0, 200}, 1);
  Move(middle - Vec2{0, 100}, 1);
  EXPECT_EQ(scroll.Content()->AnchoredPosition().Y, place);
  Release(middle, 1);
  Move(middle + Vec2{0, 150}, 0);
  EXPECT_NEAR(scroll.Content()->AnchoredPosition().Y, place + 50, 0.1f);
  Release(middle + Vec2{0, 150}, 0);
}

TEST_F(WidgetTest, ADragWithinOneSlowFrameMovesSlidersAndLists) {
  Show(
      R"({ "/Line": { "rect": "bottom 400x60", "Image": {}, "Slider": { "value": 0.5, "handle": "@Handle" }, "/Handle": { "rect": "center 60" } },
            "/List": { "rect": "center 400x600", "Image": {}, "ScrollRect": { "content": "@Rows", "horizontal": false }, "/Rows": { "rect": "top *x1600 pivot top" } } })");
  // Down, move and up go straight to the input with no frame between them, so the widgets get all
  // three at once. Middle gives the same place each time, because nothing has moved yet.
  const auto flick = [&](const std::string& path, Vec2 way) {
    Input& input = Input::Get();
    input.FingerDown(0, Middle(path));
    input.FingerMove(0, Middle(path) + way / 2);
    input.FingerUp(0, Middle(path) + way);
    Frames(2);
  };
  flick("Line/Handle", {100, 0});
  // The handle starts at 200 of 400, and 100 more gives 300 / 400.
  EXPECT_FLOAT_EQ(Find<Slider>("Line").Value(), 0.75f);
  flick("List", {0, 150});
  const Engine::RectTransform& rows = *Find<ScrollRect>("List").Content();
  // After two frames the content is just where the finger left it; the glide shows in the frames
  // after that.
  EXPECT_NEAR(rows.AnchoredPosition().Y, 150, 1e-3);
  Frames(5);
  EXPECT_GT(rows.AnchoredPosition().Y, 200) << "it goes on by itself";
}

TEST_F(WidgetTest, ASwipeThrowsAListAsFarAfterASlowFrame) {
  Show(
      R"({ "rect": "center 400x600", "Image": {}, "ScrollRect": { "content": "@Rows", "horizontal": false }, "/Rows": { "rect": "top *x9000 pivot top" } })");
  auto& scroll = Find<ScrollRect>("");
  Input& input = Input::Get();
  /// How far a swipe of 240 units in 0.2 s takes the list, if that time passes in so many frames.
  const auto swipe = [&](int frames, bool isMouse) {
    scroll.SetNormalizedPosition({0, 1});
    const Vec2 from = Middle("") - Vec2{0, 120};
    // MouseDown takes no place, so the mouse has to be moved there first.
    isMouse ? input.MouseMove(from), input.MouseDown(0) : input.FingerDown(0, from);
    for (int step = 1; step <= 12; ++step) {
      const Vec2 place = from + Vec2{0, 20.0f * static_cast<float>(step)};
      isMouse ? input.MouseMove(place) : input.FingerMove(0, place);
      // The release is sent before the last step, so it falls in the same frame as the last move.
      // The number of frames must divide 12: with 3, a step follows moves 4, 8 and 12, but 5 would
      // run six steps of 0.04 s and take 0.24 s.
      if (step == 12) isMouse ? input.MouseUp(0) : input.FingerUp(0, place);
      if (step % (12 / frames) == 0) Step(0.2 / frames);
    }
    Pass(3);
    return scroll.Content()->AnchoredPosition().Y;
  };
  for (const bool isMouse : {false, true}) {
    // One frame for each move gives the measure, and coarser runs may differ from it by an eighth.
    // With a single frame, the press, all twelve moves and the release arrive together.
    const float smooth = swipe(12, isMouse);
    for (const int frames : {1, 2, 3}) EXPECT_NEAR(swipe(frames, isMouse), smooth, smooth / 8) << frames << isMouse;
  }
}

TEST_F(WidgetTest, ANameIsTypedAndIsThereBeforeTheNextClick) {
  Show(
      R"({ "/Name": { "rect": "center 400x80", "Image": {}, "InputField": { "label": "@Label", "placeholder": "@Hint", "caret": "@Caret", "characterLimit": 6 },
              "/Label": { "Text": { "text": "old" } }, "/Hint": { "Text": { "text": "Your name" } }, "/Caret": { "rect": "center 4x60", "Image": {} } },
            "/Ok": { "rect": "bottom 100", "Image": {}, "Button": {} } })");
  auto& field = Find<InputField>("Name");
  std::string told;
  field.ValueChanged += [&](const std::string& text) { told += text + " "; };
  field.EndEdit += [&](const std::string& text) { told += "end:" + text + " "; };
  Find<Button>("Ok").Clicked += [&] { told += "ok "; };
  Tap("Name");
  // Switching the object off ends the editing and tells the field's text, which is empty although
  // the label said "old". Switching it on again does not bring the focus back.
  Find("Name").SetActive(false);
  Find("Name").SetActive(true);
  EXPECT_FALSE(field.IsFocused());
  EXPECT_EQ(std::exchange(told, ""), "end: ");
  // Nothing has the focus, so this letter is lost and is missing from what is told below.
  Type("x");
  Tap("Name");
  EXPECT_TRUE(field.IsFocused());
  // The caret stands behind four letters and goes back to two, so the Backspace takes the ñ as one
  // letter, although it is two bytes in UTF-8. The typed piece is told as one change, not letter
  // by letter.
  Type("Añna<Left><Left><Backspace>");
  Tap("Ok");
  // The edit ends before the button tells of its click, so a click handler finds the finished
  // text.
  EXPECT_EQ(told, "Añna Ana end:Ana ok ");
  told.clear();
  field.Focus();
  // The field holds Ana, and bella alone would make it 8 letters against a limit of 6. The piece
  // is refused as a whole, not cut.
  Type("bella<b>");
  Type("12");
  EXPECT_EQ(field.Text(), "Ana12") << "too long a text is not taken at all";
  // Escape brings back the text from before the editing, told first as a change and then as the
  // end.
  Type("<Escape>");
  EXPECT_EQ(told, "Ana12 Ana end:Ana ");
  // Text set from code is cut to the limit of 6, unlike typed text, which is refused.
  field.SetText("Christopher");
  EXPECT_EQ(Find<Label>("Name/Label").Text(), "Christ");
  EXPECT_FALSE(Find<Label>("Name/Hint").IsEnabled());
}

TEST_F(WidgetTest, ALongListMakesOnlyWhatIsSeen) {
  Show(
      R"({ "rect": "center 400x500", "Image": {}, "NumberList": { "content": "@Content", "horizontal": false, "item": "@Content/Row", "defaultItemSize": 90, "spacing": 10, "padding": [0, 20] },
            "/Content": { "/Row": { "Text": {} } } })");
  auto& list = Find<NumberList>("");
  int refreshes = 0, scrolls = 0;
  list.ItemsRefreshed += [&](int, int) { ++refreshes; };
  list.Scrolled += [&](Vec2) { ++scrolls; };
  list.Reset(1000);
  EXPECT_EQ(list.Shown(), "0 1 2 3 4 ");
  // Each item takes 90 + 10, the last has no spacing behind it, and the padding of 20 counts at
  // both ends: 100030.
  EXPECT_EQ(list.Content()->Height(), 1000 * 100 - 10 + 40);
  const Vec2 middle = Middle("");
  Drag(middle, middle + Vec2{0, 210}, 20);
  // The view now reaches from 210 to 710. Item 0 ended at 110 and is recycled, while item 6 begins
  // at 620 and has come in.
  EXPECT_EQ(list.Shown(), "1 2 3 4 5 6 ");
  EXPECT_EQ(list.Recycled, "0 ");
  EXPECT_GT(scrolls, 0);
  list.SetScrollPosition(1);
  EXPECT_EQ(list.Shown(), "995 996 997 998 999 ");
  EXPECT_EQ(list.Content()->ChildCount(), 7u) << "few views serve all items";

  bool isDone = false;
  EXPECT_TRUE(list.SmoothScrollTo(10, 0.2f, 0, 0, {}, [&] { isDone = true; }));
  // The last argument keeps this call from replacing the scroll that is still running, so it is
  // turned down.
  EXPECT_FALSE(list.SmoothScrollTo(20, 0.2f, 0, 0, {}, {}, false));
  Pass(0.3);
  EXPECT_TRUE(isDone);
  // The failure is reported once over three frames, so a callback that throws is not called again
  // in each of them.
  list.SmoothScrollTo(10, 0, 0, 0, [](float) -> bool { throw std::runtime_error("failed"); });
  Frames(3);
  EXPECT_EQ(TakeProblems().size(), 1u) << "a failing callback does not hold the list up";
  list.Refused = 12;
  // The list misses the destroyed view in the next frame and makes it anew, but UpdateItem
  // destroys it again, so 12 stays a gap until the refusal is lifted.
  DestroyNow(&list.VisibleItem(12)->Root());
  Frames();
  EXPECT_EQ(list.Shown(), "10 11 13 14 ");
  list.Refused = -1;
  Frames();
  EXPECT_EQ(list.Shown(), "10 11 12 13 14 ");
  EXPECT_EQ(list.Shown(), "10 11 12 13 14 ");
  // Items 13 and 14 become 11 and 12 with their old labels, and the two that come in at 13 and 14
  // are filled afresh.
  list.Remove(11, 2);
  EXPECT_EQ(list.Shown(), "10 13 14 13 14 ") << "those behind move up as they are, and new ones follow them";
  // From 1000 items two were removed and three are added here, which leaves 1001.
  list.Insert(0, 3);
  EXPECT_EQ(list.Count(), 1001);
  list.SetItemSize(13, 400);
  Frames();
  list.Refresh();
  // Scrolling has filled more views than this, but that is not told as a refresh.
  EXPECT_EQ(refreshes, 4);
  list.Reset(2);
  EXPECT_EQ(list.Shown(), "0 1 ");
  list.Reset(0);
  EXPECT_EQ(list.VisibleCount(), 0);
}

TEST_F(WidgetTest, AnItemThatFailsLeavesTheOthersOfItsListAlone) {
  Show(R"({ "rect": "center 400x500", "Image": {},
            "NumberList": { "content": "@Content", "horizontal": false, "item": "@Content/Row", "defaultItemSize": 100 },
            "/Content": { "/Row": { "Text": { "text": "old" } } } })");
  auto& list = Find<NumberList>("");
  // Rows are counted from the content, not from Visible(), so one that the list has let go but
  // left active would be found.
  const auto seen = [&] {
    std::size_t rows = 0;
    for (const auto& row : list.Content()->Children()) rows += row->Host().IsActive();
    return rows;
  };
  list.Broken = 3;
  list.Reset(20);
  // Item 3 keeps the text of the template, and the fill goes on with item 4.
  EXPECT_EQ(list.Shown(), "0 1 2 old 4 ");
  list.Remove(0, 1);
  // The others move up with the labels they had; only the new item at index 4 is filled.
  EXPECT_EQ(list.Shown(), "1 2 old 4 4 ");
  list.Refresh();
  // The view at index 3 showed 4 before, and its fill throws again, so that text stays.
  EXPECT_EQ(list.Shown(), "0 1 2 4 4 ");
  list.Reset(2);
  EXPECT_EQ(list.Shown(), "0 1 ");
  EXPECT_EQ(seen(), 2u) << "no former row stays behind";
  // UpdateItem fails for item 3 twice, in the first Reset and in Refresh; the third problem comes
  // from OnBeforeRecycle.
  EXPECT_EQ(TakeProblems().size(), 3u);
}

TEST_F(WidgetTest, PagesAreAsLargeAsTheViewAndComeToRestInIt) {
  Show(
      R"({ "rect": "center 50%x500", "Image": {}, "NumberList": { "content": "@Content", "vertical": false, "item": "@Content/Page", "defaultItemSize": 0, "snaps": true },
            "/Content": { "/Page": { "Text": {} } } })");
  auto& list = Find<NumberList>("");
  // With a default item size of 0 a page is as wide as the view, 50% of 1125 = 562.5, so one page
  // fills it.
  list.Reset(4);
  EXPECT_EQ(list.Shown(), "0 ");
  const Vec2 middle = Middle("");
  Drag(middle, middle - Vec2{150, 0}, 3);
  Pass(0.5);
  EXPECT_EQ(list.Shown(), "1 ") << "a flick is enough";
  Press(middle);
  Move(middle + Vec2{100, 0});
  // While the finger rests the drag loses its speed, and 100 is less than half of 562.5, so the
  // release brings page 1 back.
  Frames(60);
  Release(middle + Vec2{100, 0});
  Pass(0.5);
  EXPECT_EQ(list.Shown(), "1 ") << "a short slow drag is taken back";
  // The wheel call carries no place, so the mouse has to be put over the list first.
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
            "/Content": { "/Row": { "Text": {} } } })");
  auto& list = Find<NumberList>("");
  // The list runs sideways in lines of three, so 14 items need 5 lines of 100, which is 500 wide.
  // A view of 400 shows four lines, 12 items.
  list.Reset(14);
  EXPECT_EQ(list.Shown(), "0 1 2 3 4 5 6 7 8 9 10 11 ");
  EXPECT_EQ(list.Content()->Size(), Vec2(500, 250));
  // Item 5 is the third of the second line. That line reaches from 100 to 200, with its middle at
  // 150, and the lowest of three cells lies one cell height, 250 / 3, under the middle.
  const Vec3 corner = list.VisibleItem(5)->RectTransform().LocalPosition();
  EXPECT_NEAR(corner.X, 150, 1e-3) << "the second column, as the list runs to the right";
  EXPECT_NEAR(corner.Y, -250.0 / 3, 1e-3) << "its lowest cell";
  list.SetScrollPosition(1);
  // Scrolled by 100, the first line is gone as a whole, and the last one holds just 12 and 13.
  EXPECT_EQ(list.Shown(), "3 4 5 6 7 8 9 10 11 12 13 ");
}

/// Hears everything that happens on its object, and does anything to anyone while it is told.
struct Meddler : UiComponent,
                 IPointerEnterHandler,
                 IPointerExitHandler,
                 IPointerDownHandler,
                 IPointerUpHandler,
                 IPointerClickHandler,
                 IBeginDragHandler,
                 IEndDragHandler,
                 IDropHandler,
                 ISelectHandler,
                 IDeselectHandler,
                 IResizeListener {
  // Act is given a name because animation events and the "@Meddler.Act" entries of the scene call
  // it by text.
  static void Describe(TypeBuilder<Meddler>& type) { type.Base<UiComponent>().Operation("Act", &Meddler::Act); }
  // Dice and Left are shared by all Meddlers, so one seed and one budget hold for the whole scene.
  // While Left is 0 they hear events but change nothing.
  static inline Random Dice{0};
  static inline int Left = 0;

  void OnAwake() override {
    const auto act = Method<&Meddler::Act>(this);
    for (const auto& one : Host().Components()) {
      // The ifs are not chained, so a component of several kinds is heard for each of them. The
      // events differ in their arguments, so Hear is made for each set and drops them.
      if (auto* button = dynamic_cast<Button*>(one.get())) button->Clicked += act;
      if (auto* toggle = dynamic_cast<Toggle*>(one.get())) toggle->Changed += Method<&Meddler::Hear<bool>>(this);
      if (auto* slider = dynamic_cast<SlidingControl*>(one.get()))
        slider->Changed += Method<&Meddler::Hear<float>>(this);
      if (auto* scroll = dynamic_cast<ScrollRect*>(one.get())) scroll->Scrolled += Method<&Meddler::Hear<Vec2>>(this);
      if (auto* list = dynamic_cast<RecyclingList*>(one.get())) {
        list->ItemsRefreshed += Method<&Meddler::Hear<int, int>>(this);
        list->ScrollPositionChanged += Method<&Meddler::Hear<double>>(this);
      }
      if (auto* field = dynamic_cast<InputField*>(one.get())) {
        field->ValueChanged += Method<&Meddler::Hear<const std::string&>>(this);
        field->EndEdit += Method<&Meddler::Hear<const std::string&>>(this);
      }
      if (auto* director = dynamic_cast<TimelineDirector*>(one.get())) director->Stopped += act;
      // The timeline of the test sends the signal "Go".
      if (auto* receiver = dynamic_cast<SignalReceiver*>(one.get())) receiver->Reaction("Go") += act;
      if (auto* player = dynamic_cast<AnimationPlayer*>(one.get())) player->Ended += act;
      if (auto* animator = dynamic_cast<Animator*>(one.get()))
        animator->ClipEnded += Method<&Meddler::Hear<const std::string&>>(this);
    }
  }
  template <class... Args>
  void Hear(Args...) {
    Act();
  }
  bool GoesOn(float) {
    // Act may destroy this object, so nothing of it is used afterwards.
    Act();
    return true;
  }
  void OnPointerEnter(PointerData&) override { Act(); }
  void OnPointerExit(PointerData&) override { Act(); }
  void OnPointerDown(PointerData&) override { Act(); }
  void OnPointerUp(PointerData&) override { Act(); }
  void OnPointerClick(PointerData&) override { Act(); }
  void OnBeginDrag(PointerData&) override { Act(); }
  void OnEndDrag(PointerData&) override { Act(); }
  void OnDrop(PointerData&) override { Act(); }
  void OnSelect(EventData&) override { Act(); }
  void OnDeselect(EventData&) override { Act(); }
  void OnResized() override { Act(); }

  template <class T>
  static T* Any() {
    // The search runs anew on each call, because an earlier act may have destroyed what was there.
    // Range leaves out its upper end, so the index stays within the list, and an empty list gives
    // null.
    const auto all = Scenes::Get().FindComponents<T>(true);
    return all.empty() ? nullptr : all[static_cast<std::size_t>(Dice.Range(0, static_cast<int>(all.size())))];
  }
  Tween Starts(Tween tween) {
    // With Act on all five stages, a tween can be killed, restarted or robbed of its target from
    // within its own calls.
    const auto act = Method<&Meddler::Act>(this);
    return tween.OnStart(act).OnUpdate(act).OnComplete(act).OnKill(act).OnRewind(act);
  }

  void Act() {
    // Acts set off events that call Act again, one inside another. Each act that goes through
    // takes one from the budget, so the nesting comes to an end; about two calls in three do
    // nothing and cost nothing.
    if (Left <= 0 || Dice.Range(0, 3)) return;
    --Left;
    auto *from = Any<Engine::RectTransform>(), *to = Any<Engine::RectTransform>();
    // The second one is drawn from the same components, so it is null only when this one is.
    if (!from) return;
    SceneObject& one = from->Host();
    const float share = Dice.Range(0.0f, 1.0f);
    const int count = Dice.Range(0, 12);
    // This is false one time in four, and only then do cases 3 to 5 destroy instead of reordering.
    const bool isGentle = Dice.Range(0, 4);
    switch (Dice.Range(0, 26)) {
      case 0:
        return one.SetActive(!one.IsActiveSelf());
      case 1:
        if (auto* component = Any<Component>()) component->SetEnabled(!component->IsEnabled());
        return;
      case 2:
        // Putting an object under one of its own descendants would close a ring, so such a pair is
        // passed over.
        if (!to->IsBelow(*from)) from->SetParent(to, false);
        return;
      case 3:
        return isGentle ? one.Transform().SetAsLastSibling() : Destroy(&one);
      case 4:
        return isGentle ? one.Transform().SetAsLastSibling() : DestroyNow(&one);
      case 5:
        // This object may go in the middle of its own handler, so the case returns without using
        // it again; the next case does the same for the component alone.
        return isGentle ? one.Transform().SetAsLastSibling() : DestroyNow(&Host());
      case 6:
        return DestroyNow(this);
      case 7:
        if (auto* component = Any<Selectable>()) DestroyNow(component);
        return;
      case 8:
        // Copies bring their own Meddlers and children, so the scene could grow without end. The
        // number is read before copying, so one large copy can still end above 400.
        if (Scenes::Get().FindComponents<Component>(true).size() < 400) Instantiate(one, to);
        return;
      case 9:
        // One in five of these loads the scene anew while a handler of the old one is still
        // running.
        if (!Dice.Range(0, 5)) Scenes::Get().Load("wild");
        return;
      case 10:
        // Tweens share the id "any", so case 12 can reach them no matter which Meddler started
        // them.
        Starts(MoveTo(*from, {100 * share, 0, 0}, share / 10)).SetLoops(count % 3, LoopType::Yoyo).SetId("any");
        return;
      case 11:
        // The sequence and both of its tweens have their own calls to Act, so a part can be
        // changed while the whole is playing.
        Starts(Sequence()
                   .Append(Starts(ScaleTo(*from, share, share / 10)))
                   .Join(Starts(MoveTo(*to, {}, 0)))
                   .Call(Method<&Meddler::Act>(this)))
            .SetId("any")
            .SetAutoKill(count > 6);
        return;
      case 12:
        // Counts 0 to 3 complete, 4 to 7 restart and 8 to 11 kill, with true passed for 10 and 11.
        count < 4   ? TweensOf("any").Complete()
        : count < 8 ? TweensOf("any").Restart()
                    : TweensOf("any").Kill(count > 9);
        return;
      case 13:
        if (auto* list = Any<RecyclingList>()) list->Reset(count);
        return;
      case 14:
        // Place and number are not fitted to the list: a count of 11 asks for 11 items at place 5,
        // even if the list is shorter. Removing in the next case goes past the end in the same
        // way.
        if (auto* list = Any<RecyclingList>()) list->Insert(count / 2, count);
        return;
      case 15:
        if (auto* list = Any<RecyclingList>()) list->Remove(count / 2, count);
        return;
      case 16:
        if (auto* list = Any<RecyclingList>()) list->Refresh();
        return;
      case 17:
        if (auto* list = Any<RecyclingList>())
          list->SmoothScrollTo(count, share / 10, 0, 0, Method<&Meddler::GoesOn>(this), Method<&Meddler::Act>(this));
        return;
      case 18:
        if (auto* scroll = Any<ScrollRect>()) scroll->SetNormalizedPosition({share, share});
        return;
      case 19:
        if (auto* slider = Any<SlidingControl>()) slider->SetValue(share);
        if (auto* toggle = Any<Toggle>()) toggle->SetOn(!toggle->IsOn());
        return;
      case 20:
        if (auto* field = Any<InputField>()) count < 6 ? field->SetText(std::to_string(count)) : field->Focus();
        return;
      case 21:
        if (auto* director = Any<TimelineDirector>())
          count < 4 ? director->Stop() : count < 8 ? director->Play() : director->SetTime(share);
        return;
      case 22:
        if (auto* tweens = Any<TweenAnimation>())
          count < 4 ? tweens->Complete() : count < 8 ? tweens->Restart() : tweens->GoTo(share / 10, true);
        if (auto* animator = Any<Animator>()) animator->Play(count < 6 ? "A" : "B");
        if (auto* player = Any<AnimationPlayer>()) count < 6 ? player->Play() : player->Stop();
        return;
      case 23:
        if (auto* events = EventSystem::Current()) events->SetSelected(&one);
        return;
      case 24:
        return from->SetSize({500 * share, 300});
      case 25:
        // This may come while a layout is already at work, since OnResized calls Act too.
        return Layouts::Get().Rebuild(*from);
    }
  }
};

struct WildList : RecyclingList {
  static void Describe(TypeBuilder<WildList>& type) { type.Base<RecyclingList>(); }
  void Meddle() {
    // The Meddler is looked up on each call, because it may have been destroyed while the list
    // lives on.
    if (auto* meddler = Host().GetComponent<Meddler>()) meddler->Act();
  }
  void OnStart() override { Reset(30); }
  void UpdateItem(ListItem& item) override {
    // The index is checked before Meddle, which may shorten the list or destroy it.
    EXPECT_TRUE(item.Index() >= 0 && item.Index() < Count());
    Meddle();
  }
  void OnBeforeRecycle(ListItem&) override { Meddle(); }
};

TEST_F(WidgetTest, HandlersThatDoAnythingBreakNothing) {
  Type::Of<Meddler>();
  Type::Of<WildList>();
  // Several things fall on 0.05 s on purpose of the data: a signal, the start of the activation
  // clip and an animation event that calls Act. The director loops, so they come again and again.
  Content("timelines/wild.json", R"({ "tracks": [
    { "class": "SignalTrack", "clips": [[0, "Go"], [0.05, "Go"], [0.1, "Go"]] },
    { "class": "ActivationTrack", "object": "Sub", "clips": [[0.05, 0.02]] },
    { "class": "AnimationTrack", "clips": [{ "start": 0, "clip": { "fields": { "scale": [[0, 0.5], [0.1, 1]] }, "events": [{ "time": 0.05, "operation": "Act" }] } }] } ] })");
  // The rows of WildList are made from this template, so each brings a button and a Meddler of its
  // own.
  Content("templates/row.json",
          R"({ "Image": {}, "Button": {}, "Meddler": {}, "/Label": { "Text": { "text": "x" } } })");
  // The scene puts the kinds of component that Meddler listens to on objects that have a Meddler.
  // On "Move" the tweens and the player both write scale, and the tweens and state A both write
  // the activity of "Sub", so they also get in each other's way.
  Content("scenes/wild.json", R"({
    "/Events": { "EventSystem": {}, "StandaloneInputModule": {} },
    "/Screen": { "Canvas": {}, "GraphicRaycaster": {},
      "/Pages": { "rect": "fill", "Image": {}, "ScrollRect": { "content": "@Content", "vertical": false }, "Meddler": {},
        "/Content": { "rect": "left 2000x*", "HorizontalLayout": {}, "ContentSizeFitter": { "width": true },
          "/List": { "rect": "left 600x*", "Image": {}, "WildList": { "content": "@Items", "horizontal": false, "item": "row" }, "Meddler": {}, "/Items": {} },
          "/Column": { "rect": "left 500x2000", "Image": {}, "VerticalLayout": {}, "Meddler": {},
            "/Switch": { "Image": {}, "Toggle": { "mark": "@Mark", "knob": "@Knob" }, "Meddler": {}, "/Mark": {}, "/Knob": { "Image": {} } },
            "/Line": { "Image": {}, "Slider": { "handle": "@Grip" }, "Meddler": {}, "/Grip": { "rect": "left 40x*", "Image": {} } },
            "/Name": { "Image": {}, "InputField": { "label": "@Label", "caret": "@Caret" }, "Meddler": {}, "/Label": { "Text": {} }, "/Caret": { "Image": {} } },
            "/Show": { "Image": {}, "Button": {}, "SignalReceiver": {}, "TimelineDirector": { "timeline": "timelines/wild", "autoPlay": true, "wrap": "Loop" }, "Meddler": {}, "/Sub": { "Meddler": {} } },
            "/Move": { "Image": {}, "Meddler": {}, "TweenAnimation": { "autoPlay": true, "completed": "@Meddler.Act", "tweens": [
                { "field": "scale", "from": 0, "duration": 0.1, "completed": "@Meddler.Act" }, { "field": "Sub/active", "to": false, "duration": 0.05, "completed": "@Meddler.Act" }] }, "AnimationPlayer": { "autoPlay": true, "clip": { "fields": { "scale": [[0, 0.5], [0.1, 1]] }, "events": [{ "time": 0.05, "operation": "Act" }] } },
              "Animator": { "controller": { "states": {
                "A": { "clip": { "fields": { "Sub/active": [[0, true], [0.1, false]] }, "events": [{ "time": 0.05, "operation": "Act" }] }, "next": "B" },
                "B": { "clip": { "fields": { "size": [[0, [100, 100]], [0.1, [200, 200]]] } }, "next": "A" } } } }, "/Sub": { "Image": {}, "Meddler": {} } }
          } } } } })");
  for (std::uint32_t seed = 0; seed < 40; ++seed) {
    SCOPED_TRACE(seed);
    // Seed and budget are set before the load, because handlers can act while the scene is being
    // built.
    Meddler::Dice.Seed(seed);
    Meddler::Left = 300;
    Scenes::Get().Load("wild");
    // The input has its own source of numbers, so a seed gives the same input however many numbers
    // the acts take from Meddler::Dice.
    Random dice(seed);
    Input& input = Input::Get();
    for (int frame = 0; frame < 60; ++frame) {
      // Seeds 0, 4, 8 and so on use the mouse alone, 1, 5, 9 mouse and fingers together, and the
      // remaining ones fingers alone.
      if (seed % 4 < 2) {
        input.MouseMove({dice.Range(0.0f, 1125.0f), dice.Range(0.0f, 2436.0f)});
        const int what = dice.Range(0, 6);
        if (what == 0) input.MouseDown(0);
        if (what == 1) input.MouseUp(0);
        if (what == 2) input.MouseWheel({0, 1});
      }
      for (int finger = 0; finger < 3 && seed % 4; ++finger) {
        const Vec2 at{dice.Range(0.0f, 1125.0f), dice.Range(0.0f, 2436.0f)};
        const int what = dice.Range(0, 6);
        // Moves and releases are also sent for fingers that are not down.
        what == 0   ? input.FingerDown(finger, at)
        : what == 1 ? input.FingerUp(finger, at)
                    : input.FingerMove(finger, at);
      }
      if (dice.Range(0, 4) == 0) input.Type("a");
      if (dice.Range(0, 9) == 0) input.KeyDown("Return"), input.KeyUp("Return");
      Frames();
      // Acts can destroy all the buttons, so the scene is loaded again to give the remaining
      // frames something to hit.
      if (!Meddler::Any<Button>()) Scenes::Get().Load("wild");
    }
    // The budget is emptied first, so the releases and the last frames set off no new acts. What
    // is still pressed or dragged after them has missed its end.
    Meddler::Left = 0;
    input.MouseUp(0);
    for (int finger = 0; finger < 3; ++finger) input.FingerUp(finger, {});
    Frames(3);
    for (const auto* one : Scenes::Get().FindComponents<ScrollRect>(true))
      EXPECT_FALSE(one->IsDragging()) << one->Host().Name;
    for (const auto* one : Scenes::Get().FindComponents<Selectable>(true))
      EXPECT_FALSE(one->IsPressed()) << one->Host().Name;
    for (const std::string& problem : TakeProblems()) {
      EXPECT_TRUE(problem.find(" has no ") != std::string::npos) << problem;  // an animation misses what was destroyed
    }
    // The run ends at the first seed that fails, so later ones do not bury its messages.
    if (HasFailure()) break;
  }
  Scenes::Get().Load("wild");
  Frames(5);
  // The five frames before pass without acts; filled only here, the budget is there for the
  // handlers called while Loop is let go.
  Meddler::Left = 300;
  Loop = nullptr;  // and at the end of the game
}

}  // namespace
}  // namespace Engine
