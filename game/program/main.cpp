#include <cstdio>

#include "engine/files/file.h"
#include "engine/frame/clock.h"
#include "engine/frame/loop.h"
#include "engine/math/random.h"
#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"
#include "engine/types.h"
#include "framework/core/container/services.h"
#include "framework/types.h"
#include "game/program/options.h"

namespace {

int Run(const Zelkin::Options& options) {
  Engine::Paths::SetContent(ZELKIN_CONTENT);
  if (!options.Data.empty()) Engine::Paths::SetData(options.Data);
  if (options.Headless) Engine::Clock::Hold();
  if (options.Seed) Engine::Random::Shared().Seed(*options.Seed);

  Engine::Loop loop;
  Engine::RegisterTypes();
  Veltrane::RegisterTypes();
  Engine::Console::Info("Zelkin begins");
  if (!Engine::Scenes::Get().Load(0)) return 1;

  double last = Engine::Clock::Seconds();
  for (int frame = 0; !loop.IsQuitting() && (options.Frames == 0 || frame < options.Frames); ++frame) {
    if (options.Headless) {
      loop.Step(1.0 / 60);
    } else {
      const double now = Engine::Clock::Seconds();
      loop.Step(now - last);
      last = now;
    }
  }
  loop.Quit();
  Veltrane::Services::ResetStatics();
  Engine::Console::Info(Engine::Format("Zelkin ends after {0} frames", Engine::Time::FrameCount()));
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    const Zelkin::Options options = Zelkin::Options::Read(count, arguments);
    if (options.ShowHelp) {
      std::fputs(Zelkin::Options::Help, stdout);
      return 0;
    }
    return Run(options);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
  }
}
