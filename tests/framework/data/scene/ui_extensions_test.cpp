#include "engine/scene/scene_object.h"
#include "framework/data/scene/ui_rect_extensions.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::Rect;
using Engine::RectTransform;
using Engine::SceneObject;
using Engine::Vec2;
using Engine::Vec3;

struct UiExtensionsTest : Testing::EngineTest {
  static RectTransform& Add(RectTransform* parent, std::string_view place) {
    auto& rect = SceneObject::New("Rect", parent).AddComponent<RectTransform>();
    rect.Place(place);
    return rect;
  }
};

TEST_F(UiExtensionsTest, RectanglesArePlacedByTheirCorners) {
  RectTransform& parent = Add(nullptr, "1000x1000");
  RectTransform& rect = Add(&parent, "top right 100x40");
  using Place = void (*)(RectTransform&, Vec2);
  const std::pair<Place, Vec2> places[] = {{&UiRectExtensions::SetPositionOfPivot, {10, 10}},
                                           {&UiRectExtensions::SetLeftBottomPosition, {60, 30}},
                                           {&UiRectExtensions::SetLeftTopPosition, {60, -10}},
                                           {&UiRectExtensions::SetRightBottomPosition, {-40, 30}},
                                           {&UiRectExtensions::SetRightTopPosition, {-40, -10}}};
  for (const auto& [place, expected] : places) {
    place(rect, {10, 10});
    EXPECT_EQ(rect.LocalPosition(), Vec3(expected));
  }

  rect.SetLocalPosition({3, 4, 5});
  rect.SetLocalScale({2, 2, 2});
  UiRectExtensions::Stretch(rect);
  EXPECT_EQ(rect.Size(), parent.Size());
  EXPECT_EQ(rect.LocalPosition(), Vec3());
  EXPECT_EQ(rect.LocalScale(), Vec3(1, 1, 1));

  RectTransform& twin = Add(&parent, "bottom left 30x30");
  rect.Place("top left 70x70 +5,-5");
  UiRectExtensions::Clone(twin, rect);
  EXPECT_EQ(twin.AnchorMin(), UiRectExtensions::PivotTopLeft);
  EXPECT_EQ(twin.LocalPosition(), rect.LocalPosition());
  EXPECT_EQ(twin.Size(), Vec2(30, 30));
}

TEST_F(UiExtensionsTest, RectanglesAreBroughtBackInside) {
  RectTransform& bounds = Add(nullptr, "100x100");
  RectTransform& rect = Add(nullptr, "108x20");
  rect.SetPosition({-1, 46});
  EXPECT_EQ(UiRectExtensions::OutOfBoundsOffset(rect, bounds), Vec3(5, -6)) << "5 out at the left, 3 at the right";
  rect.SetSize({20, 20});
  rect.SetPosition({45, 0});
  EXPECT_EQ(UiRectExtensions::OutOfBoundsOffset(rect, bounds), Vec3(-5, 0));
  EXPECT_EQ(UiRectExtensions::GetWorldCenterPoint(rect), Vec3(45, 0));
  EXPECT_EQ(UiRectExtensions::GetWorldRect(rect, {2, 1}), (Rect{35, -10, 40, 20}));
}

}  // namespace
}  // namespace Veltrane
