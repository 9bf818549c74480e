/*
 * Works the word search editor through its screen as a level author would: set up a board, enter
 * words, place them cell by cell, and read the row that the editor writes. The helpers build on
 * each other, from Hover to Click to Enter and Place. Letters and Row then show the two results,
 * the board as it is seen and the text for the level list. A board has to be generated before a
 * word can be placed.
 */
#include "engine/input/input.h"
#include "game/tools/word_search_editor/word_search_editor_manager.h"
#include "tests/support/game/game_test.h"

namespace Zelkin::WordSearch {
namespace {

class SearchEditorTest : public Testing::GameTest {
 protected:
  SearchEditorTest() {
    Options.Scene = "word_search_editor";
    Start();
    Frames(2);
  }

  void Hover(const std::string& path) {
    Engine::Input::Get().MouseMove(Middle(path));
    Frames();
  }
  // The pointer is moved there a frame ahead, so that the cell is already under it when the button
  // goes down.
  void Click(const std::string& path, int button = 0) {
    Hover(path);
    Engine::Input::Get().MouseDown(button);
    Frames();
    Engine::Input::Get().MouseUp(button);
    Frames(2);
  }
  // The field is emptied first because typing would otherwise add to the old text; Return ends the
  // entry.
  void Enter(const std::string& field, const std::string& text) {
    Find<Engine::InputField>("Editor/" + field).SetText("");
    Click("Editor/" + field);
    Type(text + "<Return>");
    Frames();
  }
  void NewBoard(const std::string& rows, const std::string& columns) {
    Enter("Rows", rows);
    Enter("Columns", columns);
    Click("Editor/Generate");
  }
  void Place(const std::string& word, const std::string& first, const std::string& last) {
    for (const std::string& path : {"Buttons/" + word, "Cells/" + first, "Cells/" + last}) Click(path);
  }
  /// Column by column.
  std::string Letters() {
    std::string text;
    for (const LetterScript* cell : Find("Board/Cells").GetComponentsInChildren<LetterScript>()) {
      // Row 0 begins a new column, so 3 rows and 4 columns give four groups of three characters.
      if (cell->Cell.Y == 0 && !text.empty()) text += ' ';
      text += cell->TextLetter->Text().empty() ? "." : cell->TextLetter->Text();
    }
    return text;
  }
  std::string Row() {
    Click("Editor/Write");
    std::string row = Find<Engine::Label>("Editor/Result/Row").Text();
    // The label shows its columns parted by bars; they are turned back into tabs to compare with a
    // real row.
    for (std::size_t bar; (bar = row.find(" | ")) != std::string::npos;) row.replace(bar, 3, "\t");
    return row;
  }
};

TEST_F(SearchEditorTest, WordsArePlacedCrossedClearedAndWritten) {
  NewBoard("3", "4");
  Enter("Words", "dog,cat,bat,a\"b");
  Place("CAT", "0,0", "2,1");
  EXPECT_EQ(Letters(), "... ... ... ...") << "a crooked line";
  // The first cell is still chosen after the crooked try, so this one click completes CAT from 0,0
  // to 2,2. BAT then runs from 2,1 to 0,1 and shares the A at 1,1.
  Click("Cells/2,2");
  Place("BAT", "2,1", "0,1");
  EXPECT_EQ(Letters(), "CT. .A. .BT ...");
  Place("DOG", "0,0", "0,2");
  EXPECT_EQ(TakeProblems().size(), 1u) << "it would overwrite two letters";
  // The right button drops the word in hand, so that the next placement starts afresh.
  Click("Cells/0,2", 1);
  Place("DOG", "3,0", "3,2");
  // Placing a word again moves it: DOG now starts at 3,2 and column 3 reads GOD.
  Place("DOG", "3,2", "3,0");
  EXPECT_EQ(Letters(), "CT. .A. .BT GOD");

  const std::string start = "WORDSEARCHLEVELEDITORROW01\t1\t\t";
  EXPECT_EQ(Row(), start + R"(["A\"B","BAT","CAT","DOG"])" + "\t\t4\t3\tTrue\t\t");
  Click("Editor/AutoLayout");
  Click("Editor/Reverse");
  // AutoLayout adds the list of places and leaves out A"B, which has none; Reverse turns True into
  // False. Each place is column, row and direction: BAT at 2,1 runs left as 6, CAT diagonally as
  // 3, and DOG towards row 0 as 0.
  EXPECT_EQ(Row(), start + R"(["BAT","CAT","DOG"])" + "\t\t4\t3\tFalse\t" + R"(["2,1,6","0,0,3","3,2,0"])");
  Click("Buttons/DOG");
  Hover("Cells/0,2");
  KeepPicture("search_editor_floating");
  Click("Cells/0,2", 1);
  KeepAtAllSizes("search_editor");
  Frames(2);

  Click("Editor/ClearSingle");
  Click("Cells/0,0");
  EXPECT_EQ(Letters(), ".T. .A. .B. GOD") << "the shared letter stays with the other word";
  KeepPicture("search_editor_clearing");
  Click("Editor/ClearAll");
  EXPECT_EQ(Row(), start + "[]\t\t4\t3\tFalse\t[]");
}

TEST_F(SearchEditorTest, BadInputChangesNothingAndANewBoardForgetsTheWords) {
  Enter("Words", "ox");
  // There is no board yet, so choosing a word is reported as a problem.
  Click("Buttons/OX");
  EXPECT_EQ(TakeProblems().size(), 1u);
  NewBoard("2", "2");
  Place("OX", "0,0", "0,1");
  // Zero, a negative number, a word and a number that is too large are each refused with one
  // problem, and the old board keeps OX.
  for (const char* rows : {"0", "-3", "many", "99999"}) {
    NewBoard(rows, "2");
    EXPECT_EQ(TakeProblems().size(), 1u) << rows;
    EXPECT_EQ(Letters(), "OX ..");
  }
  NewBoard("2", "1");
  Click("Editor/AutoLayout");
  // The row names one column before two rows, and neither OX nor its place is left.
  EXPECT_TRUE(Row().ends_with("[]\t\t1\t2\tTrue\t[]"));
}

}  // namespace
}  // namespace Zelkin::WordSearch
