// The game is closed or restarted at random moments, whatever is open.

#include <map>

#include "engine/frame/loop.h"
#include "engine/math/random.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/services/services.h"
#include "game/model/modes/game_mode.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

using AnyEndTest = Testing::EveryModeTest;

TEST_P(AnyEndTest, DISABLED_ClosingAndRestartingNeverCrash) {
  const int ends = Testing::FromEnvironment("ZELKIN_ENDS", 100);
  Engine::Random random(Testing::SeedOfThisRun());
  std::map<std::string, int> screens;
  FrameTime = 0.05;
  Load();
  for (int end = 0; end < ends; ++end) {
    // Half of the time it ends where something lies over the game: a prize, a popup, the level's end.
    const double moment = Engine::Time::UnscaledNow() + random.Range(0.0f, 15.0f);
    const bool waitsForScreen = random.Range(0, 2);
    const std::string former = FrontScreen();
    for (int turn = 0; turn < 400; ++turn) {
      if (Engine::Time::UnscaledNow() > moment && (!waitsForScreen || FrontScreen() != former)) break;
      PlayATurn();
    }
    Frames(random.Range(0, 40));
    if (Options.Mode != "TRIVIA" && Mode().CurrentLevel() >= Mode().MaxLevel() - 2) Mode().CheatJumpLevel(5);
    const int level = Mode().CurrentLevel();
    const std::string screen = FrontScreen();
    ++screens[screen];
    std::printf("end %d, over %s\n", end, screen.c_str());
    std::fflush(stdout);  // a crash would take it along
    if (random.Range(0, 2)) {
      Load();
    } else {
      Veltrane::Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
      FinishLoading();
    }
    ASSERT_GE(Mode().CurrentLevel(), level);
    ASSERT_EQ(TakeProblems(), std::vector<std::string>());
  }
  std::string figures = Engine::Format("{0} ends, over", ends);
  for (const auto& [screen, count] : screens) figures += Engine::Format(" {0} ({1})", screen, count);
  Testing::ShowFigures(figures);
}

INSTANTIATE_TEST_SUITE_P(Modes, AnyEndTest, Testing::AllModes(), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
