/*
 * Times how long the game takes from the start of its process until it takes input, and how much
 * processor time it needs at rest. For a launch this program starts itself again with
 * kLaunchOption; the child runs Launch, which writes one byte when it is done, and the parent
 * stops its clock at that byte. A child that ends without the byte closes the pipe, and TimeLaunch
 * throws. HomeAtRest runs within the benchmark process instead.
 */
#include "bench/launch_bench.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <ctime>

#include "bench/running_game.h"
#include "engine/draw/render/painter.h"
#include "engine/draw/render/view.h"
#include "engine/files/resources.h"
#include "engine/frame/clock.h"
#include "engine/types.h"
#include "framework/core/services/services.h"
#include "framework/extras/marketing/empty_iron_source_manager.h"
#include "framework/types.h"
#include "game/screens/home/home_screen_controller.h"
#include "game/types.h"

namespace Zelkin {
namespace {

/// The least that the game's ad managers need.
struct NoAdNetworkInstaller final : Veltrane::Installer {
  void InstallBindings(Veltrane::IBindingContainer& container) override {
    using namespace Veltrane;
    Bind<IAdProvider>(container).ToSingle<EmptyIronSourceManager>();
    Bind<IRewardedVideosAdTypeProvider>(container).ToSingle<EmptyRewardedVideosAdTypeProvider>();
    Bind<IInterstitialsAdTypeProvider>(container).ToSingle<EmptyInterstitialsAdTypeProvider>();
    Bind<IBannersAdTypeProvider>(container).ToSingle<EmptyBannersAdTypeProvider>();
  }
};

// Serves as a beforeStart hook by itself, and as the first step of RemoveMarketingInstallers.
void LoadInstallers() {
  Engine::RegisterTypes();
  Veltrane::RegisterTypes();
  RegisterTypes();
  Veltrane::GlobalDependencyConfigurer::Load();
}

void RemoveMarketingInstallers() {
  LoadInstallers();
  // A reference, so the list is changed in place, before StartGame runs.
  auto& installers = Veltrane::GlobalDependencyConfigurer::Load()->Installers;
  for (const std::string name : {"placeholder_ad_network", "iron_source", "audience_network", "deep_links",
                                 "apps_flyer", "marketing", "rating"}) {
    // Shared pointers compare by address: an installer goes only if Load returns the very instance
    // that the list holds. Otherwise nothing is erased.
    std::erase(installers, Engine::Resources::Get().Load<Veltrane::Installer>("installers/" + name));
  }
  installers.emplace_back(std::make_shared<NoAdNetworkInstaller>())->IsGlobal = true;
}

/// The seconds from starting a process until it announces itself.
double TimeLaunch(const char* kind) {
  const std::string program = std::filesystem::read_symlink("/proc/self/exe");
  const double start = Engine::Clock::Seconds();
  // With exec the shell turns into the program instead of waiting beside it. The kind is not
  // quoted, so it has to be a single plain word.
  std::FILE* child = ::popen(Engine::Format("exec '{0}' {1} {2}", program, kLaunchOption, kind).c_str(), "r");
  if (!child) throw std::runtime_error("There is no process");
  // Blocks until the child writes or closes its output. Any byte counts, so the child must print
  // nothing before Announce. The clock is read before pclose, which leaves the child's shutdown
  // out.
  const bool isThere = std::fgetc(child) != EOF;
  const double seconds = Engine::Clock::Seconds() - start;
  ::pclose(child);
  if (!isThere) throw std::runtime_error("The launch failed");
  return seconds;
}

/// The two take turns, because the time to start a process drifts by a tenth within seconds.
void CompareLaunches(benchmark::State& state, const char* kind, const char* peerKind, const char* peerName) {
  double total = 0, peerTotal = 0;
  for (auto _ : state) {
    const double seconds = TimeLaunch(kind);
    // With UseManualTime only this value counts as the iteration's time, so the peer's launch
    // below stays out of it.
    state.SetIterationTime(seconds);
    total += seconds;
    peerTotal += TimeLaunch(peerKind);
  }
  // The peer's mean in milliseconds: 15 seconds over 30 launches show as 500. The ratio below
  // needs no such division, as both totals have equally many launches; above 1 the peer is faster.
  state.counters[peerName] = 1000 * peerTotal / static_cast<double>(state.iterations());
  state.counters["ratio"] = total / peerTotal;
}
BENCHMARK_CAPTURE(CompareLaunches, window, "game", "window", "a window with one frame in ms")
    ->Name("launch until play answers")
    ->UseManualTime()
    ->Iterations(30);
BENCHMARK_CAPTURE(CompareLaunches, plain, "preloaded", "plain", "none of them in ms")
    ->Name("launch with ad network, links and rating")
    ->UseManualTime()
    ->Iterations(30);

/// In real time, paced as the program does it.
void HomeAtRest(benchmark::State& state) {
  RunningGame game;
  game.Await<HomeScreenController>();
  for (int frame = 0; frame < 120; ++frame) game.Program.RunFrame();  // until it has entered
  const std::clock_t workBefore = std::clock();                       // of all threads
  const double start = Engine::Clock::Seconds();
  for (auto _ : state) game.Program.RunFrame();
  // Since clock() adds up all threads, the share can exceed 100. Half a second of work within ten
  // seconds gives 5.
  const double work = static_cast<double>(std::clock() - workBefore) / CLOCKS_PER_SEC;
  state.counters["percent of a core"] = 100 * work / (Engine::Clock::Seconds() - start);
}
BENCHMARK(HomeAtRest)->Name("a frame of home at rest, with its wait")->Iterations(600);

void Announce() {
  std::putchar('.');
  // Output to a pipe is buffered, so without the flush the byte would leave only at exit and the
  // shutdown would be timed too.
  std::fflush(stdout);
}

}  // namespace

void Launch(std::string_view kind) {
  if (kind == "window") {
    Engine::Loop loop;
    OpenUnseenWindow();
    Engine::View::Get().Painting += [](Engine::Painter& painter) {
      painter.Draw({0, 0, 1080, 1920}, {Engine::Color{0, 0, 1}});
    };
    loop.Step(1.0 / 60);
    return Announce();
  }
  ::setenv("SDL_AUDIODRIVER", "dummy", 0);
  // To remove installers they must be loaded early, which costs time; "preloaded" pays the same.
  const auto beforeStart = kind == "plain"       ? &RemoveMarketingInstallers
                           : kind == "preloaded" ? &LoadInstallers
                                                 : nullptr;
  // Tutorials stay on, as a new player meets them.
  RunningGame game(Options().Mode, true, beforeStart);
  while (!game.Find<HomeScreenController>()) {
    // Returns without Announce, which the parent reports as a failed launch.
    if (Engine::Time::FrameCount() > 1000) return;
    game.Program.RunFrame();
  }
  Announce();
}

}  // namespace Zelkin
