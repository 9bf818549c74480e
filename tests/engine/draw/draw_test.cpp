/*
 * Checks what the painter puts on the screen by reading pixels back. Most tests give Show a
 * function, which the fixture calls whenever the view paints, and then compare colours in a
 * capture. Two tests work without the view and drive a brush and a compositor directly, to compare
 * a long-lived one with a fresh one. The last two open a window on SDL's dummy driver. The view
 * measures 40 by 30 unless a test changes it.
 */
#include "engine/draw/render/brush.h"
#include "engine/draw/render/compositor.h"
#include "engine/draw/render/view.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Blue{0, 0, 1}, Black{0, 0, 0};

struct DrawTest : Testing::EngineTest {
  DrawTest() {
    View::Get().Resize(40, 30);
    // Paint is looked up anew at each painting, so a test changes the picture by assigning it,
    // without connecting again.
    View::Get().Painting += [this](Painter& painter) { Paint(painter); };
  }
  /// The colour of a pixel, counted from the bottom left.
  Color At(int x, int y) { return View::Get().Capture()->Pixel(x, y); }
  // The function stays set after the return and is called again by later frames, so whatever it
  // captures by reference must live that long.
  void Show(std::function<void(Painter&)> paint) {
    Paint = std::move(paint);
    Frames();
  }

  std::function<void(Painter&)> Paint = [](Painter&) {};
};

TEST_F(DrawTest, LaterCoversEarlierWhereItLies) {
  Show([](Painter& painter) {
    painter.Draw({0, 0, 40, 30}, {Blue});
    // Doubled and moved, the local square from 0 to 5 covers 10 to 20 across and 5 to 15 up: (19,
    // 14) is its last red pixel and (19, 15) is blue again. The half-transparent square follows at
    // x = 20.
    painter.SetPlace(Matrix::Of({10, 5}, {}, {2, 2, 1}));
    painter.Draw({0, 0, 5, 5}, {Red});
    painter.SetAlpha(0.5f);
    painter.Draw({5, 0, 5, 5}, {Red});
  });
  EXPECT_EQ(At(9, 5), Blue);
  EXPECT_EQ(At(10, 5), Red);
  EXPECT_EQ(At(19, 14), Red);
  EXPECT_EQ(At(19, 15), Blue);
  EXPECT_NEAR(At(20, 5).R, 0.5f, 0.01f);
}

TEST_F(DrawTest, ABackdropBeyondTheViewShowsItsMiddle) {
  // At 120 by 30 a unit of the drawing is ten pixels. Placed at -40, its middle at 6 units falls
  // on x = 20, and the green strip starts at 7 units, x = 30, and fills the top unit, from y = 20
  // up.
  const std::string drawing = R"(<svg viewBox="0 0 12 3"><rect width="6" height="3" fill="#F00"/>
      <rect x="6" width="6" height="3" fill="#00F"/><rect x="7" width="5" height="1" fill="#0F0"/></svg>)";
  for (const auto& picture : {Picture::Decode(drawing), Picture::Decode(drawing + "<!-- a % keeps it whole -->")}) {
    Show([&](Painter& painter) { painter.Draw(Sprite(picture), {-40, 0, 120, 30}, {}); });
    EXPECT_EQ(At(19, 15), Red);
    EXPECT_EQ(At(20, 15), Blue);
    EXPECT_EQ(At(30, 19), Blue);
    EXPECT_EQ(At(30, 20), Green);
  }
}

TEST_F(DrawTest, APrefetchedBackdropIsUsedAndLooksLikeOneDrawnOnDemand) {
  const char* drawing = R"(<svg viewBox="0 0 12 3"><circle cx="6" cy="1" r="1.5" fill="#F00"/></svg>)";
  const auto prefetched = Picture::Decode(drawing);
  View::Get().PrefetchBackdrop(*prefetched);
  const auto look = [&](const std::shared_ptr<Picture>& picture, float left) {
    Show([=](Painter& painter) { painter.Draw(Sprite(picture), {left, 0, 120, 30}, {}); });
    return View::Get().Capture()->Pixels().Colors;
  };
  // Decoded anew, so nothing prepared for the other picture belongs to it. The circle's centre (6,
  // 1) lands at x = 6 * 10 - 40 = 20 and y = 30 - 10 = 20.
  const auto centred = look(Picture::Decode(drawing), -40);
  EXPECT_EQ(At(20, 20), Red);
  // Drawn a pixel off centre, only the prefetched one still looks centred.
  EXPECT_TRUE(look(Picture::Decode(drawing), -41) != centred);
  EXPECT_TRUE(look(prefetched, -41) == centred);
}

