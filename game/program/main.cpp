#include <SDL.h>

#include <cstdio>

#include "engine/draw/view.h"
#include "engine/files/file.h"
#include "engine/frame/clock.h"
#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/math/random.h"
#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"
#include "engine/sound/sounds.h"
#include "engine/types.h"
#include "framework/core/services/services.h"
#include "framework/types.h"
#include "framework/util/misc/random_utils.h"
#include "game/program/options.h"
#include "game/types.h"

namespace {

/// Hands on what the window and the system tell.
void ReadEvent(Engine::Loop& loop, const SDL_Event& event) {
  if (event.type == SDL_QUIT) loop.Quit();
  if (event.type == SDL_WINDOWEVENT) {
    switch (event.window.event) {
      case SDL_WINDOWEVENT_FOCUS_GAINED:
        loop.Focused.Raise(true);
        break;
      case SDL_WINDOWEVENT_FOCUS_LOST:
        loop.Focused.Raise(false);
        break;
      case SDL_WINDOWEVENT_MINIMIZED:
        loop.Paused.Raise(true);
        break;
      case SDL_WINDOWEVENT_RESTORED:
        loop.Paused.Raise(false);
        break;
      default:
        break;
    }
  }
  Engine::Input::Get().Feed(event);
}

void ReadEvents(Engine::Loop& loop) {
  for (SDL_Event event; SDL_PollEvent(&event);) {
    try {
      ReadEvent(loop, event);
    } catch (...) {  // a handler that fails does not end the game
      Engine::Console::Exception(std::current_exception());
    }
  }
}

/// Waits until the next frame is due, so that the game does not take the whole processor.
void WaitForFrame(double began) {
  const int rate = Engine::Time::TargetFrameRate() > 0 ? Engine::Time::TargetFrameRate() : 60;
  const double left = began + 1.0 / rate - Engine::Clock::Seconds();
  if (left > 0.001) SDL_Delay(static_cast<Uint32>(left * 1000));
}

int Run(const Zelkin::Options& options) {
  Engine::Paths::SetContent(ZELKIN_CONTENT);
  if (!options.Data.empty()) Engine::Paths::SetData(options.Data);
  if (options.Headless) Engine::Clock::Hold();
  Veltrane::RandomUtils::Init();
  if (options.Seed) Engine::Random::Shared().Seed(*options.Seed);

  Engine::Loop loop;
  Engine::View& view = Engine::View::Get();
  if (options.Headless) {
    view.Resize(options.Width, options.Height);
  } else {
    view.Open("Zelkin", options.Width, options.Height);
  }
  Engine::RegisterTypes();
  Veltrane::RegisterTypes();
  Zelkin::RegisterTypes();
  if (!options.Touches.empty()) {
    const auto script = Engine::ReadFile(options.Touches);
    if (!script) throw std::invalid_argument("--touches: cannot read " + options.Touches);
    Engine::Input::Get().Play(*script);
  }
  Engine::Console::Info("Zelkin begins");
  if (!Engine::Scenes::Get().Load(0)) return 1;

  double last = Engine::Clock::Seconds();
  while (!loop.IsQuitting() && (options.Frames == 0 || Engine::Time::FrameCount() < options.Frames)) {
    if (options.Headless) {
      loop.Step(1.0 / 60);
    } else {
      ReadEvents(loop);
      const double now = Engine::Clock::Seconds();
      loop.Step(std::min(now - last, 0.5));  // after a sleep of the whole machine the game goes on where it was
      last = now;
      if (Engine::Time::FrameCount() == 1) Engine::Sounds::Get().OpenSpeaker();  // the first picture comes first
      WaitForFrame(now);
    }
    for (const auto& picture : options.Pictures) {
      if (picture.Frame == Engine::Time::FrameCount()) view.SavePng(picture.File);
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
