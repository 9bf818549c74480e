/*
 * Checks the helpers for rectangles, cameras, sliders and touches with numbers that can be worked
 * out by hand. Rectangles are placed by short texts, either directly through Add or as a whole
 * layout through Show, and then compared in local, world or screen coordinates. The screen is 1125
 * wide and 2436 high, with y growing upwards, and the screen and camera tests count on that. The
 * slider test lets time go by with Pass, as its coroutine moves on only with the frames.
 */
#include "framework/data/scene/camera_extension.h"
#include "framework/data/scene/ui_rect_extensions.h"
#include "framework/extras/data/slider_extension.h"
#include "framework/extras/data/touch_extension.h"
#include "tests/support/ui_test.h"

namespace Veltrane {
namespace {

using Engine::Rect;
using Engine::RectTransform;
using Engine::SceneObject;
using Engine::Vec2;
using Engine::Vec3;

struct UiExtensionsTest : Testing::UiTest {
  // Without a parent the rectangle stands on its own, and its position is then one in the world.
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
  // The pivot is in the middle of the 100x40 rectangle, so a corner is 50 and 20 away from it. To
  // bring the left bottom corner to 10, 10 the pivot has to go to 60, 30, and for the right top
  // corner to -40, -10.
  const std::pair<Place, Vec2> places[] = {{&UiRectExtensions::SetPositionOfPivot, {10, 10}},
                                           {&UiRectExtensions::SetLeftBottomPosition, {60, 30}},
                                           {&UiRectExtensions::SetLeftTopPosition, {60, -10}},
                                           {&UiRectExtensions::SetRightBottomPosition, {-40, 30}},
                                           {&UiRectExtensions::SetRightTopPosition, {-40, -10}}};
  for (const auto& [place, expected] : places) {
    place(rect, {10, 10});
    EXPECT_EQ(rect.LocalPosition(), Vec3(expected));
  }

  // Position and scale are set to odd values first, so that Stretch has something to reset.
  rect.SetLocalPosition({3, 4, 5});
  rect.SetLocalScale({2, 2, 2});
  UiRectExtensions::Stretch(rect);
  EXPECT_EQ(rect.Size(), parent.Size());
  EXPECT_EQ(rect.LocalPosition(), Vec3());
  EXPECT_EQ(rect.LocalScale(), Vec3(1, 1, 1));

