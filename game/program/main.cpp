#include <SDL.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/draw/render/view.h"
#include "engine/frame/clock.h"
#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/sound/sounds.h"
#include "game/program/frame_pacer.h"
#include "game/program/game.h"

namespace {

/// Whether the window is out of sight. Notifies only of changes: several events tell of one.
struct Background : Engine::Object {
  void Set(bool isAway) {
    if (std::exchange(IsAway, isAway) != isAway) Engine::Loop::Current().Paused.Raise(isAway);
  }
  bool IsAway = false;
};

/// Hands on what the window and the system tell. A handler that fails does not end the game.
void ReadEvent(Engine::Loop& loop, const SDL_Event& event) try {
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
      case SDL_WINDOWEVENT_HIDDEN:
      case SDL_WINDOWEVENT_SHOWN:
      case SDL_WINDOWEVENT_RESTORED:
      case SDL_WINDOWEVENT_MAXIMIZED:
        loop.Part<Background>().Set(SDL_GetWindowFlags(Engine::View::Get().Window()) &
                                    (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
        break;
      default:
        break;
    }
  }
  Engine::Input::Get().Feed(event);
} catch (...) {
  Engine::Console::Exception(std::current_exception());
}

/// Reads what has happened since the last frame. While the window is out of sight it waits for more, so that no frame runs
/// and the game's time stands still, as on a phone.
void ReadEvents(Engine::Loop& loop, Zelkin::FramePacer& pacer) {
  SDL_Event event;
  if (const Background& background = loop.Part<Background>(); background.IsAway) {
    Zelkin::SettleGame();  // the frame in which it left could still save and send
    while (background.IsAway && !loop.IsQuitting() && SDL_WaitEvent(&event)) ReadEvent(loop, event);
    pacer.Restart();
  }
  while (SDL_PollEvent(&event)) ReadEvent(loop, event);
}

/// When the X server goes away, as at a logout, Xlib ends the program in the middle of a frame. What that has changed is
/// saved first.
void SaveWhenDisplayIsLost() {
  using Handler = int (*)(void* display);
  const auto setHandler =
      reinterpret_cast<Handler (*)(Handler)>(SDL_LoadFunction(SDL_LoadObject("libX11.so.6"), "XSetIOErrorHandler"));
  if (!setHandler) return;
  setHandler([](void*) -> int {
    Zelkin::EndGame();
    std::fputs("The display is gone\n", stderr);
    std::_Exit(2);
  });
}

/// Once all is saved, nothing may keep the window open for long: closing the speaker waits for a sound server that hangs.
void EndSoon() {
  std::thread([] {
    std::this_thread::sleep_for(std::chrono::seconds(3));
    std::_Exit(0);
  }).detach();
}

int Run(Zelkin::Options options) {
  // Each mode is a game of its own.
  const Engine::Path data = options.Data.empty() ? Engine::Paths::Data() : Engine::Path(options.Data);
  options.Data = data / Engine::ToLower(options.Mode);
  Engine::Paths::SetContent(ZELKIN_CONTENT);
  if (options.Headless) Engine::Clock::Hold();
  Engine::Loop loop;
  Zelkin::StartGame(options);
  if (!options.Headless) SaveWhenDisplayIsLost();

  Zelkin::FramePacer pacer;
  while (!loop.IsQuitting() && (options.Frames == 0 || Engine::Time::FrameCount() < options.Frames)) {
    if (options.Headless) {
      loop.Step(1.0 / 60);
    } else {
      ReadEvents(loop, pacer);
      pacer.Step(loop);
      if (Engine::Time::FrameCount() == 1) Engine::Sounds::Get().OpenSpeaker();  // the first picture comes first
    }
    for (const auto& picture : options.Pictures) {
      if (picture.Frame == Engine::Time::FrameCount()) Engine::View::Get().SavePng(picture.File);
    }
  }
  Zelkin::EndGame();
  for (const auto& picture : options.Pictures) {
    if (picture.Frame >= 1 && picture.Frame <= Engine::Time::FrameCount()) continue;
    throw std::runtime_error(Engine::Format("--picture {0}: there was no frame {1}; the game ran {2} frames",
                                            picture.File, picture.Frame, Engine::Time::FrameCount()));
  }
  if (!options.Headless) EndSoon();
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  std::signal(SIGPIPE, SIG_IGN);  // whoever reads the log may stop; the game goes on
  // A closed terminal asks the game to quit, as SIGTERM does; under nohup it plays on.
  if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
  try {
    const Zelkin::Options options = Zelkin::Options::Read(count, arguments);
    if (options.ShowHelp) {
      std::fputs((Zelkin::Options::Help + Zelkin::Options::ModeHelp()).c_str(), stdout);
      return 0;
    }
    return Run(options);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
  }
}
