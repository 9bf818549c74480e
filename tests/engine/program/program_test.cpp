/*
 * Runs a whole Program frame by frame with SDL's dummy drivers and checks its pausing, quitting
 * and frame rate. Handlers append words to a string, whose order is then compared.
 */
#include "engine/program/program.h"

#include <SDL.h>

#include <csignal>

#include "engine/draw/render/view.h"
#include "engine/frame/clock.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

/// In real time, with a window that nobody sees.
struct ProgramTest : Testing::EngineTest {
  ProgramTest() {
    Loop = nullptr;
    Clock::Release();
    ::setenv("SDL_VIDEODRIVER", "dummy", 1);
    ::setenv("SDL_AUDIODRIVER", "dummy", 1);
    // SDL picks its drivers when it starts, so the variables are set before this.
    Game.emplace();
    View::Get().Open("Pond", 100, 100);
  }
  ~ProgramTest() override {
    Game.reset();
    ::unsetenv("SDL_AUDIODRIVER");
    ::unsetenv("SDL_VIDEODRIVER");
  }

  std::optional<Program> Game;
};

TEST_F(ProgramTest, WhileItsWindowIsHiddenNoFrameRuns) {
  std::string story;
  SDL_Window* window = View::Get().Window();
  Game->Paused += [&](bool isAway) { story += isAway ? "away " : "back "; };
  Game->During(Phase::Send) += [&] { story += "frame "; };
  Game->Quitting += [&] { story += "quit "; };
  Game->RunFrame();
  SDL_HideWindow(window);
  Game->RunFrame();
  // Showing the window from within the rest ends it, so the same RunFrame goes on to "back" and
  // "frame".
  Game->Resting += [&] {
    story += "rest ";
    SDL_ShowWindow(window);
  };
  Game->RunFrame();
  EXPECT_EQ(std::exchange(story, ""), "frame away frame rest back frame ");

  Game->Resting.Clear();
  SDL_HideWindow(window);
  Game->RunFrame();
  Game->Resting += [] { std::raise(SIGHUP); };
  Game->RunFrame();
  EXPECT_EQ(story, "away frame quit frame ") << "a closed terminal ends the rest, too";
}

TEST_F(ProgramTest, FramesKeepToTheirRate) {
  Time::SetTargetFrameRate(100);
  while (Time::FrameCount() < 30) Game->RunFrame();  // a launch does not wait
  const double start = Clock::Seconds();
  for (int i = 0; i < 10; ++i) Game->RunFrame();
  // Ten frames at 100 per second take about 0.1 seconds; the bound leaves some slack.
  EXPECT_GT(Clock::Seconds() - start, 0.09);
}

}  // namespace
}  // namespace Engine
