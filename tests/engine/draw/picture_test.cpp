/*
 * Decodes small SVG, PNG and JPEG files from memory and checks the result by sampling single
 * pixels. Pixel rows count from the bottom while drawings count from the top, so the upper part of
 * an SVG is found at high y values. Other tests pass decoded drawings to PictureCache, whose
 * answers depend on the calls before them and on where NextFrame separates the frames. Sprites and
 * atlases come through Resources, where they refer to pictures by name.
 */
#include "engine/draw/picture.h"

#include "engine/draw/render/picture_cache.h"
#include "engine/draw/sprite.h"
#include "engine/files/resources.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

using PictureTest = Testing::EngineTest;

// Red with a blue quarter at the upper left. In pixels that is x 0 to 3 in rows 2 and 3, so (0, 3)
// is blue, while (7, 0) and the whole lower half are red.
constexpr const char* Drawing = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 4">
  <rect width="8" height="4" fill="#ff0000"/><rect width="4" height="2" fill="#0000ff"/></svg>)";

// The square of 64 is stretched to 300 by 100, so the round gradient must become an ellipse. The
// points (60, 50) and (150, 20) both lie 19.2 units from the centre, 0.6 of the radius, and should
// be about 0.4 red.
TEST_F(PictureTest, AStretchedDrawingLooksLikeItsResampledPixels) {
  const std::string drawing = R"svg(<svg viewBox="0 0 64 64"><radialGradient id="a" cx="32" cy="32" r="32"
      gradientUnits="userSpaceOnUse"><stop offset="0" stop-color="#F00"/><stop offset="1" stop-color="#00F"/>
      </radialGradient><rect width="64" height="64" fill="url(#a)"/></svg>)svg";
  const auto direct = Picture::Decode(drawing)->Scaled(300, 100);
  const auto resampled = Picture::Decode(drawing + "<!-- a % keeps it proportional -->")->Scaled(300, 100);
  for (const auto& [x, y] : {std::pair{150, 50}, {60, 50}, {150, 20}, {240, 70}}) {
    EXPECT_NEAR(direct->Pixel(x, y).R, resampled->Pixel(x, y).R, 0.05) << x << "," << y;
  }
  EXPECT_GT(direct->Pixel(150, 50).R, 0.9f);
}

// One unit of the view box is 7.5 pixels here. Column 5 shows the gradient alone, and column 750
// runs through the middle of the circle. Every row is compared, as a seam may be a single row
// high.
TEST_F(PictureTest, ALargeDrawingHasNoSeamsBetweenItsBands) {
  const std::string drawing = R"svg(<svg viewBox="10 20 200 100" width="1500" height="750"><defs>
    <linearGradient id="g" gradientUnits="userSpaceOnUse" x1="0" y1="20" x2="0" y2="120">
    <stop offset="0" stop-color="#f00"/><stop offset="1" stop-color="#00f"/></linearGradient></defs>
    <rect x="10" y="20" width="200" height="100" fill="url(#g)" /><circle cx="110" cy="70" r="40" fill="#0f0"/></svg>)svg";
  const auto banded = Picture::Decode(drawing), whole = Picture::Decode(drawing + "<!-- a % keeps it in one piece -->");
  for (int y = 0; y < 750; ++y) {
    for (const int x : {5, 750}) {
      ASSERT_NEAR(banded->Pixel(x, y).R, whole->Pixel(x, y).R, 0.05) << x << "," << y;
      ASSERT_EQ(banded->Pixel(x, y).A, 1) << x << "," << y;
    }
  }
}

TEST_F(PictureTest, KeepsItsColoursThroughAFile) {
  Picture picture(3, 2, {0, 1, 0});
  picture.SetPixel(0, 0, {1, 0, 0, 0.4f});  // the lower left one
  // Lies outside the 3 by 2 picture and must be dropped; reading there gives a transparent colour.
  picture.SetPixel(9, 9, {1, 0, 0});
  const auto read = Picture::Decode(picture.EncodePng());
  ASSERT_TRUE(read);
  EXPECT_EQ(read->Size(), (Vec2{3, 2}));
  EXPECT_EQ(read->Pixel(0, 0), (Color{1, 0, 0, 0.4f}));
  EXPECT_EQ(read->Pixel(0, 1), (Color{0, 1, 0}));
  EXPECT_EQ(read->Pixel(9, 9).A, 0);

  auto small = std::make_shared<Picture>(1, 1);  // takes over the size of what it loads
  EXPECT_TRUE(small->Load(picture.EncodePng()));
  EXPECT_EQ(small->Width(), 3);
  EXPECT_EQ(small->Scaled(30, 20)->Pixel(29, 19), (Color{0, 1, 0}));
}

