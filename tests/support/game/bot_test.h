#pragma once

#include "tests/support/game/search_player_test.h"
#include "tests/support/game/stack_player_test.h"

namespace Testing {

/// The names of all modes, as the parameters of a test.
inline auto AllModes() {
  return testing::Values("CROSSWORD_CROSSED", "VESSEN_THEME_WHEEL", "VESSEN_THEME_HINT_WHEEL", "QUARRICK", "CROSSED",
                         "UNCROSSED", "SEARCH", "STACKS", "STACKS_CROSSED", "TRIVIA");
}
inline std::string ModeName(const testing::TestParamInfo<const char*>& mode) {
  return mode.param;
}

/// Plays any mode as a new player gets it, tutorials included, by touches and keys alone. It keeps no state: each turn
/// it looks at the screen, so it can take over anywhere. It spends no coins and finds no bonus words.
///
///   Load();
///   WinLevels(2);
class BotTest : public SearchPlayerTest, public StackPlayerTest {
 protected:
  explicit BotTest(const char* mode = "CROSSWORD_CROSSED");

  /// Follows a tutorial's arrow, presses the button that leads on, or solves a word. Waits briefly if it cannot.
  void PlayATurn();
  /// Plays turns until the condition holds; throws when it does not within so many seconds of game time.
  void PlayUntil(const std::string& what, const std::function<bool()>& condition, double limit = 300);
  void WinLevels(int count);
  /// Plays on until a level waits for a word.
  void EnterLevel();
  /// Closes whatever is open. It plays only where the game insists, as in a tutorial.
  void ReturnHome();

  /// Lets time pass in frames of FrameTime.
  void Idle(double seconds);
  /// The template of the screen in front; empty while there is none.
  static std::string FrontScreen();
  /// Those that a tap on their middle would operate.
  static std::vector<Engine::Selectable*> ReachableControls();

  /// Long frames make a long run cheaper.
  double FrameTime = 1.0 / 60;
  /// Seconds between seeing a move and making it.
  double Hesitation = 0;

 private:
  using Turn = std::function<void()>;  // empty: there is nothing to do now

  Turn NextTurn();
  Turn PressOneOf(std::initializer_list<const char*> names);
  Turn SolveAWord();
  Turn SolveOnBoard();
  static bool AreScreensAtRest();
};

/// The bot in each mode: `INSTANTIATE_TEST_SUITE_P(Modes, MyTest, Testing::AllModes(), Testing::ModeName)`.
class EveryModeTest : public BotTest, public testing::WithParamInterface<const char*> {
 protected:
  EveryModeTest() : BotTest(GetParam()) {}
};

}  // namespace Testing
