/*
 * Measures how fast pictures are drawn: a made-up game board at rest, with things moving or under
 * a fade, single letters, and tiles beside SDL's software renderer. Most benchmarks hand a paint
 * callback to one routine, which opens a window, hooks the callback into the view's painting, lets
 * some frames pass and then times each step. The callback gets a frame number that rises by one
 * with each step and is all that drives the motion, so every run shows the same pictures.
 */
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <cmath>
#include <cstdlib>
#include <numbers>

#include "engine/draw/render/view.h"
#include "engine/frame/loop.h"

namespace Engine {
namespace {

/// What a player sees in a level: a board of 12 by 12 tiles, the wheel of letters, bars and buttons, and 50 things that
/// fly.
class Board {
 public:
  Board() {
    // The texts are set once here, and painting only places and colours them.
    for (int i = 0; i < 26; ++i) _letters[i].Set(std::string(1, static_cast<char>('A' + i)), Centered(56), {80, 80});
    _title.Set("Level <b>128</b>", Centered(54), {400, 80});
  }

  void Paint(Painter& painter, int frame, int moving) {
    painter.SetPlace({});
    painter.Draw({0, 0, 1080, 1920}, {Gradient(Color{0.36f, 0.55f, 0.95f}, Color{0.75f, 0.62f, 0.98f})});
    painter.Draw({0, 1780, 1080, 140}, {Color{1, 1, 1, 0.2f}});
    painter.SetPlace(At(340, 1800));
    painter.Draw(_title, {Color{1, 1, 1}, 0.04f, {0.2f, 0.2f, 0.5f, 1}});
    for (int bar = 0; bar < 3; ++bar) {
      const Rect area{40.0f + 340 * static_cast<float>(bar), 1720, 320, 44};
      painter.SetPlace({});
      painter.Draw(area, Shape{.Radius = 22}, {Color{0.2f, 0.25f, 0.5f, 0.6f}});
      painter.Draw({area.X, area.Y, 200, area.Height}, Shape{.Radius = 22},
                   {Gradient(Color{1, 0.8f, 0.3f}, Color{1, 0.6f, 0.2f})});
    }
    for (int i = 0; i < 144; ++i) {
      // Tile 27 lies in column 3 and row 2, so at x = 30 + 255 = 285 and y = 690 + 170 = 860.
      // Steps of 85 leave gaps of 5 between tiles of 80.
      const float x = 30 + 85.0f * static_cast<float>(i % 12), y = 690 + 85.0f * static_cast<float>(i / 12);
      painter.SetPlace(At(x, y));
      painter.Draw({0, -4, 80, 84}, Shape{.Radius = 16, .Softness = 10}, {Color{0.1f, 0.1f, 0.3f, 0.35f}});
      painter.Draw({0, 0, 80, 80}, Shape{.Radius = 14}, {Gradient(Color{1, 1, 1}, Color{0.9f, 0.92f, 1})});
      // As 7 and 26 share no factor, all 26 letters come up before one repeats: tile 4 shows 28 %
      // 26 = 2, a C.
      painter.Draw(_letters[i * 7 % 26], {Color{0.25f, 0.25f, 0.5f}});
    }
    painter.SetPlace({});
    painter.Draw({240, 40, 600, 600}, Shape{.Radius = 300}, {Color{1, 1, 1, 0.5f}});
    for (int i = 0; i < 7; ++i) {
      const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / 7;
      // A letter's box of 80 has its middle at 40, so the circle is laid around (540, 340), the
      // middle of the disc above, though the sums start from (500, 300).
      painter.SetPlace(At(500 + 210 * std::sin(angle), 300 + 210 * std::cos(angle)));
      painter.Draw({-30, -30, 140, 140}, Shape{.Radius = 70}, {Color{0.4f, 0.4f, 0.9f}});
      painter.Draw(_letters[i], {Color{1, 1, 1}});
    }
    for (int i = 0; i < moving; ++i) {  // letters on tiles that turn, grow and fly
      // Each thing runs a second ahead of the one before, which spreads them out. Odd ones turn
      // and every third one grows: number 1 only turns, 6 only grows, 3 does both and 2 merely
      // flies.
      const float time = static_cast<float>(frame) / 60 + static_cast<float>(i), angle = time * 2;
      painter.SetPlace(Matrix::Of({540 + 450 * std::sin(time * 1.3f), 960 + 800 * std::cos(time * 0.9f)},
                                  Rotation::FromAngles({0, 0, i % 2 ? angle * 50 : 0}),
                                  {i % 3 ? 1 : 1 + 0.3f * std::sin(angle), i % 3 ? 1 : 1 + 0.3f * std::sin(angle), 1}));
      painter.SetOwner(&_places[i]);
      painter.Draw({0, 0, 80, 80}, Shape{.Radius = 14}, {Color{1, 0.8f, 0.4f}});
      painter.Draw(_letters[i % 26], {Color{0.4f, 0.2f, 0.1f}});
    }
  }

