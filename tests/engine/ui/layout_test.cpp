/*
 * Makes small trees of objects from template texts and compares where their rectangles end up.
 * Make() puts each one into a shared parent of 400 x 200; In() and Rects() turn the result into a
 * short text such as "150,80 100x40", counted from the parent's lower left corner. Plain
 * rectangles are right as soon as they are made, whereas groups and fitters do their work in a
 * frame or in an explicit Rebuild(). The last test counts layouts to show that unchanged things
 * are left alone.
 */
#include "engine/ui/layout/layout_group.h"

#include "engine/files/resources.h"
#include "engine/ui/layout/layout_element.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

/// Wants a width, and at any width a height that keeps its area, as a text does.
struct Paragraph : UiComponent, ILayoutElement, IResizeListener {
  static void Describe(TypeBuilder<Paragraph>& type) { type.Base<UiComponent>(); }
  LayoutWish Wish(Axis axis) const override {
    // It would like 600 but accepts any width down to 0; -1 states no wish.
    if (axis == Axis::Horizontal) return {0, 600, -1};
    // The height comes from the width it has at that moment, so widths must be settled before
    // heights are asked for: 360 wide wants 166.7, 280 wants 214.3.
    return {-1, 60000 / RectTransform().Width(), -1};
  }
  void OnResized() override { ++Resizes; }
  int Resizes = 0;
};

struct LayoutTest : Testing::EngineTest {
  LayoutTest() { Type::Of<Paragraph>(); }

  /// An object from the text of a template; its parent is 400 x 200.
  RectTransform& Make(const std::string& text) {
    // Each call writes the same file anew, so a test can make several objects with different
    // texts.
    Content("templates/made.json", text);
    if (!Parent) {
      // Made once for each test, so all objects of a test are siblings in it. It has no layout
      // group and leaves their rectangles alone.
      Parent = &SceneObject::New("Parent").AddComponent<LayoutElement>().RectTransform();
      Parent->SetSize({400, 200});
    }
    const auto made = Resources::Get().Load<SceneObject>("made");
    // Stops the test here, before the missing template would be used.
    if (!made) throw std::runtime_error("the template is wrong");
    return static_cast<RectTransform&>(Instantiate(*made, Parent).Transform());
  }
  /// Where it lies in its parent, counted from the lower left corner.
  static Rect In(const RectTransform& rect) {
    // The local position runs from the parent's pivot to the own pivot, and Low() from a pivot to
    // the lower left corner. For "center 100x40" this is 0 - 50 + 200 = 150 and 0 - 20 + 100 = 80.
    // Turning and scaling are not counted.
    const Vec2 low = rect.LocalPosition().Flat() + rect.Rect().Low() - rect.ParentRect()->Rect().Low();
    return {low.X, low.Y, rect.Width(), rect.Height()};
  }
  static std::string Text(Rect rect) {
    return Format("{0:0.#},{1:0.#} {2:0.#}x{3:0.#}", rect.X, rect.Y, rect.Width, rect.Height);
  }
  static std::string Rects(const RectTransform& parent) {
    std::string all;
    // Inactive children are listed too, in the order of the siblings.
    for (const auto& child : parent.Children()) all += Text(In(*RectTransform::Of(child.get()))) + "; ";
    return all;
  }

  RectTransform* Parent = nullptr;
};

TEST_F(LayoutTest, AFewWordsSayWhereARectangleIs) {
  // A percentage is a share of the parent and * its whole side: "left 25%x*-20" is 100 wide and
  // 200 - 20 = 180 high. With "top 50%+10x10%" the width is 210, which starts at 95 in the middle
  // and at 100 after the shift of 5. Four numbers after fill are the margins left, top, right and
  // bottom.
  const struct {
    const char* Words;
    const char* Place;
  } cases[] = {
      {"center 100x40", "150,80 100x40"},
      {"", "150,50 100x100"},
      {"top right 60 -20,-10", "320,130 60x60"},
      {"bottom *x50", "0,0 400x50"},
      {"left 25%x*-20", "0,10 100x180"},
      {"top 50%+10x10% pivot bottom left +5,0", "100,180 210x20"},
      {"fill", "0,0 400x200"},
      {"fill 40", "40,40 320x120"},
      {"fill 10,20,30,40", "10,40 360x140"},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(Text(In(Make(std::string(R"({ "rect": ")") + one.Words + "\" }"))), one.Place) << one.Words;
  }
  for (const char* wrong : {"middle", "10x", "fill 1,2,3", "+5"}) {
    Make(std::string(R"({ "rect": ")") + wrong + "\" }");
    // A wrong text notes one problem but still yields an object, so Make() does not throw.
    EXPECT_EQ(TakeProblems().size(), 1u) << wrong;
  }
}

