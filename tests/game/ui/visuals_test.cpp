/*
 * Builds small scenes from JSON and checks what the visual components leave in them: sizes,
 * scales, colours, texts and corner counts. The fixture registers the types before a test calls
 * Show, and Find then reaches the objects by their path. Where an effect takes time, Pass lets it
 * run before the result is read.
 */
#include "engine/motion/particles/particle_system.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/layout/layout_group.h"
#include "engine/ui/widgets/scroll_rect.h"
#include "game/board/travel/transform_fx_extension.h"
#include "game/extras/types.h"
#include "game/extras/visuals/static_blurred_image.h"
#include "game/model/words/zk_utils.h"
#include "game/screens/home/pallomar_utils.h"
#include "game/types.h"
#include "game/ui/visuals/ui_grayscale_controller.h"
#include "tests/support/ui_test.h"

namespace Zelkin {
namespace {

class VisualsTest : public Testing::UiTest {
 protected:
  VisualsTest() {
    RegisterTypes();
    RegisterExtras();
  }
};

TEST_F(VisualsTest, ABlurSpreadsAnEdgeAtAReducedSize) {
  Show(R"({ "/Blur": { "StaticBlurredImage": { "blur": 4, "iterations": 2, "desamplingRate": "x2" } } })");
  auto& image = Find<StaticBlurredImage>("Blur");
  image.Picture = std::make_shared<Engine::Picture>(100, 60, Engine::Color{0, 0, 0, 1});
  for (int y = 0; y < 60; ++y) {
    for (int x = 50; x < 100; ++x) image.Picture->SetPixel(x, y, {});
  }
  image.ApplyBlur();
  // Half of 100x60 is 50x30, and the next powers of two above these are 64 and 32.
  EXPECT_EQ(image.Picture->Size(), (Engine::Vec2{64, 32}));
  // Column 31 of 64 lies beside the edge, on the side that had red 0, so a value well above 0
  // shows that the other side has bled in.
  EXPECT_NEAR(image.Picture->Pixel(31, 16).R, 0.5, 0.35);
}

TEST_F(VisualsTest, ComponentsActWhenTheirObjectAppears) {
  Show(R"({
    "/Scaled": { "rect": "center 500x1000", "ObjectPreserveAspectRatioScaler": { "refSize": [1000, 4000], "keepRectTransformHeight": true, "page": "Shop" } },
    "/Slot": { "AutoFade": { "targetImage": "@Mark" }, "UIGrayscaleController": {}, "/Mark": { "Image": {} } },
    "/Effect": { "InheritSeed": {}, "ParticleSystem": {}, "/Part": { "ParticleSystem": {} } } })");
  Pass(1.5);
  // The width gives the scale, 500 / 1000 = 0.5, and the height becomes 1000 / 0.5 = 2000, so that
  // it still covers 1000 once scaled.
  EXPECT_FLOAT_EQ(Find("Scaled").Transform().LocalScale().X, 0.5f);
  EXPECT_FLOAT_EQ(Find<Engine::RectTransform>("Scaled").Height(), 2000);
  EXPECT_NEAR(Find<Engine::Image>("Slot/Mark").Color.A, 0.3, 0.2);
  EXPECT_EQ(Find<Engine::ParticleSystem>("Effect").Seed(), Find<Engine::ParticleSystem>("Effect/Part").Seed());
  Find<UIGrayscaleController>("Slot").SetChildrenGrayMaterialEnabled(true);
  EXPECT_TRUE(Find<Engine::Image>("Slot/Mark").Material->IsGrey);
}

TEST_F(VisualsTest, ACountAndAScrollEndOnTheirTargetsAndEffectsFitTheirPlace) {
  Show(R"({
    "/Score": { "Text": { "text": " 10" } },
    "/List": { "ScrollRect": { "content": "@Rows" }, "/Rows": { "GridLayout": {} } },
    "/Place": { "rect": "center 50x300", "FxPreserveAspectRatioScaler": { "refSize": [100, 200] } } })");
  // Both effects last 0.2 and run side by side, so the Pass of 0.3 outlasts them.
  Pallomar::Utils::DoCounter(Find<Engine::Label>("Score"), 25, 0.2f);
  Pallomar::Utils::ScrollUsingTopPadding(Find<Engine::ScrollRect>("List"), -40, 0.2f);
  Pass(0.3);
  EXPECT_EQ(Find<Engine::Label>("Score").Text(), "25");
  EXPECT_EQ(Find<Engine::GridLayout>("List/Rows").Padding().Top, -40);

  const Engine::Transform* fx =
      TransformFxExtension::InstantiateFx(&Find("Place").Transform(), &Find("Score").Transform(), -1, true);
  // A place of 50x300 for a reference of 100x200 gives the ratios 0.5 and 1.5, and the smaller one
  // is expected.
  EXPECT_FLOAT_EQ(fx->LocalScale().X, 0.5f);
}

TEST_F(VisualsTest, CornersCountWhileTheyAreOnTheScreen) {
  Show(
      R"({ "/In": { "rect": "center 100" }, "/Half": { "rect": "center 9000x100 4500,0" }, "/Out": { "rect": "center 100 9000,0" } })");
  std::string corners;
  for (const char* name : {"In", "Half", "Out"}) {
    corners += Engine::ToText(ZKRenderUtils::CountCornersVisibleFrom(Find<Engine::RectTransform>(name), nullptr));
  }
  // One digit for each rect. "Half" is 9000 wide around 4500, so its left corners lie at the
  // centre and its right ones far outside, which gives 2.
  EXPECT_EQ(corners, "420");
}

}  // namespace
}  // namespace Zelkin
