/*
 * Each test shows a small screen described in JSON, lets game time pass, and then either reads the
 * values that tweens have written or samples pixels of a captured picture. The pixel tests go
 * through Red, which captures the view anew on each call. The waits fit the durations and speeds
 * in the JSON and the tweens, so a change to one means working out the other again.
 */
#include "engine/draw/render/view.h"
#include "engine/motion/particles/particle_system.h"
#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/particle_graphic.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/scroll_rect.h"
#include "engine/ui/widgets/slider.h"
#include "tests/support/ui_test.h"

namespace Engine {
namespace {

struct UiMotionTest : Testing::UiTest {
  /// How much red is seen at a point of the canvas, counted from its middle.
  float Red(float x, float y) {
    // Half of the 1125 by 2436 canvas is added, so Red(80, 80) reads pixel 642, 1298.
    const auto picture = View::Get().Capture();
    return picture->Pixel(static_cast<int>(1125 / 2.0f + x), static_cast<int>(2436 / 2.0f + y)).R;
  }
};

TEST_F(UiMotionTest, EverythingOnAScreenCanBeLedToAValue) {
  Show(R"({ "CanvasGroup": {}, "/Box": { "rect": "center 100x50", "Image": {} },
            "/Bar": { "rect": "top 200x20", "Slider": {} } })");
  auto& box = Find<RectTransform>("Box");
  auto& image = Find<Image>("Box");
  auto& bar = Find<Slider>("Bar");
  auto& group = Find<CanvasGroup>("");
  FadeTo(group, 0.5f, 1).SetEase(Ease::Linear);
  FadeTo(image, 0, 1).SetEase(Ease::Linear);
  AnchoredMoveYTo(box, 20, 1).SetEase(Ease::Linear);
  SlideTo(bar, 1, 1).SetEase(Ease::Linear);
  Pass(0.5);
  EXPECT_NEAR(group.Alpha, 0.75, 1e-4);
  EXPECT_NEAR(image.Color.A, 0.5, 1e-4);
  EXPECT_NEAR(box.AnchoredPosition().Y, 10, 1e-3);
  EXPECT_NEAR(bar.Value(), 0.5, 1e-4);
  // The first move has half a second left and would go on writing Y beside the new one.
  TweensOf(&box).Kill();
  AnchoredMoveYTo(box, -7, 0.1f);
  ColorTo(image, {1, 0, 0}, 0.1f);
  Pass(0.6);
  EXPECT_EQ(box.AnchoredPosition().Y, -7);
  EXPECT_EQ(image.Color.R, 1);
}

TEST_F(UiMotionTest, APlainRoundAreaFillsLikeAClock) {
  Show(
      R"({ "/Clock": { "rect": "center 400", "Image": { "color": "#FF0000", "radius": 200, "fill": "Radial360", "fillOrigin": 2, "fillAmount": 0.25 } } })");
  const auto quarters = [&] {
    std::string red;
    // The points go clockwise from the upper right, each about 113 from the middle and so inside
    // the radius of 200.
    for (const auto& [x, y] : {std::pair(80, 80), std::pair(80, -80), std::pair(-80, -80), std::pair(-80, 80)})
      red += Red(static_cast<float>(x), static_cast<float>(y)) > 0.9f ? "x" : ".";
    return red;
  };
  EXPECT_EQ(quarters(), "x...");
  EXPECT_LT(Red(180, 180), 0.1f) << "its corners stay round";
  Find("Clock").Transform().SetLocalAngles({0, 0, -90});
  Frames();
  EXPECT_EQ(quarters(), ".x..");
  // The turn by -90 still holds, so three quarters begin at the lower right and leave the upper
  // right bare.
  Find<Image>("Clock").SetFillAmount(0.75f);
  Frames();
  EXPECT_EQ(quarters(), ".xxx");
}

TEST_F(UiMotionTest, ParticlesAndTrailsAreSeenWhereTheyAre) {
  Show(R"({ "/Sparks": { "rect": "center 0x0 +100,0", "ParticleGraphic": {},
                        "ParticleSystem": { "bursts": [[0, 1]], "speed": 200, "direction": 0, "arc": 0, "size": 60, "color": "#FF0000", "lifetime": 2 } },
            "/Comet": { "rect": "center 0x0 +0,-300", "Trail": { "time": 1, "width": 40, "endWidth": 40, "color": "#FF0000" } } })");
  LocalMoveTo(Find("Comet").Transform(), {300, -300}, 0.5f).SetEase(Ease::Linear);
  // Half a second at speed 200 takes the spark from 100 to 200.
  Pass(0.5);
  EXPECT_GT(Red(200, 0), 0.9f);
  EXPECT_LT(Red(100, 0), 0.1f);
  EXPECT_GT(Red(150, -300), 0.9f);
  EXPECT_LT(Red(330, -300), 0.1f);
  // The trail at 150 was laid after 0.25 s and would be 0.75 s old at the next check, within its
  // time of 1, so without Clear it would still be seen.
  Find<Trail>("Comet").Clear();
  Pass(0.5);
  EXPECT_GT(Red(300, 0), 0.9f);
  EXPECT_LT(Red(150, -300), 0.1f);
}

}  // namespace
}  // namespace Engine