TEST_F(LayoutTest, WhatTheWordsLeaveOutStaysAsItWas) {
  Content("templates/button.json", R"({ "rect": "top 200x40 +0,-10" })");
  // The place and shift of the template stay: 200 - 10 - 20 = 170.
  EXPECT_EQ(Text(In(Make(R"({ "use": "button", "rect": "100x20" })"))), "150,170 100x20");
  // A new edge drops the old shift, or the lower side would be at -10; the size stays.
  EXPECT_EQ(Text(In(Make(R"({ "use": "button", "rect": "bottom" })"))), "100,0 200x40");
  // A new shift replaces both numbers of the old one, so the top is at 200 again.
  EXPECT_EQ(Text(In(Make(R"({ "use": "button", "rect": "+7,0" })"))), "107,160 200x40");
}

TEST_F(LayoutTest, WhatSaysNothingOfItsPlaceFillsItsParent) {
  const RectTransform& top =
      Make(R"({ "/Veil": { "LayoutElement": {} }, "/Group": { "/Inner": { "LayoutElement": {} } } })");
  EXPECT_EQ(Rects(top), "0,0 400x200; 0,0 400x200; ");
  EXPECT_EQ(Rects(*RectTransform::Of(&top.Child(1))), "0,0 400x200; ");
}

TEST_F(LayoutTest, ARectangleFollowsItsParentAndItsOwnSettings) {
  RectTransform& rect = Make(R"({ "rect": "fill 40", "/Child": { "rect": "top right 10" } })");
  const RectTransform& child = *RectTransform::Of(&rect.Child(0));
  // The middle of the parent is the origin. The right and upper edges are at 160 and 60, and half
  // of the child's 10 goes off each.
  EXPECT_EQ(child.Position(), Vec3(155, 55));
  Parent->SetSize({600, 200});
  EXPECT_EQ(Text(In(rect)), "40,40 520x120");
  EXPECT_EQ(child.Position(), Vec3(255, 55));

  EXPECT_EQ(rect.OffsetMin(), Vec2(40, 40));
  EXPECT_EQ(rect.OffsetMax(), Vec2(-40, -40));
  // The upper right corner now lies at 600, 100 while the lower left one stays at 40, 40, which
  // leaves 560 x 60.
  rect.SetOffsetMax({0, -100});
  EXPECT_EQ(Text(In(rect)), "40,40 560x60");
  rect.SetPivot({0, 0});
  rect.SetSize({100, 50});
  rect.SetLocalPosition({0, 0});
  EXPECT_EQ(Text(In(rect)), "300,100 100x50") << "the local position counts from the parent's pivot";
  // It turns about its pivot, the lower left corner: the width of 100 now points up and the height
  // of 50 to the left.
  rect.SetLocalAngles({0, 0, 90});
  const auto corners = rect.WorldCorners();
  EXPECT_NEAR(Distance(corners.LowerLeft, {0, 0}), 0, 1e-3);
  EXPECT_NEAR(Distance(corners.UpperLeft, {-50, 0}), 0, 1e-3);
  EXPECT_NEAR(Distance(corners.UpperRight, {-50, 100}), 0, 1e-3);
  EXPECT_NEAR(Distance(corners.LowerRight, {0, 100}), 0, 1e-3);

  // Leaving the parent keeps the place in the world.
  rect.SetParent(nullptr);
  EXPECT_NEAR(Distance(rect.WorldCorners().UpperRight, {-50, 100}), 0, 1e-3);
}

TEST_F(LayoutTest, ChildrenStandInARowOrAColumn) {
  // Padding of 20 at the sides and 10 above and below leaves 360 x 180; after the title's 30 and a
  // gap of 10, Body gets 140. Hidden and Out take no room and keep their own rectangles.
  const RectTransform& column = Make(R"({ "rect": "fill", "VerticalLayout": { "spacing": 10, "padding": [20, 10] },
    "/Title": { "rect": "center 100x30" }, "/Hidden": { "active": false, "rect": "center 100" }, "/Out": { "rect": "left 5", "LayoutElement": { "staysOut": true } },
    "/Body": { "Paragraph": {} } })");
  // A takes 50 and C its 100; the other 250 are shared 1 to 2, so B gets 83.3 and C 100 + 166.7.
  const RectTransform& row =
      Make(R"({ "rect": "fill", "HorizontalLayout": { "alignment": "TopLeft", "expandHeight": true },
    "/A": { "rect": "50x30" }, "/B": { "LayoutElement": { "flexibleWidth": 1 } }, "/C": { "LayoutElement": { "preferredWidth": 100, "flexibleWidth": 2 } } })");
  Frames();
  // The text wants 600, gets the 360 that are there, and gives way where the height is too little.
  EXPECT_EQ(Rects(column), "150,160 100x30; 150,50 100x100; 0,97.5 5x5; 20,10 360x140; ");
  EXPECT_EQ(Rects(row), "0,0 50x200; 50,0 83.3x200; 133.3,0 266.7x200; ");
}

