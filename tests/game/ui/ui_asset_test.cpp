/*
 * Tests how interface elements take their place, colours and picture from a configuration. The
 * fixture shows an icon and a banner, and the tests read assets out of JSON and pass them to the
 * controllers' Init. Text settings apply at once, while a picture arrives later, so the tests
 * settle before they look at it. The last test reads an asset alone to see where a faulty list
 * stops it.
 */
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "game/ui/assets/ui_asset_controller.h"
#include "tests/support/framework/bundle_test.h"

namespace Zelkin {
namespace {

using Engine::Vec2;

struct UiAssetTest : Testing::BundleTest {
  UiAssetTest() {
    // The results are not needed; the calls come before Show because its template names both
    // classes.
    Engine::Type::Of<TextUiAssetController>();
    Engine::Type::Of<DownloadableUiAssetController>();
    Show(R"({ "Image": { "color": "#C9BEF2" },
      "/Icon": { "rect": "center 10", "Image": {}, "DownloadableUiAssetController": { "image": "@" } },
      "/Banner": { "Image": { "color": "#8FD3E8" }, "TextUiAssetController": { "text": "@Title" },
                   "/Title": { "Text": { "text": "Trivia night", "size": 130, "bold": true, "alignment": "Center", "anchor": "Middle" } } } })");
  }
  static Veltrane::Attr Parse(std::string_view text) { return Veltrane::JsonAttrParser::SimpleParse(text); }
};

TEST_F(UiAssetTest, ElementsArePlacedColouredAndGivenTheirPicture) {
  const Veltrane::Attr config = Parse(R"({
    "icon": { "rect": [100, -200, 400, 300], "rotation": [0, 0, 20], "anchor": [], "texture": "prize_gift" },
    "banner": { "rect": [1, 1, 1, 1], "rotation": [0, 0, 0], "anchor": [0, 0.7, 1, 0.7], "offset": [60, 0, -60, 300],
                "color": "#FFC83D", "outline": [0.1, 0.2, 0.3, 1], "underlay": "#00000060" },
    "plain": { "rect": [0, 0, 9, 9], "rotation": [0, 0, 0], "outline": 7 }, "empty": {} })");
  int finished = 0;
  auto& picture = Find<DownloadableUiAssetController>("Icon");
  picture.Init(DownloadableUiAsset::GetAsset(config, "icon"), [&] { ++finished; });
  auto& banner = Find<TextUiAssetController>("Banner");
  banner.Init(TextUiAsset::GetAsset(config, "banner"));
  // The icon's image stays off until its picture has come, so no empty box shows in the meantime.
  EXPECT_FALSE(Find<Engine::Image>("Icon").IsEnabled());
  Settle();
  KeepAtAllSizes("placements");

  EXPECT_EQ(finished, 1);
  EXPECT_TRUE(Find<Engine::Image>("Icon").IsEnabled() && Find<Engine::Image>("Icon").Sprite);
  const auto& icon = Find<Engine::RectTransform>("Icon");
  EXPECT_EQ(icon.AnchoredPosition(), (Vec2{100, -200}));
  EXPECT_EQ(icon.Size(), (Vec2{400, 300}));
  EXPECT_NEAR(icon.LocalAngles().Z, 20, 0.01);
  EXPECT_EQ(banner.RectTransform().Pivot(), Vec2());
  // The offsets win over the banner's rect of ones. With both anchors at height 0.7 and spanning
  // the full width, they make it 300 high and 120 narrower than its parent.
  EXPECT_EQ(banner.RectTransform().OffsetMin(), (Vec2{60, 0}));
  EXPECT_EQ(banner.RectTransform().OffsetMax(), (Vec2{-60, 300}));
  const Engine::TextLook& look = Find<Engine::Label>("Banner/Title").Look;
  EXPECT_TRUE(look.OutlineWidth > 0 && look.OutlineColor.A == 1 && look.ShadowColor.A > 0);

  // The same banner is set up again, and the outline and shadow from before must not remain. An
  // outline that is no list counts as none.
  banner.Init(TextUiAsset::GetAsset(config, "plain"));
  EXPECT_TRUE(look.OutlineColor.A == 0 && look.ShadowColor.A == 0);
  banner.Init(TextUiAsset::GetAsset(config, "empty"));
  EXPECT_FALSE(banner.Host().IsActive());

  const auto shown = Find<Engine::Image>("Icon").Sprite;
  // The second call follows before the medal can arrive. It has no picture to fetch but still
  // calls back, so the count reaches 2, and the gift stays.
  picture.Init(DownloadableUiAsset("prize_medal", UiAsset()));
  picture.Init(DownloadableUiAsset("", UiAsset()), [&] { ++finished; });
  Settle();
  EXPECT_EQ(finished, 2);
  EXPECT_EQ(Find<Engine::Image>("Icon").Sprite, shown) << "the medal was replaced before it came";
}

TEST_F(UiAssetTest, AListOfTheWrongLengthEndsTheReading) {
  const UiAsset asset(Parse(R"({ "rect": [1, 2, 3, 4], "rotation": [0, 0], "anchor": [0, 0, 1, 1] })"));
  EXPECT_EQ(TakeLog(), "UI Asset must have rotation list equal to 3, right now its length is 2\n");
  EXPECT_EQ(asset.Rect, (Engine::Rect{1, 2, 3, 4}));
  // The rotation has two numbers instead of three, so reading stops there: the rect before it is
  // kept, and the anchor after it stays at zero instead of 1, 1.
  EXPECT_EQ(asset.AnchorMax, Vec2());
}

}  // namespace
}  // namespace Zelkin
