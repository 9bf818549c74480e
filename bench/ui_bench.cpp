/*
 * Measures whole frames of a level-like screen, once at rest and once with 50 tiles being scaled.
 * StepBoard builds the scene from templates, lets it settle, then times each step of the loop
 * itself, because it reports the median and the worst frame besides the benchmark's own average.
 * It also divides the allocations made during the loop by the number of frames.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "bench/allocations.h"
#include "engine/draw/render/view.h"
#include "engine/files/resources.h"
#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/motion/transform_tweens.h"
#include "engine/scene/template.h"
#include "engine/types.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/graphic_raycaster.h"
#include "engine/ui/events/standalone_input_module.h"
#include "engine/ui/graphics/label.h"

namespace Engine {
namespace {

/// A level as scene objects: a board of 12 by 12 tiles, the wheel's letters, bars; so many tiles are moved by tweens,
/// and a pointer passes over them. Without a window nothing is made into pixels, so that a frame is everything but
/// that.
void StepBoard(benchmark::State& state, int moving) {
  Loop loop;
  RegisterTypes();
  View::Get().Resize(1080, 1920);
  SceneObject& screen = SceneObject::New("Screen");
  screen.AddComponent<Canvas>();
  screen.AddComponent<GraphicRaycaster>();
  const auto read = [](const char* text) { return ReadTemplate("Part", Json::Parse(text)); };
  const auto tile = read(
      R"({ "Image": { "color": "#2F62B8", "radius": 28 }, "/Face": { "rect": "fill 0,0,0,10", "Image": { "color": "#6FA8FF", "radius": 28 } },
    "/Letter": { "Text": { "size": 60, "bold": true, "alignment": "Center", "anchor": "Middle" } } })");
  const auto board = read(
      R"({ "Image": { "color": "#E9F1FF" }, "/Grid": { "rect": "center 1100", "GridLayout": { "cell": [84, 84], "spacing": 6, "columns": 12 } },
    "/Wheel": { "rect": "bottom 600", "GridLayout": { "cell": [130, 130], "columns": 3 } },
    "/Bars": { "rect": "top *x120", "HorizontalLayout": { "spacing": 20 }, "/A": { "rect": "300x60", "Image": { "radius": 30 } }, "/B": { "rect": "300x60", "Image": { "radius": 30 } } } })");
  Transform& shown = Instantiate(*board, &screen.Transform()).Transform();
  SceneObject& events = SceneObject::New("Events");
  events.AddComponent<EventSystem>();
  events.AddComponent<StandaloneInputModule>();
  int moved = 0;
  // 151 tiles are the 144 of the 12 by 12 grid and seven for the wheel.
  for (int i = 0; i < 151; ++i) {
    SceneObject& copy = Instantiate(*tile, shown.Find(i < 144 ? "Grid" : "Wheel"));
    copy.GetComponentInChildren<Label>()->SetText(std::string(1, static_cast<char>('A' + i % 26)));
    // Every third tile is a candidate, which gives 51 of them. With `moving` at 50 the last one
    // taken is tile 147, on the wheel; with 0 none is taken.
    if (i % 3 == 0 && moved++ < moving) ScaleTo(copy.Transform(), 1.2f, 0.5f).SetLoops(-1, LoopType::Yoyo);
  }
  // One second of frames passes before the measurement, which keeps the cost of the first ones out
  // of the numbers.
  for (int i = 0; i < 60; ++i) loop.Step(1.0 / 60);

  std::vector<double> times;
  // Reserved before the allocations are counted; otherwise the growth of this list would be
  // counted as the frames' own.
  times.reserve(100000);
  const std::size_t before = CountAllocations();
  for (auto _ : state) {
    const auto start = std::chrono::steady_clock::now();
    // The number of frames so far serves as the x position, so the pointer moves one pixel a frame
    // and returns to 0 after 1,080.
    Input::Get().MouseMove({static_cast<float>(times.size() % 1080), 900});
    loop.Step(1.0 / 60);
    times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  state.counters["allocations"] = static_cast<double>(CountAllocations() - before) / static_cast<double>(times.size());
  std::sort(times.begin(), times.end());
  // Needs the sorted list. With 1,000 frames this is element 500, the upper of the two in the
  // middle.
  state.counters["median ms"] = times[times.size() / 2];
  state.counters["worst ms"] = times.back();
}
void StepRestingBoard(benchmark::State& state) {
  StepBoard(state, 0);
}
void StepMovingBoard(benchmark::State& state) {
  StepBoard(state, 50);
}
// A fixed number of frames gives both benchmarks equally many samples, so their worst frames can
// be compared.
BENCHMARK(StepRestingBoard)->Name("board at rest, without its pixels")->Iterations(1000);
BENCHMARK(StepMovingBoard)->Name("board with 50 tweens, without its pixels")->Iterations(1000);

}  // namespace
}  // namespace Engine
