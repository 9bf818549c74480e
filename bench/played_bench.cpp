#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "bench/running_game.h"
#include "engine/frame/loop.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

using Moment = std::chrono::steady_clock::time_point;

constexpr double kFrameOf120 = 1000.0 / 120;  // milliseconds

/// The bot plays in a window. Every frame is timed, with its saves and up to its pixels in the window.
class TimedPlayer : public Testing::BotTest {
 public:
  explicit TimedPlayer(const char* mode) : BotTest(mode) {
    UseUnseenDisplay();
    Options.Headless = false;
    Options.Width = 1080;
    Options.Height = 1920;
    BeforeStart = [this] {  // before the game has handlers of its own
      Loop->During(Engine::Phase::Input) += [this] { _start = std::chrono::steady_clock::now(); };
    };
  }

  /// A new player's first levels, from the home screen on.
  void Play() {
    Load();
    Loop->During(Engine::Phase::Destroy) += [this] {
      Times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - _start).count());
    };
    WinLevels(2);
  }

  std::vector<double> Times;  // in milliseconds

 private:
  void TestBody() override {}

  Moment _start;
};

/// The aim is 99% of the frames below 8.3 ms, and none above 16.7 ms.
void PlayLevels(benchmark::State& state, const char* mode) {
  TimedPlayer player(mode);
  for (auto _ : state) player.Play();
  std::vector<double>& times = player.Times;
  const auto late = std::ranges::count_if(times, [](double time) { return time > kFrameOf120; });
  std::ranges::sort(times);
  state.counters["frames"] = static_cast<double>(times.size());
  state.counters["median ms"] = times[times.size() / 2];
  state.counters["99% ms"] = times[times.size() * 99 / 100];
  state.counters["worst ms"] = times.back();
  state.counters["over 8.3 ms"] = static_cast<double>(late);
}
BENCHMARK_CAPTURE(PlayLevels, crossword, "CROSSWORD_CROSSED")->Name("two levels by touches, crossword")->Iterations(1);
BENCHMARK_CAPTURE(PlayLevels, keyboard, "QUARRICK")->Name("two levels by touches, keyboard")->Iterations(1);
BENCHMARK_CAPTURE(PlayLevels, search, "SEARCH")->Name("two levels by touches, word search")->Iterations(1);
BENCHMARK_CAPTURE(PlayLevels, stacks, "STACKS")->Name("two levels by touches, word stack")->Iterations(1);
BENCHMARK_CAPTURE(PlayLevels, trivia, "TRIVIA")->Name("two levels by touches, trivia")->Iterations(1);

}  // namespace
}  // namespace Zelkin