TEST_F(LayoutTest, LayoutsInLayoutsFitTheirContent) {
  const RectTransform& panel = Make(
      R"({ "rect": "top 300x10 pivot top", "ContentSizeFitter": { "height": true }, "VerticalLayout": { "padding": 10 },
    "/Row": { "HorizontalLayout": { "spacing": 20 }, "/A": { "rect": "50x30" }, "/B": { "rect": "70x40" } },
    "/Body": { "Paragraph": {} } })");
  // The heights add up from inside: the row is as high as B, 40, the text at 280 wide needs 214.3,
  // and with the padding this makes 274.3. The pivot is at the top, so the panel grows downwards
  // to 200 - 274.3 = -74.3.
  Frames();
  EXPECT_EQ(Rects(panel), "80,224.3 140x40; 10,10 280x214.3; ");
  EXPECT_EQ(Text(In(panel)), "50,-74.3 300x274.3");
  EXPECT_EQ(Rects(*RectTransform::Of(&panel.Child(0))), "0,5 50x30; 70,0 70x40; ");
}

TEST_F(LayoutTest, AGridFillsRowsOrColumns) {
  const std::string cells = R"("/A": {}, "/B": {}, "/C": {}, "/D": {}, "/E": {})";
  RectTransform& grid =
      Make(R"({ "rect": "fill", "GridLayout": { "cell": [100, 50], "alignment": "TopLeft", "spacing": 10 }, )" + cells +
           "}");
  Frames();
  // Three cells with gaps need 320 of the 400; a fourth would need 430.
  EXPECT_EQ(Rects(grid), "0,150 100x50; 110,150 100x50; 220,150 100x50; 0,90 100x50; 110,90 100x50; ");
  const RectTransform& fitted =
      Make(R"({ "ContentSizeFitter": { "width": true }, "GridLayout": { "cell": [100, 50], "spacing": 10 }, )" + cells +
           "}");
  for (int time = 0; time < 3; ++time) {
    Layouts::Get().Rebuild(const_cast<RectTransform&>(fitted));
    EXPECT_EQ(fitted.Width(), 100) << "the width counts the columns, so it must not follow them";
  }
  auto* layout = grid.Host().GetComponent<GridLayout>();
  layout->SetColumnCount(2);
  layout->SetFillsColumns(true);
  // The third number is the top: the first cell now starts at 200 - 20 - 50 = 130.
  layout->SetPadding({0, 0, 20, 0});
  Layouts::Get().Rebuild(grid);
  EXPECT_EQ(Rects(grid), "0,130 100x50; 0,70 100x50; 0,10 100x50; 110,130 100x50; 110,70 100x50; ");
}

TEST_F(LayoutTest, ProportionsAreKept) {
  const RectTransform& inside = Make(R"({ "AspectRatioFitter": { "mode": "FitInParent", "ratio": 1 } })");
  const RectTransform& around = Make(R"({ "AspectRatioFitter": { "mode": "EnvelopeParent", "ratio": 1 } })");
  Frames();
  EXPECT_EQ(inside.Size(), Vec2(200, 200));
  Parent->SetSize({300, 500});
  Frames();
  EXPECT_EQ(inside.Size(), Vec2(300, 300));
  // Fitting takes the shorter side of 300 x 500 and enveloping the longer one.
  EXPECT_EQ(around.Size(), Vec2(500, 500));
}

TEST_F(LayoutTest, NothingIsLaidOutThatDidNotChange) {
  RectTransform& column = Make(
      R"({ "rect": "fill", "VerticalLayout": {}, "/Body": { "Paragraph": {} }, "/Row": { "HorizontalLayout": {}, "/A": {} } })");
  Frames(2);
  const int before = Layouts::Get().Count();
  auto* text = column.Host().GetComponentInChildren<Paragraph>();
  EXPECT_EQ(text->Resizes, 1);
  // Turning changes no size, so neither a layout nor a resize may follow.
  column.SetLocalAngles({0, 0, 5});
  Frames(2);
  EXPECT_EQ(Layouts::Get().Count(), before);
  Parent->SetSize({300, 300});
  Frames(2);
  // One layout covers the column and the row inside it.
  EXPECT_EQ(Layouts::Get().Count(), before + 1);
  EXPECT_EQ(text->Resizes, 2);
  text->Host().SetActive(false);
  Frames(2);
  EXPECT_EQ(Layouts::Get().Count(), before + 2);
  // The inactive text keeps its last rectangle, 60000 / 300 = 200 high, and the row gets the whole
  // height.
  EXPECT_EQ(Rects(column), "0,100 300x200; 0,0 300x300; ");
}

}  // namespace
}  // namespace Engine