TEST_F(PictureTest, FilesOfOtherProgramsLookAsTheyDoThere) {
  using namespace std::string_literals;
  // The s suffix matters: the bytes contain zeros, and a plain literal would end at the first of
  // them. The tRNS chunk of a grey PNG names one grey value that counts as transparent, so alpha
  // appears without an alpha channel.
  const auto grey = Picture::Decode(  // and one transparent pixel
      "\x89PNG\r\n\x1A\n"
      "\0\0\0\x0DIHDR\0\0\0\2\0\0\0\1\b\0\0\0\0\xD1I V"
      "\0\0\0\2tRNS\0\0v\x93\xCD\x38"
      "\0\0\0\x0BIDAT\x18\x19\x63\x30\x66\0\0\0i\0\x34\xCDP\"7"
      "\0\0\0\0IEND\xAE\x42`\x82"s);
  ASSERT_TRUE(grey);
  EXPECT_EQ(grey->Pixel(0, 0), (Color{0.2f, 0.2f, 0.2f}));
  EXPECT_EQ(grey->Pixel(1, 0).A, 0);

  // With no cyan and full magenta and yellow, 20% black leaves 1 - 0.2 = 0.8 of the red and
  // nothing of green and blue.
  const auto printed =  // CMYK: red with 20% black
      Picture::Decode("\xFF\xD8\xFF\xDB\0C\0"s + std::string(64, 'L') +
                      "\xFF\xC2\0\x14\b\0\1\0\1\4\1\x11\0\2\x11\0\3\x11\0\4\x11\0\xFF\xC4\0\x14\0\1"s +
                      std::string(15, '\0') + "\4\xFF\xDA\0\x0E\4\1\0\2\0\3\0\4\0\0\0\0x\0\x8F\xFF\xD9"s);
  ASSERT_TRUE(printed);
  EXPECT_EQ(printed->Pixel(0, 0), (Color{0.8f, 0, 0}));

  const auto nested =
      Picture::Decode(R"(<svg viewBox="0 0 2 2"><svg viewBox="0 0 2 2"><rect width="2" height="1"/></svg></svg>)")
          ->Scaled(400, 400);
  EXPECT_EQ(nested->Pixel(0, 201).A, 1) << "the upper half is filled";
  EXPECT_EQ(nested->Pixel(0, 198).A, 0);
}

TEST_F(PictureTest, BrokenFilesAreRefusedAndChangeNothing) {
  const std::string whole = Picture(40, 40, {1, 0, 0}).EncodePng();
  std::string huge = whole;
  // A PNG has 8 bytes of signature and 8 for the length and name of its first chunk, so width and
  // height lie at bytes 16 to 23. Both become 0x007FFFFF, which is 8,388,607 pixels.
  huge.replace(16, 8, std::string("\x00\x7F\xFF\xFF\x00\x7F\xFF\xFF", 8));
  std::string damaged = whole;
  damaged.replace(60, 4, "oops");
  const std::string endless = "<svg width=\"1000000\" height=\"1000000\"></svg>";
  const std::string broad("\xFF\xD8\xFF\xC0\x00\x11\x08\xFF\xFF\xFF\xFF\x03\x01\x22\x00", 15);
  for (const std::string& bytes :
       {std::string(), std::string("hello"), whole.substr(0, 30), huge, damaged, endless, broad, std::string("<svg"),
        std::string(Drawing, 100), std::string("\xFF\xD8"), std::string("\x89PNG\r\n\x1A\n")}) {
    // A new picture for each input shows that Load replaces nothing before the whole file has
    // proved readable.
    Picture kept(2, 2, {0, 0, 1});
    EXPECT_FALSE(kept.Load(bytes)) << bytes.substr(0, 20);
    EXPECT_EQ(kept.Pixel(1, 1), (Color{0, 0, 1}));
  }
}

