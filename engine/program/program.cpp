#include "engine/program/program.h"

#include <SDL.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/draw/render/view.h"
#include "engine/files/file_writer.h"
#include "engine/frame/clock.h"
#include "engine/input/input.h"
#include "engine/object/console.h"
#include "engine/sound/sounds.h"

namespace Engine {

namespace {

// While a game loads, each step takes a frame, however little it does. These frames run back to back.
constexpr int kLaunchFrames = 30;
// After a sleep of the whole machine the game goes on where it was.
constexpr double kLongestFrame = 0.5;

}  // namespace

Program::Program() {
  std::signal(SIGPIPE, SIG_IGN);  // whoever reads the log may stop; the game goes on
  // A closed terminal asks the game to quit, as SIGTERM does; under nohup it plays on.
  if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

void Program::RunFrame() {
  if (Clock::IsHeld()) return Step(1.0 / 60);
  ReadEvents();
  const double start = Clock::Seconds();
  Step(std::min(start - std::exchange(_lastStart, start).value_or(start), kLongestFrame));
  if (Time::FrameCount() == 1) {  // the first picture comes first
    Sounds::Get().OpenSpeaker();
    SaveWhenDisplayIsLost();
  }
  if (Time::FrameCount() < kLaunchFrames) return;
  const int rate = Time::TargetFrameRate() > 0 ? Time::TargetFrameRate() : 60;
  std::this_thread::sleep_for(std::chrono::duration<double>(start + 1.0 / rate - Clock::Seconds()));
}

/// Reads what has happened since the last frame. While the window is out of sight it waits for more, as on a phone.
void Program::ReadEvents() {
  SDL_Event event;
  if (_isAway) {
    Tell(Resting);
    while (_isAway && !IsQuitting() && SDL_WaitEvent(&event)) Read(event);
    _lastStart.reset();
  }
  while (SDL_PollEvent(&event)) Read(event);
}

/// Hands on what the window and the system tell. A handler that fails does not end the game.
void Program::Read(const SDL_Event& event) try {
  if (event.type == SDL_QUIT) Quit();
  if (event.type == SDL_WINDOWEVENT) {
    switch (event.window.event) {
      case SDL_WINDOWEVENT_FOCUS_GAINED:
        Focused.Raise(true);
        break;
      case SDL_WINDOWEVENT_FOCUS_LOST:
        Focused.Raise(false);
        break;
      case SDL_WINDOWEVENT_MINIMIZED:
      case SDL_WINDOWEVENT_HIDDEN:
      case SDL_WINDOWEVENT_SHOWN:
      case SDL_WINDOWEVENT_RESTORED:
      case SDL_WINDOWEVENT_MAXIMIZED: {
        const bool isAway = SDL_GetWindowFlags(View::Get().Window()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
        if (std::exchange(_isAway, isAway) != isAway) Paused.Raise(isAway);  // several events tell of one change
        break;
      }
      default:
        break;
    }
  }
  Input::Get().Feed(event);
} catch (...) {
  Console::Exception(std::current_exception());
}

/// When the X server goes away, as at a logout, Xlib ends the program in the middle of a frame. What that has changed is
/// saved first.
void Program::SaveWhenDisplayIsLost() {
  using Handler = int (*)(void* display);
  const auto setHandler =
      reinterpret_cast<Handler (*)(Handler)>(SDL_LoadFunction(SDL_LoadObject("libX11.so.6"), "XSetIOErrorHandler"));
  if (!setHandler) return;
  setHandler([](void*) -> int {
    Loop::Current().Quit();
    Tell(Loop::Current().Ending);
    FileWriter::Get().Wait();
    std::fputs("The display is gone\n", stderr);
    std::_Exit(2);
  });
}

}  // namespace Engine
