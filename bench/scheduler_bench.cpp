/*
 * Times one pass of UpdateScheduler over 10,000 elements beside a loop that makes the same virtual
 * calls itself. Both get bare pointers, so the vector from MakeElements has to live as long as the
 * benchmark.
 */
#include <benchmark/benchmark.h>

#include "framework/util/update/update_scheduler.h"

namespace Veltrane {
namespace {

struct Element : Engine::Object, IUpdateable {
  void Update() override { ++Count; }
  int Count = 0;
};
struct OtherElement final : Element {  // with one class only the plain loop's calls would be resolved by the compiler
  void Update() override { --Count; }
};

std::vector<std::shared_ptr<Element>> MakeElements() {
  std::vector<std::shared_ptr<Element>> elements;
  // Adds two in each turn, so it stops at exactly 10,000, with the classes alternating.
  while (elements.size() < 10'000) {
    elements.push_back(std::make_shared<Element>());
    elements.push_back(std::make_shared<OtherElement>());
  }
  return elements;
}

void SchedulerPass(benchmark::State& state) {
  const auto elements = MakeElements();
  UpdateScheduler scheduler;
  for (const auto& element : elements) scheduler.Add(element.get());
  for (auto _ : state) scheduler.Update(0.016f, 0.016f);
}
BENCHMARK(SchedulerPass)->Name("scheduler pass");

void SchedulerPass_PlainLoop(benchmark::State& state) {
  const auto elements = MakeElements();
  std::vector<IUpdateable*> updateables;
  for (const auto& element : elements) updateables.push_back(element.get());
  for (auto _ : state) {
    for (IUpdateable* updateable : updateables) updateable->Update();
    // Keeps the compiler from dropping or merging the changes to the counts.
    benchmark::ClobberMemory();
  }
}
BENCHMARK(SchedulerPass_PlainLoop)->Name("scheduler pass/plain loop");

}  // namespace
}  // namespace Veltrane