TEST_F(PictureTest, WhatComesFromAnAddressIsNoDrawing) {
  EXPECT_TRUE(Picture::Decode(Drawing));
  EXPECT_FALSE(Picture::DecodePhoto(Drawing));
  EXPECT_TRUE(Picture::DecodePhoto(Picture(2048, 1).EncodePng()));
  EXPECT_FALSE(Picture::DecodePhoto(Picture(1, 2049).EncodePng())) << "a few bytes could fill the memory";
}

TEST_F(PictureTest, APngIsRefusedWhereverItIsCutOff) {
  std::string whole = Picture(2, 2).EncodePng();
  // A chunk starts with the four bytes of its length, so it begins 4 before its name. The new one
  // takes 16 bytes: length, name, data and checksum of 4 each.
  whole.insert(whole.find("IDAT") - 4, {"\0\0\0\4gAMA\0\0\xB1\x8F\x0B\xFC\x61\x05", 16});
  EXPECT_TRUE(Picture::DecodePhoto(whole + "what follows is ignored"));
  for (std::size_t size = 0; size < whole.find("IEND") + 4; ++size) {
    EXPECT_FALSE(Picture::DecodePhoto(whole.substr(0, size))) << size;
  }
}

TEST_F(PictureTest, NoMarkerHidesTheSizeOfAPhoto) {
  // A grey picture. Who takes the bytes after the marker for its length finds a small one behind it.
  const auto decode = [](std::string_view marker, std::string_view width) {
    const std::string codes = '\1' + std::string(16, '\0');
    std::string bytes = "\xFF\xD8";
    bytes.append(marker).append({'\xFF', '\xDB', 0, 67, 0}).append(64, '\1');
    bytes.append({'\xFF', '\xC0', 0, 11, 8, 0, 1}).append(width).append({1, 1, 0x11, 0});
    bytes.append({'\xFF', '\xC4', 0, 20, 0}).append(codes).append({'\xFF', '\xC4', 0, 20, 0x10}).append(codes);
    bytes.append({'\xFF', '\xDA', 0, 8, 1, 1, 0, 0, 63, 0}).append(80, '\0').append("\xFF\xD9");
    // Whoever takes the 0xFFDB behind the marker for a length goes on reading at 4 + 65499 =
    // 65503. The bytes are filled up to exactly there, so that such a reader meets the 1 by 1
    // frame header appended next.
    bytes.resize(2 + 2 + 0xFFDB);
    bytes.append({'\xFF', '\xC0', 0, 11, 8, 0, 1, 0, 1, 1, 1, 0x11, 0, '\xFF', '\xD9'});
    return Picture::DecodePhoto(bytes);
  };
  // In a JPEG none of these is followed by a length: 0xFF is a fill byte, 0x00 a stuffed zero, and
  // 0x01, 0xD0 and 0xD7 are markers that stand alone.
  for (const int marker : {0xFF, 0x00, 0x01, 0xD0, 0xD7}) {
    const std::string bytes{'\xFF', static_cast<char>(marker)};
    EXPECT_TRUE(decode(bytes, {"\x08\0", 2})) << marker;
    EXPECT_FALSE(decode(bytes, "\x08\x01")) << marker;
  }
  std::string png = Picture(2049, 1).EncodePng();
  // Goes in right behind the signature, so that its data, which reads as 1 by 1, lies at bytes 16
  // to 23 where the real size usually stands.
  png.insert(8, {"\0\0\0\x08prVt\0\0\0\1\0\0\0\1\xAA\xF3\xD1\x59", 20});
  EXPECT_FALSE(Picture::DecodePhoto(png)) << "an unknown chunk stands where the size is expected";
}

TEST_F(PictureTest, DrawingsAreMadeAnewForEverySize) {
  const auto picture = Picture::Decode(Drawing);
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->Size(), (Vec2{8, 4}));
  // A hundred times the drawing: the blue ends at x 400 and begins at row 200. Enlarging the 8 by
  // 4 pixels instead would blur the columns sampled two pixels from that edge.
  const auto large = picture->Scaled(800, 400);
  EXPECT_EQ(large->Pixel(398, 202), (Color{0, 0, 1})) << "sharp up to the edge";
  EXPECT_EQ(large->Pixel(402, 202), (Color{1, 0, 0}));
  EXPECT_EQ(picture->Scaled(100, 400)->Pixel(48, 300), (Color{0, 0, 1})) << "other proportions";
}

