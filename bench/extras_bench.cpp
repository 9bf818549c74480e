/*
 * Times an event dispatch and a collection diff, each beside a plain loop over the same kind of
 * callbacks or pawns. Setup stays outside the timed loops, so only dispatching, writing and
 * reading count. The two diffs share MovedPawns and rewind its stream before each pass, because
 * the reader consumes exactly what the writer has just put there.
 */
#include <benchmark/benchmark.h>

#include "bench/allocations.h"
#include "framework/extras/lifecycle/event_processor.h"
#include "tests/framework/extras/test_pieces.h"

namespace Veltrane {
namespace {

using namespace TestPieces;

// The number only serves to make distinct types: ProcessEvent registers handlers for 0 to 99, and
// Tapped with -1 lies outside that range, as the 101st.
template <int Number>
struct NumberedEvent : Engine::Object {};
using Tapped = NumberedEvent<-1>;

void ProcessEvent(benchmark::State& state) {
  EventProcessor<> events;
  int calls = 0;
  [&]<int... Number>(std::integer_sequence<int, Number...>) {
    (events.RegisterHandler<NumberedEvent<Number>>([](const Engine::Object&) {}), ...);
  }
  (std::make_integer_sequence<int, 100>());
  // Returns true from the first call on. With the four handlers below it makes five callbacks, as
  // many as CallFunctions has.
  events.RegisterValidator<Tapped>([&](const Tapped&) { return ++calls != 0; });
  for (int count = 0; count < 4; ++count) events.RegisterHandler<Tapped>([&](const Tapped&) { ++calls; });
  const Tapped tapped;
  // One dispatch ahead of the count keeps what only the first one allocates out of the average.
  events.Process(tapped);
  const std::size_t before = CountAllocations();
  for (auto _ : state) events.Process(tapped);
  const std::size_t allocations = CountAllocations() - before;
  state.counters["allocations"] = static_cast<double>(allocations) / static_cast<double>(state.iterations());
}
BENCHMARK(ProcessEvent)->Name("event among 101 types");

void CallFunctions(benchmark::State& state) {
  int calls = 0;
  std::vector<std::function<void(const Tapped&)>> functions(5, [&](const Tapped&) { ++calls; });
  const Tapped tapped;
  for (auto _ : state) {
    for (const auto& function : functions) function(tapped);
    benchmark::ClobberMemory();
  }
}
BENCHMARK(CallFunctions)->Name("event among 101 types/five std::function");

/// 1,000 pawns, every third of which has moved.
struct MovedPawns {
  MovedPawns() {
    for (int index = 0; index < 1000; ++index) {
      // The comparison gives Column 1 at the indexes 0, 3, up to 999, which is 334 pawns, and 0 at
      // the rest.
      Now.Add<Pawn>()->Column = index % 3 == 0;
      Old->Add<Pawn>();
    }
    Mirror->Copy(*Old);
  }
  Pieces Now;
  std::shared_ptr<Pieces> Old = std::make_shared<Pieces>(), Mirror = std::make_shared<Pieces>();
  // Must stand before Writer and Reader: members are initialized in this order, and both are built
  // on it.
  std::stringstream Stream;
  SystemBinaryWriter Writer{Stream};
  SystemBinaryReader Reader{Stream};
};

void CollectionDiff(benchmark::State& state) {
  MovedPawns pawns;
  PooledCollectionSerializer<Piece> serializer;
  PooledCollectionParser<Piece> parser;
  RegisterCodecs(serializer);
  RegisterCodecs(parser);
  Bitset flags;
  for (auto _ : state) {
    // pubseekpos moves the read and the write position, so each pass overwrites the bytes of the
    // last one.
    pawns.Stream.seekp(0).rdbuf()->pubseekpos(0);
    serializer.Serialize(pawns.Now, *pawns.Old, pawns.Writer, flags);
    parser.Parse(pawns.Mirror, pawns.Reader, flags);
  }
}
BENCHMARK(CollectionDiff)->Name("diff of 1,000 elements");

void PlainDiff(benchmark::State& state) {
  MovedPawns pawns;
  const auto now = pawns.Now.GetAll<Pawn>(), old = pawns.Old->GetAll<Pawn>(), mirror = pawns.Mirror->GetAll<Pawn>();
  PieceCodec<Pawn> codec;
  for (auto _ : state) {
    pawns.Stream.seekp(0).rdbuf()->pubseekpos(0);
    // Pairs the pawns by position, which holds because the constructor adds to Now and Old in
    // step.
    for (std::size_t index = 0; index < now.size(); ++index) {
      DiffWriteSerializerExtensions::Serialize<Pawn>(codec, *now[index], *old[index], pawns.Writer, 0.0f);
    }
    for (const auto& pawn : mirror) DiffReadParserExtensions::Parse<Pawn>(codec, pawn, pawns.Reader);
  }
}
BENCHMARK(PlainDiff)->Name("diff of 1,000 elements/plain loop");

}  // namespace
}  // namespace Veltrane