TEST_F(DrawTest, MorePicturesThanAFrameHasTimeForAreShownAtOnceAndSharpSoon) {
  View::Get().Resize(1500, 600);
  std::vector<Sprite> sprites;
  for (int i = 0; i < 3; ++i) {
    sprites.emplace_back(Picture::Decode(R"(<svg viewBox="0 0 500 600"><rect width="249" height="600" fill="#F00"/>
        <rect x="249" width="251" height="600" fill="#00F"/></svg>)"));
  }
  // The colours meet at 249 in each picture, and blur says how many pixels beside the edge are
  // left out: 2 tests 246 and 251, while 0 tests the neighbours 248 and 249.
  const auto expectShown = [&](int blur) {
    for (const int left : {0, 500, 1000}) {
      EXPECT_EQ(At(left + 248 - blur, 300), Red) << left;
      EXPECT_EQ(At(left + 249 + blur, 300), Blue) << left;
    }
  };
  Show([&](Painter& painter) {
    for (std::size_t i = 0; i < 3; ++i) painter.Draw(sprites[i], {static_cast<float>(i) * 500, 0, 500, 600}, {});
  });
  // Right after Show a rough picture is good enough; three more frames have to make all three
  // exact.
  expectShown(2);
  Frames(3);
  expectShown(0);
}

TEST_F(DrawTest, AShapeOfAnySizeIsDrawn) {
  // Each shape has a value larger than the whole square, which is 200000 wide. The view lies at
  // the square's middle, so the colour there has to stay full.
  for (const Shape& shape : {Shape{.Softness = 1e6f}, Shape{.Radius = 10, .Border = 1e6f}, Shape{.Radius = 1e6f}}) {
    Show([&](Painter& painter) { painter.Draw({-1e5f, -1e5f, 2e5f, 2e5f}, shape, {Red}); });
    EXPECT_EQ(At(20, 15), Red);
  }
}

TEST_F(DrawTest, APictureOfNegativeSizeDrawsNothing) {
  const Sprite sprite(std::make_shared<Picture>(4, 4, Red));
  // Taken while Paint is still the empty default, as the picture that every case below has to
  // equal.
  const auto nothing = View::Get().Capture()->Pixels().Colors;
  for (const Vec2 size : {Vec2{-10, 10}, {10, -10}, {-10, -10}}) {
    Show([&](Painter& painter) {
      // From (20, 15) a size of -10 reaches back to (10, 5), well inside the view, so an area that
      // was turned round instead of dropped would be seen.
      const Rect area{20, 15, size.X, size.Y};
      for (const Shape& shape : {Shape{}, Shape{.Radius = 4}, Shape{.Softness = 30}}) painter.Draw(area, shape, {Red});
      painter.Draw(sprite, area);
      painter.DrawSliced(sprite, area);
      painter.DrawTiled(sprite, area);
      painter.Draw(*sprite.Picture, area);
    });
    EXPECT_TRUE(View::Get().Capture()->Pixels().Colors == nothing) << size.X << " " << size.Y;
  }
}

TEST_F(DrawTest, AShadowIsThickerOrThinnerThanItsLetter) {
  TextLayout text;
  text.Set("I", {}, {40, 30});
  const auto inkOf = [&](float growth) {
    const Color clear{0, 0, 0, 0};
    // The letter itself is clear, so all the red that is found comes from the shadow.
    Show([&](Painter& painter) { painter.Draw(text, {.Color = clear, .ShadowGrowth = growth, .ShadowColor = Red}); });
    const auto shown = View::Get().Capture();
    float ink = 0;
    // Walks the view row by row, 41 being the pixel (1, 1), and adds up the red as a measure of
    // the area covered.
    for (int at = 0; at < 40 * 30; ++at) ink += shown->Pixel(at % 40, at / 40).R;
    return ink;
  };
  const float own = inkOf(0);
  EXPECT_GT(inkOf(0.05f), 1.3f * own);
  EXPECT_LT(inkOf(-0.02f), 0.8f * own);
  EXPECT_GT(inkOf(-0.02f), 0.2f * own);
  // Shrunk by far more than the thickness of its stroke, the shadow has to vanish altogether.
  EXPECT_EQ(inkOf(-1), 0);
}

TEST_F(DrawTest, PaintCanBeGreyOverbrightOrAdditive) {
  // A white picture takes on the paint's colour as it is, so pictures and areas must pass the same
  // checks.
  const Picture white(4, 4, {1, 1, 1});
  for (const bool isPicture : {false, true}) {
    SCOPED_TRACE(isPicture ? "a tinted picture" : "an area");
    Show([&](Painter& painter) {
      const auto draw = [&](float left, const Engine::Paint& paint) {
        const Rect area{left, 0, 10, 30};
        isPicture ? painter.Draw(white, area, {0, 0, 1, 1}, paint) : painter.Draw(area, paint);
      };
      painter.Draw({0, 0, 40, 30}, {Blue});
      draw(0, {.Color = Green, .IsGrey = true});
      draw(10, {.Color = Color{0.6f, 0.2f, 0}, .Overbright = 2});
      draw(20, {.Color = Color{1, 0, 1}, .IsAdditive = true});
      draw(30, {.Color = {Color{1, 1, 1}, Red}});
    });
    // Grey weighs green at about 0.59, so pure green gives that value in every channel.
    EXPECT_NEAR(At(5, 5).R, 0.59f, 0.01f);
    EXPECT_EQ(At(5, 5).R, At(5, 5).B);
    // Overbright multiplies and then stops at full: 0.6 * 2 becomes 1 and not 1.2, and 0.2 * 2 is
    // 0.4.
    EXPECT_EQ(At(15, 5), (Color{1, 0.4f, 0}));
    // Added to the blue ground, the paint brings red to 1, while blue, already full, stays at 1.
    EXPECT_EQ(At(25, 5), (Color{1, 0, 1}));
    // Red is full in both colours, so green shows the course of the gradient: halfway up it has
    // fallen from 1 to about 0.5.
    EXPECT_NEAR(At(35, 14).G, 0.5f, 0.03f) << "from white to red";
  }
}

TEST_F(DrawTest, FillsFromEverySide) {
  auto sprite = std::make_shared<Sprite>(std::make_shared<Picture>(4, 4, Red));
  struct Case {
    Engine::Fill How;
    Vec2 Shown, Hidden;  // in a square of 20
  };
  // Each fill comes with a pixel it must cover and one it must leave. 0.3 of 20 is 6 pixels: from
  // the left x = 5 is filled and 7 is not, from the right the fill starts at 14, so 15 is filled
  // and 13 is not. A quarter of Radial360 from origin 2 starts at the top: clockwise it covers the
  // upper right with (12, 18), the other way the upper left with (8, 18).
  const Case cases[] = {
      {{FillMethod::Horizontal, 0.3f, 0}, {5, 10}, {7, 10}},
      {{FillMethod::Horizontal, 0.3f, 1}, {15, 10}, {13, 10}},
      {{FillMethod::Vertical, 0.3f, 0}, {10, 5}, {10, 7}},
      {{FillMethod::Vertical, 0.3f, 1}, {10, 15}, {10, 13}},
      {{FillMethod::Radial90, 0.4f, 0, true}, {2, 18}, {18, 2}},
      {{FillMethod::Radial90, 0.4f, 2, false}, {2, 18}, {18, 2}},
      {{FillMethod::Radial180, 0.25f, 0, true}, {1, 2}, {9, 18}},
      {{FillMethod::Radial180, 0.25f, 1, true}, {2, 18}, {18, 11}},
      {{FillMethod::Radial360, 0.25f, 2, true}, {12, 18}, {8, 18}},
      {{FillMethod::Radial360, 0.25f, 2, false}, {8, 18}, {12, 18}},
      {{FillMethod::Radial360, 0.8f, 0, true}, {18, 12}, {12, 2}},
      {{FillMethod::Radial360, 0, 0}, {30, 25}, {12, 2}},
  };
  for (const Case& one : cases) {
    for (const bool isShape : {false, true}) {
      Show([&](Painter& painter) {
        // Lies outside the square under test. The row with an amount of 0 fills nothing, so it
        // looks for its red pixel here, at (30, 25).
        painter.Draw({20, 20, 20, 20}, {Red});
        if (isShape) {
          painter.Draw({0, 0, 20, 20}, Shape{.Radius = 1}, {Red}, one.How);
        } else {
          painter.Draw(*sprite, {0, 0, 20, 20}, {}, one.How);
        }
      });
      const auto name = [&] {
        // Names the failing row in one number: the hundreds are the method, the tens the origin,
        // and the last digit is 1 for clockwise.
        return static_cast<int>(one.How.Method) * 100 + one.How.Origin * 10 + one.How.IsClockwise;
      };
      EXPECT_EQ(At(static_cast<int>(one.Shown.X), static_cast<int>(one.Shown.Y)), Red) << name();
      EXPECT_EQ(At(static_cast<int>(one.Hidden.X), static_cast<int>(one.Hidden.Y)), Black) << name();
    }
  }
}

TEST_F(DrawTest, ASlicedSpriteKeepsItsFrame) {
  // A green picture with a red frame one pixel wide, which the border of 1 on each side matches.
  Picture picture(5, 5, Green);
  for (int i = 0; i < 5; ++i) {
    for (const auto& [x, y] : {std::pair(i, 0), std::pair(i, 4), std::pair(0, i), std::pair(4, i)})
      picture.SetPixel(x, y, Red);
  }
  Sprite sprite(std::make_shared<Picture>(picture));
  sprite.Border = {1, 1, 1, 1};
  // The last argument enlarges the frame: one pixel of border becomes three, which is why (1, 15)
  // is still red.
  Show([&](Painter& painter) { painter.DrawSliced(sprite, {0, 0, 40, 30}, {}, 3); });
  for (const auto& [x, y] : {std::pair(1, 15), std::pair(38, 15), std::pair(20, 1), std::pair(20, 28)})
    EXPECT_EQ(At(x, y), Red) << x << " " << y;
  for (const auto& [x, y] : {std::pair(9, 15), std::pair(30, 15), std::pair(20, 9), std::pair(20, 20)})
    EXPECT_EQ(At(x, y), Green) << x << " " << y;
}

TEST_F(DrawTest, FlippedThingsStayInTheirPlace) {
  Show([](Painter& painter) {
    // Mirrored about x = 30, the local span from 0 to 20 runs from 30 back to 10, so the square
    // covers 10 to 30. Its colours turn with it: the red local right side is now on the left.
    painter.SetPlace(Matrix::Of({30, 0}, {}, {-1, 1, 1}));
    painter.Draw({0, 5, 20, 20}, Shape{.Radius = 4}, {{Blue, Red, Blue, Red}});
  });
  EXPECT_EQ(At(9, 15), Black);
  EXPECT_GT(At(10, 15).R, 0.9f);
  EXPECT_GT(At(29, 15).B, 0.9f);
  EXPECT_EQ(At(30, 15), Black);
}

TEST_F(DrawTest, MasksAndClipsLieInsideOneAnother) {
  Show([](Painter& painter) {
    painter.PushClip({10, 0, 20, 30});
    // What is drawn from here to UseMask shapes the mask and is not shown: (12, 2) lies in the
    // green area and stays black.
    painter.BeginMask();
    painter.Draw({0, 0, 40, 10}, {Green});
    painter.UseMask();
    // Turned by 45 degrees about (20, 0), the clip opens upwards and at height y reaches about y
    // to either side, so at height 2 it does not get as far as x = 12.
    painter.SetPlace(Matrix::Of({20, 0}, Rotation::FromAngles({0, 0, 45}), {1, 1, 1}));
    painter.PushClip({0, 0, 50, 50});  // a triangle that stands on its tip
    // The place is reset for the red area alone; a clip keeps the place it was pushed with.
    painter.SetPlace({});
    painter.Draw({0, 0, 40, 30}, {Red});
    // One pop for each of the two clips and one for the mask. The blue pixel drawn next lies
    // outside all three and shows that none is left.
    painter.PopMask();
    painter.PopMask();
    painter.PopMask();
    painter.Draw({39, 0, 1, 1}, {Blue});
  });
  EXPECT_EQ(At(20, 8), Red);
  EXPECT_EQ(At(20, 12), Black) << "above the mask";
  EXPECT_EQ(At(12, 2), Black) << "beside the turned clip";
  EXPECT_EQ(At(9, 9), Black) << "left of the clip";
  EXPECT_EQ(At(39, 0), Blue);
}

TEST_F(DrawTest, PicturesRepeatAndLie) {
  auto picture = std::make_shared<Picture>(20, 10, Red);
  // Makes the right half blue: i / 10 is the row, and 10 + i % 10 runs through the columns 10 to
  // 19.
  for (int i = 0; i < 100; ++i) picture->SetPixel(10 + i % 10, i / 10, Blue);
  Show([&](Painter& painter) {
    // A part two widths wide repeats the picture, so red returns at x = 20 and blue at 30.
    painter.Draw(*picture, {0, 0, 40, 10}, {0, 0, 2, 1});
    // The part starts at the middle of the picture, so the whole strip is blue.
    painter.Draw(*picture, {0, 10, 40, 10}, {0.5f, 0, 0.5f, 1});
    // Half a turn about (20, 25) brings the blue right half to the left, where x = 3 shows it.
    painter.SetPlace(Matrix::Of({20, 25}, Rotation::FromAngles({0, 0, 180}), {1, 1, 1}));
    painter.Draw(*picture, {-20, -5, 40, 10});
  });
  EXPECT_EQ(At(5, 5), Red);
  EXPECT_EQ(At(25, 5), Red);
  EXPECT_EQ(At(35, 5), Blue);
  EXPECT_EQ(At(30, 15), Blue);
  EXPECT_EQ(At(3, 25), Blue) << "upside down";
}

TEST_F(DrawTest, WhatMovesGlidesAndWhatRestsIsSharp) {
  float x = 10;
  const int owner = 0;
  const auto paint = [&](Painter& painter) {
    painter.SetPlace(Matrix::Of({x, 0}, {}, {1, 1, 1}));
    // The same owner in successive frames tells the painter that this is one thing, whose place
    // can be compared with the last.
    painter.SetOwner(&owner);
    painter.Draw({0, 0, 10, 30}, {Red});
  };
  Show(paint);
  x = 10.25f;
  Show(paint);
  // Moved by a quarter of a pixel, the area covers three quarters of pixel 10 and reaches a
  // quarter into pixel 20.
  EXPECT_NEAR(At(10, 9).R, 0.75f, 0.01f);
  EXPECT_NEAR(At(20, 9).R, 0.25f, 0.01f);
  // The same place twice in a row counts as rest, so the edges now fall on whole pixels, from 10
  // to 20.
  Show(paint);
  EXPECT_EQ(At(10, 9), Red);
  EXPECT_EQ(At(20, 9), Black);
}

TEST_F(DrawTest, WhatHasGrownIsAsSharpAsWhatNeverDid) {
  constexpr int Side = 200;
  TextLayout text;
  text.Set("Ag", {}, {100, 60});
  const Sprite sprite(
      Picture::Decode(R"(<svg width="20" height="20"><circle cx="10" cy="10" r="9" fill="#f00"/></svg>)"));
  const auto paint = [&](Brush& brush, float scale) {
    Painter painter(brush);
    brush.Begin(Side, Side);
    painter.SetOwner(&text);
    // The place lies off the pixel grid, so a difference in how edges or letters are rounded to it
    // would show.
    painter.SetPlace(Matrix::Of({10.3f, 20.6f}, {}, {scale, scale, 1}));
    painter.Draw({0, 0, 100, 100}, Shape{.Radius = 20}, {Color{1, 1, 1}});
    painter.Draw(sprite, {50, 50, 40, 40});
    painter.Draw(text, {Black});
    // Made anew for each frame, so that the brush is the only one to remember earlier frames.
    Compositor compositor;
    compositor.Render(brush.Frame(), Side, Side);
    return compositor.Pixels();
  };
  Brush grown, fresh;
  // Ten frames grow from 0.5 to 1.4. The step to 1.5 below is still growth, and the frames after
  // it, at an unchanged scale, have to reach the sharp picture.
  for (int frame = 0; frame < 10; ++frame) paint(grown, 0.5f + 0.1f * static_cast<float>(frame));
  const auto sharp = paint(fresh, 1.5f);
  EXPECT_NE(paint(grown, 1.5f), sharp) << "in its last step it still grew";
  paint(grown, 1.5f);
  EXPECT_EQ(paint(grown, 1.5f), sharp);
}

/// Frames that differ here and there show the same as when each is drawn from nothing.
TEST_F(DrawTest, OnlyChangesAreDrawnAnew) {
  constexpr int Width = 500, Height = 300;
  Brush brush;
  Painter painter(brush);
  // Lives through all the frames and draws what differs from the one before, while the fresh one
  // inside the loop has to draw everything.
  Compositor kept;
  TextLayout text;
  text.Set("Words", {}, {200, 60});
  auto picture = std::make_shared<Picture>(30, 30, Color{0, 1, 0, 0.5f});
  for (int frame = 0; frame < 12; ++frame) {
    brush.Begin(Width, Height);
    painter.Draw({0, 0, Width, Height}, {Gradient(Red, Blue)});
    // Moves right by 7 a frame and jumps back at frame 7; the turn is 0 up to frame 5, 50 degrees
    // from frame 6 and 75 from frame 9.
    painter.SetPlace(Matrix::Of({100.0f + 7 * static_cast<float>(frame % 7), 90},
                                Rotation::FromAngles({0, 0, frame < 6 ? 0 : 25.0f * static_cast<float>(frame / 3)}),
                                {1, 1, 1}));
    painter.Draw({0, 0, 220, 150}, Shape{.Radius = 20}, {Color{1, 1, 1}});
    painter.Draw(text, {Black});
    painter.SetPlace({});
    painter.BeginMask();
    painter.Draw({300, 100, 100, 100}, Shape{.Radius = 50 - 10 * static_cast<float>(frame % 2)}, {});
    painter.UseMask();
    // The same picture object changes its content, blue in frames 0, 4 and 8 and red in the
    // others, so a comparison of addresses would miss it.
    picture->SetPixel(15, 15, frame % 4 ? Red : Blue);
    painter.Draw(*picture, {280, 80, 150, 150});
    painter.PopMask();
    // The integer division moves the line's end in every second frame, so in the others it has to
    // be recognised as unchanged.
    const LinePoint line[] = {{{10, 10}, 5, Green}, {{490.0f, 10.0f * static_cast<float>(frame / 2)}, 9, Red}};
    painter.DrawLine(line);
    kept.Render(brush.Frame(), Width, Height);
    // Equal pixels alone could also be had by drawing everything again, so the list of changes
    // must stay short after the first frame.
    EXPECT_LT(kept.Changes().size(), frame == 0 ? 99u : 20u) << frame;
    Compositor fresh;
    fresh.Render(brush.Frame(), Width, Height);
    EXPECT_EQ(kept.Pixels(), fresh.Pixels()) << frame;
  }
  // The same frame a second time must leave nothing to draw.
  kept.Render(brush.Frame(), Width, Height);
  EXPECT_TRUE(kept.Changes().empty());
}

TEST_F(DrawTest, AWindowShowsTheSamePicture) {
  ::setenv("SDL_VIDEODRIVER", "dummy", 1);
  // The dummy driver needs no display, and the variable has to be set before the window is opened.
  View::Get().Open("Test", 300, 200);
  EXPECT_EQ(View::Get().Width(), 300);
  Show([](Painter& painter) { painter.Draw({0, 0, 40, 30}, {Red}); });
  // The area is still 40 by 30 units in the larger window, so (39, 29) is its last pixel.
  EXPECT_EQ(At(39, 29), Red);
  EXPECT_EQ(At(40, 29), Black);
  EXPECT_THROW(View::Get().Open("Test", 300, 200), std::logic_error);
}

TEST_F(DrawTest, AWindowIsSentWhatChangesAndOnceMoreWhatStandsStill) {
  const Path former = std::filesystem::current_path();
  // SDL writes the saved pictures into the current folder, so the test works in its own and goes
  // back at the end.
  std::filesystem::current_path(Folder);
  ::setenv("SDL_VIDEODRIVER", "dummy", 1);
  ::setenv("SDL_VIDEO_DUMMY_SAVE_FRAMES", "1", 1);  // SDL saves each picture that it is sent as a file
  View::Get().Open("Test", 30, 20);
  const auto sentBy = [&](int frames) {
    Frames(frames);
    int files = 0;
    for (const auto& entry : std::filesystem::directory_iterator(Folder)) {
      // remove returns true for a file it has deleted, which adds 1, and it leaves the folder
      // empty for the next count.
      if (entry.path().extension() == ".bmp") files += std::filesystem::remove(entry);
    }
    return files;
  };
  // Lets whatever the opening of the window sends go by, so that the counts below belong to the
  // red square.
  sentBy(100);
  // Assigned directly, because Show would run frames that sentBy does not count.
  Paint = [](Painter& painter) { painter.Draw({0, 0, 4, 4}, {Red}); };
  EXPECT_EQ(sentBy(5), 1);
  EXPECT_EQ(sentBy(10), 1) << "a desktop may have lost it";
  EXPECT_EQ(sentBy(100), 0);
  ::unsetenv("SDL_VIDEO_DUMMY_SAVE_FRAMES");
  std::filesystem::current_path(former);
}

}  // namespace
}  // namespace Engine