TEST_F(PictureTest, ADrawingKeepsItsIdUntilAPixelIsChanged) {
  const auto picture = Picture::Decode(Drawing);
  const auto id = picture->ContentId();
  EXPECT_EQ(picture->Pixel(0, 3), (Color{0, 0, 1}));
  EXPECT_EQ(picture->ContentId(), id);

  const auto changed = Picture::Decode(Drawing);  // before anything has rasterised it
  const auto idBefore = changed->ContentId();
  changed->SetPixel(7, 0, {0, 1, 0});
  EXPECT_NE(changed->ContentId(), idBefore);
  EXPECT_EQ(changed->Pixel(7, 0), (Color{0, 1, 0}));
  EXPECT_EQ(changed->Pixel(0, 3), (Color{0, 0, 1}));
}

TEST_F(PictureTest, APrefetchedWindowServesOnlyItsPictureAndPlace) {
  const auto picture = Picture::Decode(Drawing), other = Picture::Decode(Drawing);
  PictureCache pictures;
  const auto wishFor = [](const Picture& shown, int left) {
    return PictureWish{shown.ContentId(), {0, 0, 8, 4}, {80, 40}, {left, 0, left + 20, 40}};
  };
  pictures.Prefetch(*picture, wishFor(*picture, 30));
  // The blue part ends at 40, so its width tells which window was rendered.
  const auto blueWidth = [&](const Picture& shown, int left) {
    const Bitmap& window = pictures.Find(shown, wishFor(shown, left)).Pixels;
    return std::count_if(window.Colors.begin(), window.Colors.begin() + 20,
                         [](std::uint32_t color) { return (color & 255) > 128; });
  };
  // The prefetched window begins at 30 and would give 40 - 30 = 10. Another picture gets its own
  // with 9, and a place three columns off gets 7, but one column off is near enough to be given
  // the prefetched one. That uses it up, so 29 is rendered anew; the order of these calls matters.
  EXPECT_EQ(blueWidth(*other, 31), 9);
  EXPECT_EQ(blueWidth(*picture, 33), 7);
  EXPECT_EQ(blueWidth(*picture, 31), 10);
  EXPECT_EQ(blueWidth(*picture, 29), 11) << "it is taken";
}

TEST_F(PictureTest, ANewWindowEvictsThoseOfEarlierFramesOnly) {
  const auto picture = Picture::Decode(Drawing);
  PictureCache pictures;
  const auto idAt = [&](int left) {
    return pictures.Find(*picture, {picture->ContentId(), {0, 0, 8, 4}, {80, 40}, {left, 0, left + 20, 40}}).Pixels.Id;
  };
  const auto first = idAt(0), second = idAt(10);
  pictures.NextFrame();
  // Using the window at 0 again makes it one of this frame. The window at 20 then pushes out the
  // one at 10, last used in the frame before, which therefore comes back under a new id.
  EXPECT_EQ(idAt(0), first);
  idAt(20);
  EXPECT_EQ(idAt(0), first);
  EXPECT_NE(idAt(10), second);
}

/// One frame's copy of a picture at that size.
struct PictureCacheTest : PictureTest {
  const PictureCopy& Show(const Picture& picture, float width, float height, PixelBox window = {}) {
    PictureWish wish{picture.ContentId(), {0, 0, picture.Width(), picture.Height()}, {width, height}, window};
    if (window.IsEmpty()) wish.Window = {0, 0, wish.Width(), wish.Height()};
    return Pictures.Find(picture, wish);
  }
  PictureCache Pictures;
};

TEST_F(PictureCacheTest, WhatGrowsIsRenderedAtFewSizesAndExactlyOnceItRests) {
  const auto picture = Picture::Decode(Drawing);
  std::set<int> widths;
  const auto show = [&](float width) {
    const int shown = Show(*picture, width, width / 2).Width;
    widths.insert(shown);
    Pictures.NextFrame();
    return shown;
  };
  for (float width = 100; width < 200; width += 1.25f) show(width);
  // A copy is stretched up to 1.5 times before a new one is made: 150 still uses that of 100, and
  // the next step, 151.25, renders 151.
  EXPECT_EQ(widths, (std::set{100, 151}));
  // Rounded, the width is 200 in all twenty frames, so the cache has to look at the fraction to
  // see that it still grows.
  for (int frame = 0; frame < 20; ++frame) show(200 + 0.02f * static_cast<float>(frame));
  EXPECT_EQ(widths.size(), 2u) << "slow growth is growth";
  show(210);
  show(210);
  EXPECT_EQ(show(210), 210);
  EXPECT_EQ(show(70), 100);
}

