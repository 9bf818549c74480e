// Runs the benchmarks and prints a line for each comparison:
//
//   scheduler pass: 12.1 us, plain loop 8.0 us, ratio 1.51
//
// A comparison is two benchmarks whose names begin alike: "scheduler pass" and "scheduler pass/plain loop". Register
// them in this order, one behind the other, with BENCHMARK(...)->Name("..."). One without a peer prints its time alone.
// Counters stand behind it.
#include <benchmark/benchmark.h>

#include <cstdio>
#include <string>

#include "bench/launch_bench.h"
#include "engine/object/text.h"

namespace {

class LineReporter : public benchmark::BenchmarkReporter {
 public:
  bool ReportContext(const Context&) override { return true; }

  /// Prints each result at once. A line stays open, since the next result may be a peer of its first one.
  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.run_type != Run::RT_Iteration) continue;
      std::string name = run.run_name.function_name;
      if (!run.run_name.args.empty()) name += "/" + run.run_name.args;
      const double seconds = run.GetAdjustedRealTime() / benchmark::GetTimeUnitMultiplier(run.time_unit);
      std::string result = Shown(seconds);
      for (const auto& [counter, value] : run.counters) {
        result += Engine::Format(", {0} {1:0.##}", counter, value.value);
      }
      if (name.starts_with(_first + "/")) {
        result = Engine::Format(", {0} {1}, ratio {2:0.00}", name.substr(_first.size() + 1), result,
                                _firstSeconds / seconds);
      } else {
        result = Engine::Format(_first.empty() ? "{0}: {1}" : "\n{0}: {1}", name, result);
        _first = name;
        _firstSeconds = seconds;
      }
      std::fputs(result.c_str(), stdout);
      std::fflush(stdout);
    }
  }
  void Finalize() override { std::puts(""); }

 private:
  static std::string Shown(double seconds) {
    if (seconds == 0) return "failed";  // by SkipWithError
    if (seconds < 1e-6) return Engine::Format("{0:0.0} ns", seconds * 1e9);
    if (seconds < 1e-3) return Engine::Format("{0:0.0} us", seconds * 1e6);
    return Engine::Format("{0:0.0} ms", seconds * 1e3);
  }

  std::string _first;  // of the line
  double _firstSeconds = 0;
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
