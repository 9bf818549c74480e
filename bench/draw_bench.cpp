#include <benchmark/benchmark.h>

#include <cmath>
#include <cstdlib>
#include <numbers>

#include "engine/draw/view.h"
#include "engine/frame/loop.h"

namespace Engine {
namespace {

/// What a player sees in a level: a board of 12 by 12 tiles, the wheel of letters, bars and buttons, and 50 things that
/// fly.
class Board {
 public:
  Board() {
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
      const float x = 30 + 85.0f * static_cast<float>(i % 12), y = 690 + 85.0f * static_cast<float>(i / 12);
      painter.SetPlace(At(x, y));
      painter.Draw({0, -4, 80, 84}, Shape{.Radius = 16, .Softness = 10}, {Color{0.1f, 0.1f, 0.3f, 0.35f}});
      painter.Draw({0, 0, 80, 80}, Shape{.Radius = 14}, {Gradient(Color{1, 1, 1}, Color{0.9f, 0.92f, 1})});
      painter.Draw(_letters[i * 7 % 26], {Color{0.25f, 0.25f, 0.5f}});
    }
    painter.SetPlace({});
    painter.Draw({240, 40, 600, 600}, Shape{.Radius = 300}, {Color{1, 1, 1, 0.5f}});
    for (int i = 0; i < 7; ++i) {
      const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / 7;
      painter.SetPlace(At(500 + 210 * std::sin(angle), 300 + 210 * std::cos(angle)));
      painter.Draw({-30, -30, 140, 140}, Shape{.Radius = 70}, {Color{0.4f, 0.4f, 0.9f}});
      painter.Draw(_letters[i], {Color{1, 1, 1}});
    }
    for (int i = 0; i < moving; ++i) {  // letters on tiles that turn, grow and fly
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
  char _places[256];
};

/// Whole frames, shown in a window of memory: the argument is how many things move, -1 for a screen that is all new.
void DrawBoard(benchmark::State& state) {
  ::setenv("SDL_VIDEODRIVER", "dummy", 1);
  Loop loop;
  Board board;
  int frame = 0;
  const int moving = static_cast<int>(state.range(0));
  View::Get().Open("Board", 1080, 1920);
  View::Get().Painting += [&](Painter& painter) {
    board.Paint(painter, frame, std::max(moving, 0));
    painter.SetPlace({});
    if (moving < 0) painter.Draw({0, 0, 1080, 1920}, {Color{0, 0, 0, 0.01f * static_cast<float>(frame % 50 + 1)}});
  };
  const auto step = [&] {
    loop.Step(1.0 / 60);
    ++frame;
  };
  for (int i = 0; i < 30; ++i) step();
  std::vector<double> times;
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    step();
    times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  std::sort(times.begin(), times.end());
  state.counters["median_ms"] = times[times.size() / 2];
  state.counters["worst_ms"] = times.back();
}
BENCHMARK(DrawBoard)->Arg(0)->Arg(50)->Arg(-1)->Iterations(1000)->MeasureProcessCPUTime()->Unit(
    benchmark::kMillisecond);

}  // namespace
}  // namespace Engine
