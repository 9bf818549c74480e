/*
 * Has the bot win one level fewer than MaxLevel() in every mode, checks that the counter then
 * stands at MaxLevel(), and requires that play still leads on to a main screen.
 */
#include "game/model/modes/game_mode.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

using EveryLevelTest = Testing::EveryModeTest;

TEST_P(EveryLevelTest, DISABLED_IsWonByTouches) {
  FrameTime = 0.1;
  Load();
  const int levels = Mode().MaxLevel() - 1;  // the last one is never played
  WinLevels(levels);
  EXPECT_EQ(Mode().CurrentLevel(), Mode().MaxLevel());
  PlayUntil("the way on", [] { return FrontScreen() == "home" || FrontScreen() == "TriviaMainScreen"; });
  Testing::ShowFigures(Engine::Format("{0} levels", levels));
}

INSTANTIATE_TEST_SUITE_P(Modes, EveryLevelTest, Testing::AllModes(), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
