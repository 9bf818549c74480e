#include <cstdlib>

#include "game/board/crossword/crossword_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/model/player/game_model.h"
#include "game/modes/game_mode.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

class BoardTest : public Testing::PlayerTest {
 protected:
  static const std::string& FirstOpenWord() { return Board().GetRemainingWordsToFind()[0]->Word; }

  /// Only when pictures are wanted: three resizes cost more than the rest of a test.
  void Look(const std::string& name) {
    if (std::getenv("ZELKIN_PICTURES")) KeepAtAllSizes(name);
  }
};

TEST_F(BoardTest, AHalfSolvedBoardIsBackAfterARestart) {
  OpenLevel(60);
  Look("board_fresh");
  SolveWord(FirstOpenWord());
  Pass(3);
  const std::string next = FirstOpenWord();
  Trace(next.substr(0, 3));
  if (std::getenv("ZELKIN_PICTURES")) KeepPicture("board_swipe");
  Release({});
  Pass(1);
  Look("board_half");
  const std::string before = BoardText();
  GoHome();

  OpenLevel();
  EXPECT_EQ(BoardText(), before);
  EXPECT_EQ(Board().WordsFound.size(), 1u);
  WinLevel();
  PlayOn();
  EXPECT_EQ(Board().LevelModel->Level, 61);
}

}  // namespace
}  // namespace Zelkin