TEST_F(PictureCacheTest, WhatWaitsIsRenderedThoughSomethingLargeChangesInEveryFrame) {
  const auto changing = std::make_shared<Picture>(600, 600), waiting = Picture::Decode(Drawing),
             other = Picture::Decode(Drawing);
  int frames = 0;
  for (int width = 0, last = 0; width < 700 || last < 700; ++frames) {
    // Both drawings must reach their full width within five frames. A cache that spent every frame
    // on the picture that has just changed would never get to them.
    ASSERT_LT(frames, 5);
    changing->SetPixel(0, 0, {1, 0, 0});
    Show(*changing, 600, 600);
    width = Show(*waiting, 700, 400).Width;
    last = Show(*other, 700, 400).Width;
    Pictures.NextFrame();
  }
}

TEST_F(PictureCacheTest, ABackdropIsRenderedWhenTheViewHasItsSizeAndNotOnTheWay) {
  const auto picture = Picture::Decode(Drawing);
  std::set<std::uint64_t> rendered;
  const auto show = [&](int width, int height) {  // the view's middle
    // The picture is 2 * height wide, so its middle is at height. For a view of 500 by 900 the
    // window goes from 650 to 1150.
    const int left = height - width / 2;
    const PictureCopy& copy =
        Show(*picture, static_cast<float>(2 * height), static_cast<float>(height), {left, 0, left + width, height});
    rendered.insert(copy.Pixels.Id);
    Pictures.NextFrame();
    return copy.Width;
  };
  EXPECT_EQ(show(500, 900), 1800);
  for (int step = 0; step < 40; ++step) EXPECT_LT(show(500 + 10 * step, 900 + 5 * step), 1801);
  EXPECT_EQ(rendered.size(), 2u) << "the first, and a coarse one of the whole";
  show(900, 1100);
  show(900, 1100);
  EXPECT_EQ(show(900, 1100), 2200);
}

TEST_F(PictureTest, SpritesAndAtlasesComeFromContent) {
  Content("pictures/panel.svg", Drawing);
  Content("pictures/panel.json", R"({ "picture": "panel", "border": 1, "area": [0, 2, 4, 2] })");
  Content("pictures/tiles/Gold_IDLE.svg", Drawing);
  Content("pictures/tiles.json", R"({ "class": "Atlas", "folder": "tiles" })");
  Content("pictures/icons.json",
          R"({ "picture": "panel", "sprites": { "coin": { "area": [4, 0, 4, 4] }, "gem": {} } })");
  Content("pictures/broken.png", "no picture");

  // Names are found whatever their case, and the type asked for decides between panel.svg and
  // panel.json.
  const auto panel = Resources::Get().Load<Sprite>("Panel");
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->Size(), (Vec2{4, 2}));
  EXPECT_EQ(panel->Border, (Border{1, 1, 1, 1}));
  EXPECT_EQ(panel->Picture, Resources::Get().Load<Picture>("panel"));

  const auto tiles = Resources::Get().Load<Atlas>("tiles");
  ASSERT_TRUE(tiles);
  EXPECT_EQ(tiles->Find("Gold_IDLE")->Size(), (Vec2{8, 4}));
  EXPECT_FALSE(tiles->Find("Silver_IDLE"));
  const auto icons = Resources::Get().Load<Atlas>("icons");
  ASSERT_TRUE(icons);
  EXPECT_EQ(icons->Find("coin")->Area(), (Rect{4, 0, 4, 4}));
  EXPECT_EQ(icons->Find(1), icons->Find("gem"));

  for (int twice = 0; twice < 2; ++twice) {
    EXPECT_EQ(Picture::Named("broken"), Picture::Missing());
    EXPECT_EQ(Sprite::Named("../pictures/panel")->Picture, Picture::Missing());
  }
  EXPECT_EQ(TakeProblems().size(), 3u) << "the broken file, and each name once";
}

}  // namespace
}  // namespace Engine
