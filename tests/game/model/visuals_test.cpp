/*
 * Builds small scenes from JSON text and checks what the visual components on them do to pictures,
 * transforms, colours and seeds. The fixture registers the types beforehand, as the scene text
 * names components by type. Both tests show a scene, then look its objects up by path.
 */
#include "engine/motion/particles/particle_system.h"
#include "game/model/visuals/static_blurred_image.h"
#include "game/model/visuals/ui_grayscale_controller.h"
#include "game/types.h"
#include "tests/support/ui_test.h"

namespace Zelkin {
namespace {

class VisualsTest : public Testing::UiTest {
 protected:
  VisualsTest() { RegisterTypes(); }
};

TEST_F(VisualsTest, ABlurSpreadsAnEdgeAtAReducedSize) {
  Show(R"({ "/Blur": { "StaticBlurredImage": { "blur": 4, "iterations": 2, "desamplingRate": "x2" } } })");
  auto& image = Find<StaticBlurredImage>("Blur");
  image.Picture = std::make_shared<Engine::Picture>(100, 60, Engine::Color{0, 0, 0, 1});
  // The right half gets the default colour, which puts an upright edge at x = 50.
  for (int y = 0; y < 60; ++y) {
    for (int x = 50; x < 100; ++x) image.Picture->SetPixel(x, y, {});
  }
  image.ApplyBlur();
  // Halving gives 50x30, and 64x32 are the next powers of two. The edge falls at 50 / 100 * 64 =
  // 32, beside the pixel read here.
  EXPECT_EQ(image.Picture->Size(), (Engine::Vec2{64, 32}));
  EXPECT_NEAR(image.Picture->Pixel(31, 16).R, 0.5, 0.35);
}

TEST_F(VisualsTest, ComponentsActWhenTheirObjectAppears) {
  Show(R"({
    "/Scaled": { "rect": "center 500x1000", "ObjectPreserveAspectRatioScaler": { "refSize": [1000, 4000], "keepRectTransformHeight": true } },
    "/Slot": { "AutoFade": { "targetImage": "@Mark" }, "UIGrayscaleController": {}, "/Mark": { "Image": {} } },
    "/Effect": { "InheritSeed": {}, "ParticleSystem": {}, "/Part": { "ParticleSystem": {} } } })");
  Pass(1.5);
  // Width 500 over 1000 gives 0.5; 1000 / 0.5 makes the height 2000.
  EXPECT_FLOAT_EQ(Find("Scaled").Transform().LocalScale().X, 0.5f);
  EXPECT_FLOAT_EQ(Find<Engine::RectTransform>("Scaled").Height(), 2000);
  EXPECT_NEAR(Find<Engine::Image>("Slot/Mark").Color.A, 0.3, 0.2);
  EXPECT_EQ(Find<Engine::ParticleSystem>("Effect").Seed(), Find<Engine::ParticleSystem>("Effect/Part").Seed());
  Find<UIGrayscaleController>("Slot").SetChildrenGrayMaterialEnabled(true);
  EXPECT_TRUE(Find<Engine::Image>("Slot/Mark").Material->IsGrey);
}

}  // namespace
}  // namespace Zelkin