 private:
  static Matrix At(float x, float y) { return Matrix::Of({x, y}, {}, {1, 1, 1}); }
  static TextStyle Centered(float size) {
    TextStyle style;
    style.Size = size;
    style.Alignment = TextAlignment::Center;
    style.Anchor = TextAnchor::Middle;
    return style;
  }

  TextLayout _letters[26];
  TextLayout _title;
  // Only the addresses matter: each moving thing passes its own element as its owner, the same one
  // in every frame. More than 256 moving things would run past the end.
  char _places[256];
};

/// Whole frames in a window that lies in memory, so that nobody's screen is waited for.
void DrawFrames(benchmark::State& state, const std::function<void(Painter&, int frame)>& paint) {
  ::setenv("SDL_VIDEODRIVER", "dummy", 1);
  // SDL picks its video driver when its video part starts, so the variable has to be set before
  // the loop and the window are made.
  Loop loop;
  int frame = 0;
  View::Get().Open("Frames", 1080, 1920);
  SDL_SetWindowSize(View::Get().Window(), 1080, 1920);  // the desk in memory is smaller
  View::Get().Painting += [&](Painter& painter) { paint(painter, frame); };
  const auto step = [&] {
    loop.Step(1.0 / 60);
    // Raised after the step, so that the callback, which reads `frame` by reference, sees one
    // number throughout a frame.
    ++frame;
  };
  // These frames go untimed, so that first-time costs stay out of the median and the worst value.
  // The timed ones begin with number 30.
  for (int i = 0; i < 30; ++i) step();
  std::vector<double> times;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    step();
    times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  std::sort(times.begin(), times.end());
  // Of 1,000 sorted times this takes the one at index 500, the upper of the two in the middle. At
  // least one must have been taken.
  state.counters["median ms"] = times[times.size() / 2];
  state.counters["worst ms"] = times.back();
}

void StillBoard(benchmark::State& state) {
  Board board;
  // With nothing moving, Paint makes no use of the frame number, so each frame repeats the one
  // before.
  DrawFrames(state, [&](Painter& painter, int frame) { board.Paint(painter, frame, 0); });
}
BENCHMARK(StillBoard)->Name("board at rest")->Iterations(1000);

void MovingBoard(benchmark::State& state) {
  Board board;
  DrawFrames(state, [&](Painter& painter, int frame) { board.Paint(painter, frame, 50); });
}
BENCHMARK(MovingBoard)->Name("board, 50 things moving")->Iterations(1000);

/// Every pixel of every frame is new.
void FadingBoard(benchmark::State& state) {
  Board board;
  DrawFrames(state, [&](Painter& painter, int frame) {
    board.Paint(painter, frame, 0);
    painter.SetPlace({});
    // The veil's opacity climbs from 0.01 at frame 0 to 0.5 at frame 49 and drops back to 0.01 at
    // frame 50, so it differs between any two frames in a row.
    painter.Draw({0, 0, 1080, 1920}, {Color{0, 0, 0, 0.01f * static_cast<float>(frame % 50 + 1)}});
  });
}
BENCHMARK(FadingBoard)->Name("board that fades")->Iterations(1000);

/// Without the renderer's cache; the outline has a usual width.
void DrawLetters(benchmark::State& state, float outline) {
  constexpr float kSize = 80;
  char32_t letter = 0;
  for (auto _ : state) {
    // The remainder is taken before the sum, so the letters run from A to Z and start over. An
    // outline of 0.06 gives a growth of 0.06 * 80 = 4.8.
    benchmark::DoNotOptimize(Font::Default()->Draw(U'A' + letter++ % 26, {.Size = kSize, .Growth = outline * kSize}));
  }
}
BENCHMARK_CAPTURE(DrawLetters, plain, 0)->Name("a letter of 80 pixels");
BENCHMARK_CAPTURE(DrawLetters, outlined, 0.06f)->Name("a letter of 80 pixels, outlined");

// The same tiles by this renderer and by SDL's own: 288 plain ones and 144 turned ones, none of them at rest.

constexpr int kTileSide = 84;

/// Where a tile's centre lies and how it is turned.
struct TilePlace {
  // Rows start over after 22, so the turned tiles lie on top of plain ones: tile 300 is in column
  // 0 and row 25 % 22 = 3, at y = 45 + 255 = 300, just like tile 36. Odd frames shift everything
  // down by 1, which keeps the tiles from resting.
  TilePlace(int tile, int frame)
      : X(45 + 85 * static_cast<float>(tile % 12)),
        Y(45 + 85 * static_cast<float>(tile / 12 % 22) + static_cast<float>(frame % 2)),
        Degrees(tile < 288 ? 0 : 30) {}
  float X, Y, Degrees;
};

std::shared_ptr<Picture> MakeTile() {
  // An opacity of 0.8 means that each tile has to be blended with what lies below it.
  return std::make_shared<Picture>(kTileSide, kTileSide, Color{0.9f, 0.8f, 0.6f, 0.8f});
}

void Tiles(benchmark::State& state) {
  const Sprite sprite(MakeTile());
  DrawFrames(state, [&](Painter& painter, int frame) {
    for (int tile = 0; tile < 432; ++tile) {
      const TilePlace place(tile, frame);
      painter.Draw(sprite, {place.X, place.Y}, {kTileSide, kTileSide}, place.Degrees, {});
    }
  });
}
BENCHMARK(Tiles)->Name("432 tiles")->Iterations(200);

void TilesBySdl(benchmark::State& state) {
  SDL_Surface* target = SDL_CreateRGBSurfaceWithFormat(0, 1080, 1920, 32, SDL_PIXELFORMAT_ARGB8888);
  SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(target);
  const auto tile = MakeTile();
  auto pixels = tile->Pixels().Colors;
  SDL_Texture* texture =
      SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, kTileSide, kTileSide);
  // The last argument is the length of a row in bytes: 84 pixels of 4 bytes each make 336.
  SDL_UpdateTexture(texture, nullptr, pixels.data(), kTileSide * 4);
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  int frame = 0;
  for (auto _ : state) {
    ++frame;
    SDL_RenderClear(renderer);
    for (int i = 0; i < 432; ++i) {
      const TilePlace place(i, frame);
      // SDL wants the upper left corner, so half a side, 42, is taken off the centre. Without a
      // given pivot it turns the tile around its middle.
      const SDL_FRect area{place.X - kTileSide / 2, place.Y - kTileSide / 2, kTileSide, kTileSide};
      SDL_RenderCopyExF(renderer, texture, nullptr, &area, static_cast<double>(place.Degrees), nullptr, SDL_FLIP_NONE);
    }
    // SDL may queue its drawing commands, and flushing has them carried out within the timed pass.
    SDL_RenderFlush(renderer);
  }
  // This frees the renderer's textures too. The surface goes last, since the renderer draws into
  // it.
  SDL_DestroyRenderer(renderer);
  SDL_FreeSurface(target);
}
BENCHMARK(TilesBySdl)->Name("432 tiles/SDL's renderer")->Iterations(200);

}  // namespace
}  // namespace Engine