  RectTransform& twin = Add(&parent, "bottom left 30x30");
  rect.Place("top left 70x70 +5,-5");
  // The target comes first. It takes over the anchors and the position but keeps its own size,
  // 30x30 and not 70x70.
  UiRectExtensions::Clone(twin, rect);
  EXPECT_EQ(twin.AnchorMin(), UiRectExtensions::PivotTopLeft);
  EXPECT_EQ(twin.LocalPosition(), rect.LocalPosition());
  EXPECT_EQ(twin.Size(), Vec2(30, 30));
}

TEST_F(UiExtensionsTest, RectanglesAreBroughtBackInside) {
  RectTransform& bounds = Add(nullptr, "100x100");
  RectTransform& rect = Add(nullptr, "108x20");
  // The bounds reach from -50 to 50. The rectangle covers -55 to 53 across and 36 to 56 upwards,
  // so it is too wide to fit: the larger excess, 5 at the left, decides the way across, and 6 at
  // the top gives -6.
  rect.SetPosition({-1, 46});
  EXPECT_EQ(UiRectExtensions::OutOfBoundsOffset(rect, bounds), Vec3(5, -6)) << "5 out at the left, 3 at the right";
  rect.SetSize({20, 20});
  rect.SetPosition({45, 0});
  EXPECT_EQ(UiRectExtensions::OutOfBoundsOffset(rect, bounds), Vec3(-5, 0));
  EXPECT_EQ(UiRectExtensions::GetWorldCenterPoint(rect), Vec3(45, 0));
  // The factors stretch only the size, 20x20 to 40x20. The low corner stays at 35, -10.
  EXPECT_EQ(UiRectExtensions::GetWorldRect(rect, {2, 1}), (Rect{35, -10, 40, 20}));
}

TEST_F(UiExtensionsTest, RectanglesAreComparedOnTheScreen) {
  Show(R"({ "/Bounds": { "rect": "top left 100x100" }, "/Corner": { "rect": "top left 50x50 +60,-60" },
            "/Inside": { "rect": "top left 100x50" }, "/Far": { "rect": "bottom 10x10" } })");
  const auto rect = [this](const std::string& name) -> RectTransform& { return Find<RectTransform>(name); };
  const Rect seen = UiRectExtensions::GetScreenRect(rect("Corner"));
  // The top edge is 60 below the top of the screen and the rectangle is 50 high, so its low edge
  // is at 2436 - 110.
  EXPECT_NEAR(Distance(seen.Low(), {60, 2436 - 110}), 0, 0.01);
  EXPECT_NEAR(Distance(seen.Size(), {50, 50}), 0, 0.01);
  // Only the left top corner, 60 across and 60 down, lies within the 100x100 of the bounds.
  EXPECT_EQ(UiRectExtensions::CountCornersOutOfBounds(rect("Corner"), rect("Bounds")), 3);
  EXPECT_FALSE(UiRectExtensions::IsOutOfBounds(rect("Inside"), rect("Bounds"))) << "edges belong to it";
  EXPECT_TRUE(UiRectExtensions::IsTotallyOutOfBounds(rect("Far"), rect("Bounds")));
}

TEST_F(UiExtensionsTest, CamerasSeeTheGround) {
  auto& camera = SceneObject::New("Camera").AddComponent<Engine::Camera>();
  camera.IsOrthographic = false;
  camera.Transform().SetPosition({3, 10, 4});
  // The ray through the middle of the screen runs level at a height of 10 and never meets the
  // ground at y = 0, which gives a zero vector.
  EXPECT_EQ(CameraExtension::WorldPosFromScreenPos(camera, {500, 1218}), Vec3()) << "it looks at the horizon";
  camera.Transform().SetAngles({-90, 0, 0});
  EXPECT_FALSE(CameraExtension::WorldPosDistance(camera)) << "or at the sky";

  camera.Transform().SetAngles({90, 0, 0});
  const auto below = CameraExtension::WorldPosDistance(camera);
  EXPECT_NEAR(Distance(below->Position, {3, 0, 4}), 0, 1e-4);
  EXPECT_NEAR(below->Distance, 10, 1e-4);
  const float height = 10 * std::tan(30 * 3.14159265f / 180);  // of the upper half of what a field of 60 degrees shows
  // Looking straight down, the top of the picture points to +Z. Half the height is 10 * tan 30,
  // about 5.77, and half the width 5.77 * 1125 / 2436, about 2.67, so the corner is near 5.67, 0,
  // 9.77.
  const Vec3 corner = Vec3(3 + height * 1125 / 2436, 0, 4 + height);
  EXPECT_NEAR(Distance(CameraExtension::WorldPosFromScreenNormalized(camera, {1, 1}), corner), 0, 1e-3);

  camera.CullingMask = 1 << 5;
  // Only the low five bits of the layer count: 37 is 32 + 5 and so finds the camera for layer 5.
  EXPECT_EQ(CameraExtension::GetRenderingCameraByLayer(37), &camera);
  EXPECT_EQ(CameraExtension::GetRenderingCameraByLayer(0), nullptr);
}

TEST_F(UiExtensionsTest, SlidersFillOverTime) {
  auto& slider = SceneObject::New("Slider", &Canvas->Transform()).AddComponent<Engine::Slider>();
  int finished = 0;
  const auto fill = [&](float from, float to) {
    slider.StartCoroutine(SliderExtension::FillUntilValue(&slider, from, to, 2, [&] { ++finished; }));
  };
  fill(0, 1);
  Pass(1);
  EXPECT_NEAR(slider.Value(), 0.5, 0.02);
  EXPECT_EQ(finished, 0);
  // After 2.1 of the 2 seconds the end value has to be exact, and the callback has run once, not
  // once per frame.
  Pass(1.1);
  EXPECT_EQ(slider.Value(), 1);
  EXPECT_EQ(finished, 1);
  fill(0.3f, 0.3f);
  EXPECT_EQ(slider.Value(), 0.3f);
  EXPECT_EQ(finished, 2) << "without waiting for a frame";
}

TEST_F(UiExtensionsTest, TouchesMoveByTheFrame) {
  Frames();
  Engine::Touch touch;
  touch.Delta = {10, 0};
  EXPECT_EQ(TouchExtension::NormalizedDeltaPosition(touch), Vec2(10, 0));
  // The movement is scaled from the time of the touch to that of a frame: 10 in 1/30 of a second
  // makes 5 in a frame of 1/60. Above, without a time, it stays as it is.
  touch.DeltaTime = 1.0f / 30;
  EXPECT_NEAR(TouchExtension::NormalizedDeltaPosition(touch).X, 5, 1e-4);
}

}  // namespace
}  // namespace Veltrane
