#include "bench/launch_bench.h"

#include <benchmark/benchmark.h>

#include <cstdio>

#include "bench/running_game.h"
#include "engine/draw/painter.h"
#include "engine/draw/view.h"
#include "engine/files/resources.h"
#include "engine/types.h"
#include "framework/core/services/services.h"
#include "framework/marketing/ads/ironsource/empty_iron_source_manager.h"
#include "framework/types.h"
#include "game/program/frame_pacer.h"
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

void RemoveMarketingInstallers() {
  Engine::RegisterTypes();
  Veltrane::RegisterTypes();
  RegisterTypes();
  auto& installers = Veltrane::GlobalDependencyConfigurer::Load()->Installers;
  for (const std::string name : {"placeholder_ad_network", "iron_source", "audience_network", "deep_links",
                                 "apps_flyer", "marketing", "rating"}) {
    std::erase(installers, Engine::Resources::Get().Load<Veltrane::Installer>("installers/" + name));
  }
  installers.emplace_back(std::make_shared<NoAdNetworkInstaller>())->IsGlobal = true;
}

void TimeLaunch(benchmark::State& state, const char* kind) {
  const std::string program = std::filesystem::read_symlink("/proc/self/exe");
  const std::string command = Engine::Format("exec '{0}' {1} {2}", program, kLaunchOption, kind);
  for (auto _ : state) {
    std::FILE* child = ::popen(command.c_str(), "r");
    if (!child) return state.SkipWithError("There is no process");
    const bool isThere = std::fgetc(child) != EOF;
    state.PauseTiming();
    ::pclose(child);
    state.ResumeTiming();
    if (!isThere) return state.SkipWithError("The launch failed");
  }
}
BENCHMARK_CAPTURE(TimeLaunch, game, "game")->Name("launch until play answers")->Iterations(10);
BENCHMARK_CAPTURE(TimeLaunch, window, "window")
    ->Name("launch until play answers/a window with one frame")
    ->Iterations(10);
BENCHMARK_CAPTURE(TimeLaunch, plain, "plain")
    ->Name("launch until play answers/without ad network, links and rating")
    ->Iterations(10);

void Announce() {
  std::putchar('.');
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
  RunningGame game(Options().Mode, true, kind == "plain" ? &RemoveMarketingInstallers : nullptr);
  for (FramePacer pacer; !game.Find<HomeScreenController>(); pacer.Step(game.Loop)) {
    if (Engine::Time::FrameCount() > 1000) return;
  }
  Announce();
}

}  // namespace Zelkin
