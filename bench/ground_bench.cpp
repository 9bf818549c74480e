/*
 * Times raising an event with 100 listeners and resolving one of 200 services, each beside a
 * counterpart from the standard library. Listeners and registrations are made before the timed
 * loops, so only calls and lookups are measured.
 */
#include <benchmark/benchmark.h>

#include <functional>
#include <typeindex>
#include <unordered_map>

#include "engine/object/event.h"
#include "framework/core/container/container_extensions.h"

namespace {

struct Listener : Engine::Object {
  void Hear(int value) { Sum += value; }
  int Sum = 0;
};

void RaiseEvent(benchmark::State& state) {
  // Owns the listeners for the whole run, since the event's handlers are made from bare pointers.
  std::vector<std::shared_ptr<Listener>> listeners(100);
  Engine::Event<int> event;
  for (auto& listener : listeners) {
    listener = std::make_shared<Listener>();
    event += Engine::Method<&Listener::Hear>(listener.get());
  }
  for (auto _ : state) event.Raise(1);
}
BENCHMARK(RaiseEvent)->Name("event with 100 handlers");

void CallFunctions(benchmark::State& state) {
  std::vector<std::shared_ptr<Listener>> listeners(100);
  std::vector<std::function<void(int)>> functions;
  for (auto& listener : listeners) {
    listener = std::make_shared<Listener>();
    // Captures the bare pointer by value; the vector above keeps its target alive.
    functions.emplace_back([target = listener.get()](int value) { target->Hear(value); });
  }
  for (auto _ : state) {
    for (const auto& function : functions) function(1);
    // Makes the compiler treat the sums as read here, so it can't merge the additions of several
    // iterations.
    benchmark::ClobberMemory();
  }
}
BENCHMARK(CallFunctions)->Name("event with 100 handlers/loop over std::function");

// Each number is a type of its own, and so a separate key for the container and the map.
template <int Number>
struct Service : Engine::Object {};

// The fold over the comma operator makes one binding for each number, in rising order.
template <int... Numbers>
void BindAll(Veltrane::DependencyContainer& container, std::integer_sequence<int, Numbers...>) {
  (Veltrane::Bind<Service<Numbers>>(container).template ToSingle<Service<Numbers>>(), ...);
}
template <int... Numbers>
void AddAll(std::unordered_map<std::type_index, std::shared_ptr<void>>& map, std::integer_sequence<int, Numbers...>) {
  ((map[typeid(Service<Numbers>)] = std::make_shared<Service<Numbers>>()), ...);
}

void ResolveService(benchmark::State& state) {
  Veltrane::DependencyContainer container;
  BindAll(container, std::make_integer_sequence<int, 200>());
  for (auto _ : state) benchmark::DoNotOptimize(Veltrane::Resolve<Service<77>>(container));
}
BENCHMARK(ResolveService)->Name("resolve a service of 200");

void FindInMap(benchmark::State& state) {
  std::unordered_map<std::type_index, std::shared_ptr<void>> map;
  AddAll(map, std::make_integer_sequence<int, 200>());
  // The result of find is used unchecked, which holds because AddAll has entered 0 to 199, and 77
  // is among them.
  for (auto _ : state) benchmark::DoNotOptimize(map.find(typeid(Service<77>))->second.get());
}
BENCHMARK(FindInMap)->Name("resolve a service of 200/std::unordered_map by type_index");

}  // namespace
