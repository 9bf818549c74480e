#include <SDL.h>

#include <csignal>
#include <cstdio>

#include "engine/draw/view.h"
#include "engine/files/file_writer.h"
#include "engine/frame/clock.h"
#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/object/console.h"
#include "engine/object/text.h"
#include "engine/sound/sounds.h"
#include "game/program/frame_pacer.h"
#include "game/program/game.h"

namespace {

/// Notifies only of changes: a window is also "restored" when it was maximized and never left the screen.
struct Background : Engine::Object {
  void Set(bool isAway) {
    if (std::exchange(IsAway, isAway) == isAway) return;
    Engine::Loop::Current().Paused.Raise(isAway);
    if (isAway) Engine::FileWriter::Get().Wait();  // the system may end a hidden program at any time
  }
  bool IsAway = false;
};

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
        loop.Part<Background>().Set(true);
        break;
      case SDL_WINDOWEVENT_RESTORED:
      case SDL_WINDOWEVENT_MAXIMIZED:
        loop.Part<Background>().Set(false);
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

int Run(Zelkin::Options options) {
  // Each mode is a game of its own.
  const Engine::Path data = options.Data.empty() ? Engine::Paths::Data() : Engine::Path(options.Data);
  options.Data = data / Engine::ToLower(options.Mode);
  Engine::Paths::SetContent(ZELKIN_CONTENT);
  if (options.Headless) Engine::Clock::Hold();
  Engine::Loop loop;
  Zelkin::StartGame(options);

  Zelkin::FramePacer pacer;
  while (!loop.IsQuitting() && (options.Frames == 0 || Engine::Time::FrameCount() < options.Frames)) {
    if (options.Headless) {
      loop.Step(1.0 / 60);
    } else {
      ReadEvents(loop);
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
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  std::signal(SIGPIPE, SIG_IGN);  // whoever reads the log may stop; the game goes on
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
