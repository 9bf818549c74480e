/*
 * Runs the game from the command line: reads the options, starts the game and drives it frame by
 * frame until the player quits or the asked number of frames is reached. Whatever throws on the
 * way ends in main, as a message on stderr and exit code 2.
 */
#include <cstdio>

#include "engine/draw/render/view.h"
#include "engine/frame/clock.h"
#include "engine/object/text.h"
#include "engine/program/program.h"
#include "game/program/game.h"

namespace {

int Run(Zelkin::Options options) {
  // Each mode is a game of its own.
  const Engine::Path data = options.Data.empty() ? Engine::Paths::Data() : Engine::Path(options.Data);
  // With --data saves and the mode SEARCH this is saves/search.
  options.Data = data / Engine::ToLower(options.Mode);
  if (options.Headless) Engine::Clock::Hold();
  Engine::Program program;
  program.Resting += &Zelkin::SettleGame;
  program.Ending += &Zelkin::EndGame;
  Zelkin::StartGame(options);
  // The count is read before each frame, so with --frames 3 no further frame begins once it stands
  // at 3.
  while (!program.IsQuitting() && (options.Frames == 0 || Engine::Time::FrameCount() < options.Frames)) {
    program.RunFrame();
    for (const auto& picture : options.Pictures) {
      if (picture.Frame == Engine::Time::FrameCount()) Engine::View::Get().SavePng(picture.File);
    }
  }
  // A picture whose frame never came is an error, even though the game ran well: shot.png@11 fails
  // after --frames 10.
  for (const auto& picture : options.Pictures) {
    if (picture.Frame >= 1 && picture.Frame <= Engine::Time::FrameCount()) continue;
    throw std::runtime_error(Engine::Format("--picture {0}: there was no frame {1}; the game ran {2} frames",
                                            picture.File, picture.Frame, Engine::Time::FrameCount()));
  }
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    const Zelkin::Options options = Zelkin::Options::Read(count, arguments);
    if (options.ShowHelp) {
      const std::string usage = std::string(arguments[0]) + " [MODE]", content = Engine::Paths::Content();
      std::fputs((Engine::Format(Zelkin::Options::Help, usage, content) + Zelkin::Options::ModeHelp()).c_str(), stdout);
      return 0;
    }
    return Run(options);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
  }
}
