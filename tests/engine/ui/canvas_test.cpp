/*
 * Sets up canvases and cameras and checks what comes out, either as numbers (sizes, corners,
 * converted points) or as colours read back from a captured picture. Tests that change a canvas's
 * size, sorting or alpha run Frames() before they look again. The views of 100 x 200 make the
 * shares passed to Seen() easy to turn into pixels.
 */
#include "engine/draw/render/view.h"
#include "engine/input/screen.h"
#include "engine/ui/canvas/graphic_raycaster.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/sprite_renderer.h"
#include "tests/support/ui_test.h"

namespace Engine {
namespace {

struct CanvasTest : Testing::UiTest {
  // One tolerance covers x, y and depth together.
  static float Off(Vec3 left, Vec3 right) { return Distance(left, right); }
  /// What is seen at a point, in shares of the view from its lower left corner: the letter of a pure colour.
  char Seen(float x, float y) {
    // The casts cut off fractions: in a view of 100 x 200 the point (0.25, 0.5) is pixel (25,
    // 100). A share of 1 would lie one pixel past the edge, so callers stay below it.
    const auto picture = View::Get().Capture();
    const Color color = picture->Pixel(static_cast<int>(x * static_cast<float>(picture->Width())),
                                       static_cast<int>(y * static_cast<float>(picture->Height())));
    // Red is asked first, so white would read as 'r' too. A colour with no part above a half gives
    // '-', which is how a faded picture is told from a full one.
    return color.R > 0.5f ? 'r' : color.G > 0.5f ? 'g' : color.B > 0.5f ? 'b' : '-';
  }
};

TEST_F(CanvasTest, ACanvasFillsEveryScreenWith2436UnitsOfHeight) {
  EXPECT_EQ(Canvas->RectTransform().Size(), Vec2(1125, 2436));
  View::Get().Resize(1920, 1080);
  Frames();
  EXPECT_EQ(Screen::Get().Size(), Vec2(1920, 1080));
  // The height stays and the width follows the shape of the view: 2436 * 16 / 9 = 4330.67.
  EXPECT_NEAR(Canvas->RectTransform().Width(), 2436 * 16.0 / 9, 0.01);
  EXPECT_NEAR(Canvas->RectTransform().Height(), 2436, 0.01);
  const auto corners = Canvas->RectTransform().WorldCorners();
  EXPECT_NEAR(corners.UpperLeft.Y - corners.LowerLeft.Y, 10, 1e-4) << "ten units of the world";

  auto& scaler = Canvas->Host().AddComponent<CanvasScaler>();
  // At 0 the width alone decides the scale, so 1125 units span the view.
  scaler.MatchWidthOrHeight = 0;
  Frames();
  EXPECT_NEAR(Canvas->RectTransform().Width(), 1125, 0.01);
  // Expand lets neither side fall below 1125 x 2436. This view is wider than that shape, so the
  // height stays 2436.
  scaler.MatchMode = ScreenMatchMode::Expand;
  Frames();
  EXPECT_NEAR(Canvas->RectTransform().Height(), 2436, 0.01);
}

TEST_F(CanvasTest, CamerasTurnTheWorldToTheScreenAndBack) {
  auto& camera = SceneObject::New("Camera").AddComponent<Camera>();
  camera.Transform().SetLocalPosition({1, 0, -10});
  EXPECT_EQ(Camera::Main(), nullptr);
  camera.Host().Tag = "MainCamera";
  EXPECT_EQ(Camera::Main(), &camera);
  // The view is ten units high, so 5 above the camera is the top edge, 2436. The third number is
  // the depth: 10 from z = -10 to 0, and on the way back -10 + 100 = 90.
  EXPECT_LT(Off(camera.WorldToScreen({1, 5, 0}), {562.5f, 2436, 10}), 1e-3);
  EXPECT_LT(Off(camera.ScreenToWorld({562.5f, 1218, 100}), {1, 0, 90}), 1e-3);

  camera.IsOrthographic = false;
  camera.FieldOfView = 90;
  camera.Transform().SetLocalAngles({0, 90, 0});  // looks along the x axis
  // At 90 degrees the view reaches as far up as it looks ahead, so 10 ahead and 10 up is again the
  // top edge.
  EXPECT_LT(Off(camera.WorldToScreen({11, 10, -10}), {562.5f, 2436, 10}), 1e-2);
  EXPECT_LT(Off(camera.ScreenRay({562.5f, 1218}).At(3), {4, 0, -10}), 1e-4);

  // A canvas in front of it covers what it sees.
  Canvas->SetMode(RenderMode::Camera);
  EXPECT_EQ(Canvas->ShownBy(), &camera);
  const auto corners = Canvas->RectTransform().WorldCorners();
  // The canvas stands 100 before the camera.
  EXPECT_LT(Off(camera.WorldToScreen(corners.UpperRight), {1125, 2436, 100}), 1e-2);
  EXPECT_EQ(ScreenToLocal(Canvas->RectTransform(), {562.5f, 1218}).value().Length() < 0.01f, true);
  EXPECT_TRUE(ContainsScreenPoint(Canvas->RectTransform(), {1124, 2435}));
  EXPECT_FALSE(ContainsScreenPoint(Canvas->RectTransform(), {1126, 2435}));
}

TEST_F(CanvasTest, SortingOrdersDecideWhatCoversWhat) {
  View::Get().Resize(100, 200);
  auto& camera = SceneObject::New("Camera").AddComponent<Camera>();
  camera.Transform().SetLocalPosition({0, 0, -10});
  camera.Host().Tag = "MainCamera";
  camera.Background = {0, 0, 1};
  Canvas->SetMode(RenderMode::Camera);
  Show(
      R"({ "/A": { "rect": "fill", "Image": { "color": "#F00" } }, "/B": { "rect": "left 50%x*", "Image": { "color": "#0F0" } } })");
  auto& sprite = SceneObject::New("Sprite").AddComponent<SpriteRenderer>();
  sprite.Sprite = std::make_shared<Sprite>(std::make_shared<Picture>(100, 100, Color{0, 0, 1}));
  Frames();
  // B is the later sibling and covers the left half of A.
  EXPECT_EQ(Seen(0.25f, 0.9f), 'g');
  EXPECT_EQ(Seen(0.75f, 0.9f), 'r');
  EXPECT_EQ(Seen(0.45f, 0.5f), 'b') << "as high in the order, but nearer than the canvas";
  Canvas->SortingOrder = 1;
  Frames();
  EXPECT_EQ(Seen(0.45f, 0.5f), 'g');

  auto& lifted = Find("A").AddComponent<Engine::Canvas>();
  lifted.SetOverridesSorting(true);
  lifted.SortingOrder = 2;
  Frames();
  EXPECT_EQ(Seen(0.25f, 0.9f), 'r');
  // A now comes last among its siblings, so it still covers B once the canvas that lifted it is
  // gone.
  Find("B").Transform().SetAsFirstSibling();
  DestroyNow(&lifted);
  Frames();
  EXPECT_EQ(Seen(0.25f, 0.9f), 'r');
  Canvas->Host().SetActive(false);
  sprite.Host().Layer = 3;
  // The mask holds layer 0 only; layer 3 would need the bit 8.
  camera.CullingMask = 1;
  Frames();
  EXPECT_EQ(Seen(0.5f, 0.5f), 'b') << "only the camera's background is left";
}

TEST_F(CanvasTest, GroupsFadeAndMasksCut) {
  View::Get().Resize(100, 200);
  Show(
      R"({ "CanvasGroup": {}, "/Window": { "rect": "top *x50%", "Image": { "color": "#00000000" }, "Mask": {}, "/A": { "rect": "center 5000", "Image": { "color": "#F00" } } },
            "/Round": { "rect": "bottom *x50%", "Image": { "radius": 500 }, "Mask": { "usesGraphic": true, "showsGraphic": false }, "/B": { "rect": "center 5000", "Image": { "color": "#0F0" } } } })");
  KeepPicture("masks");
  // B is drawn later and is 5000 wide and high, so this point would be green if Round's mask did
  // not cut it.
  EXPECT_EQ(Seen(0.5f, 0.9f), 'r');
  EXPECT_EQ(Seen(0.5f, 0.25f), 'g');
  EXPECT_EQ(Seen(0.02f, 0.01f), '-') << "the round corner";
  // Red falls to about 0.2, below the half that Seen() asks for.
  Find<CanvasGroup>("").Alpha = 0.2f;
  Frames();
  EXPECT_EQ(Seen(0.5f, 0.9f), '-');
}

TEST_F(CanvasTest, TheSafeAreaFollowsTheScreen) {
  int changes = 0;
  Screen& screen = Screen::Get();
  screen.Changed += [&] { ++changes; };
  EXPECT_EQ(screen.SafeArea(), (Rect{0, 0, 1125, 2436}));
  screen.SetSafeArea({0, 100, 1125, 2200});
  View::Get().Resize(1000, 2000);
  // The margins stay in pixels: 100 below and 2436 - 2300 = 136 above leave 2000 - 236 = 1764.
  EXPECT_EQ(screen.SafeArea(), (Rect{0, 100, 1000, 1764}));
  EXPECT_EQ(changes, 2);
}

}  // namespace
}  // namespace Engine
