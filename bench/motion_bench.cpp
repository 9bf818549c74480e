/*
 * Times a frame in which the engine's tweens animate 50 objects, beside one where a loop sets the
 * same properties by hand. Both step an Engine::Loop, so the cost of the frame itself is in both.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "bench/allocations.h"
#include "engine/frame/loop.h"
#include "engine/motion/transform_tweens.h"
#include "engine/scene/scene.h"

namespace {

/// One frame with 50 endless tweens that move, turn and scale objects.
void RunTweens(benchmark::State& state) {
  Engine::Loop loop;
  for (int index = 0; index < 50; ++index) {
    Engine::Transform& transform = Engine::SceneObject::New("Tile").Transform();
    // Of the 50 objects 17 move, 17 scale and 16 turn; MoveByHand splits them in the same way.
    Engine::Tween tween = index % 3 == 0   ? MoveTo(transform, {10, 10}, 1)
                          : index % 3 == 1 ? ScaleTo(transform, 2, 0.7f)
                                           : RotateTo(transform, Engine::Rotation::FromAngles({0, 0, 90}), 2);
    // With -1 loops no tween ever finishes, so the load is the same in each frame.
    tween.SetLoops(-1, Engine::LoopType::Yoyo);
  }
  // The first frame runs before the count, which keeps its one-time allocations out.
  loop.Step(0.016);
  const std::size_t before = CountAllocations();
  for (auto _ : state) loop.Step(0.016);
  state.counters["allocations a frame"] =
      static_cast<double>(CountAllocations() - before) / static_cast<double>(state.iterations());
}
BENCHMARK(RunTweens)->Name("frame with 50 tweens");

/// The same changes, written out.
void MoveByHand(benchmark::State& state) {
  Engine::Loop loop;
  std::vector<Engine::Transform*> transforms;
  for (int index = 0; index < 50; ++index) transforms.push_back(&Engine::SceneObject::New("Tile").Transform());
  double time = 0;
  for (auto _ : state) {
    loop.Step(0.016);
    time += 0.016;
    // Share is the part of the current second, eased out: at 1.5 seconds it is 0.5, eased 0.75,
    // which puts a tile at 7.5 and scales another to 1.75.
    const float share = static_cast<float>(std::fmod(time, 1.0)), eased = share * (2 - share);
    for (std::size_t index = 0; index < transforms.size(); ++index) {
      if (index % 3 == 0) {
        transforms[index]->SetPosition({10 * eased, 10 * eased});
      } else if (index % 3 == 1) {
        transforms[index]->SetLocalScale({1 + eased, 1 + eased, 1 + eased});
      } else {
        transforms[index]->SetLocalRotation(Engine::Rotation::FromAngles({0, 0, 90 * eased}));
      }
    }
  }
}
BENCHMARK(MoveByHand)->Name("frame with 50 tweens/by hand");

}  // namespace
