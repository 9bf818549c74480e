// A screen comes over the whole game while a level enters or ends, as a button of a designer may open it at any moment.

#include "game/board/controller/base_board_controller.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"
#include "game/model/modes/game_mode.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

class HiddenLevelTest : public Testing::EveryModeTest {
 protected:
  HiddenLevelTest() { ShowsTutorials = false; }
  ~HiddenLevelTest() override {
    // Most modes have no wheel to show, and the bot is quick to go back.
    for (const std::string& problem : TakeProblems()) {
      EXPECT_TRUE(problem.ends_with("Theme is null") || problem.starts_with("BackButton blocked")) << problem;
    }
  }

  static bool HasFoundAllWords() {
    if (SearchScreen()) return SearchScreen()->GameViewModel() && !Search();
    if (StackScreen()) return Rules().State() == WordStackGameManager::GameState::WIN;
    return HasBoard() && Board().RemainingWords() == 0;
  }

  /// So many seconds after the last word was found, or else after play was pressed at home.
  void HideLevel(double moment, bool isWon) {
    SCOPED_TRACE(Engine::Format("{0} s after the {1}", moment, isWon ? "last word" : "start"));
    if (isWon) {
      PlayUntil("a level", [] { return !HasFoundAllWords(); });
      PlayUntil("its last word", &HasFoundAllWords);
    } else {
      ReturnHome();
      Await("the play button", [&] { return TapAny({"Play"}); });
    }
    Idle(moment);
    SpinningWheelPopupController::Open(SpinningWheelTrackingOpenSource::DailyTicket);
    Await("the wheel", [] { return FrontScreen() == "SpinningWheelPopup"; });
    Settle();
    Idle(moment);
    Type("<Escape>");
    Settle();
    WinLevels(2);  // the first may have been won before
  }
};

TEST_P(HiddenLevelTest, ItGoesOn) {
  Load();
  for (const bool isWon : {false, true}) HideLevel(1.4, isWon);
}

TEST_P(HiddenLevelTest, DISABLED_ItGoesOnWheneverItWasHidden) {
  int runs = 0;
  Load();
  for (double moment = 0; moment < 4; moment += 0.2) {
    for (const bool isWon : {false, true}) {
      if (Options.Mode != "TRIVIA") Mode().CheatJumpLevel(5);
      HideLevel(moment, isWon);
      ++runs;
    }
  }
  Testing::ShowFigures(Engine::Format("{0} levels were hidden", runs));
}

INSTANTIATE_TEST_SUITE_P(Modes, HiddenLevelTest, Testing::AllModes(), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
