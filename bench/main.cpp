// Runs the benchmarks and prints a line for each comparison:
//
//   scheduler pass: 12.1 us, plain loop 8.0 us, ratio 1.51
//
// A comparison is two benchmarks whose names begin alike: "scheduler pass" and "scheduler pass/plain loop". Register
// them with BENCHMARK(...)->Name("..."). One without a peer prints its time alone. Counters stand behind it.
#include <benchmark/benchmark.h>

#include <cstdio>
#include <string>

#include "bench/launch_bench.h"
#include "engine/object/ordered_map.h"
#include "engine/object/text.h"

namespace {

class LineReporter : public benchmark::BenchmarkReporter {
 public:
  bool ReportContext(const Context&) override { return true; }

  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.run_type != Run::RT_Iteration) continue;
      std::string name = run.run_name.function_name;
      if (!run.run_name.args.empty()) name += "/" + run.run_name.args;
      if (run.error_occurred) std::printf("%s: %s\n", name.c_str(), run.error_message.c_str());
      Result& result = _results[name];
      result.Seconds = run.GetAdjustedRealTime() / benchmark::GetTimeUnitMultiplier(run.time_unit);
      for (const auto& [counter, value] : run.counters) {
        result.Counters += Engine::Format(", {0} {1:0.##}", counter, value.value);
      }
    }
  }

  void Finalize() override {
    for (const auto& [name, result] : _results) {
      if (name.find('/') != std::string::npos && _results.contains(name.substr(0, name.find('/')))) continue;
      std::string line = name + ": " + Shown(result.Seconds) + result.Counters;
      for (const auto& [peer, other] : _results) {
        if (!peer.starts_with(name + "/")) continue;
        line += Engine::Format(", {0} {1}{2}, ratio {3:0.00}", peer.substr(name.size() + 1), Shown(other.Seconds),
                               other.Counters, result.Seconds / other.Seconds);
      }
      std::puts(line.c_str());
    }
  }

 private:
  struct Result {
    double Seconds = 0;
    std::string Counters;
  };

  static std::string Shown(double seconds) {
    if (seconds < 1e-6) return Engine::Format("{0:0.0} ns", seconds * 1e9);
    if (seconds < 1e-3) return Engine::Format("{0:0.0} us", seconds * 1e6);
    return Engine::Format("{0:0.0} ms", seconds * 1e3);
  }

  Engine::OrderedMap<std::string, Result> _results;
};

}  // namespace

int main(int count, char** arguments) {
  if (count == 3 && arguments[1] == Zelkin::kLaunchOption) {
    Zelkin::Launch(arguments[2]);
    return 0;
  }
  benchmark::Initialize(&count, arguments);
  if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
  LineReporter reporter;
  if (benchmark::RunSpecifiedBenchmarks(&reporter) > 0) return 0;
  std::fputs("./check bench . --benchmark_list_tests lists their names.\n", stderr);
  return 1;
}
