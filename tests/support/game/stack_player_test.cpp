/*
 * Plays the word stacks by swipes and turns heaps into text and back. The rules tell which word
 * can be read and in which cells, the tiles tell where those cells are on the screen, and a drag
 * joins the two. A heap must be open before Heap, Rules or a swipe is used, and each swipe first
 * waits for the heap to rest. Cells count y from the bottom, while the text form starts with the
 * top row.
 */
#include "tests/support/game/stack_player_test.h"

#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/providers/level_table.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/modes/list_modes.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "game/wordstack/screen/ws_game_view_model_base.h"
#include "game/wordstack/screen/ws_screen_controller_base.h"

namespace Testing {

using namespace Zelkin;
using Engine::Vec2Int;
using BoardState = WSLetterBoardViewModel::PuzzleBoardState;

PlayerStackModel& StackPlayerTest::StackPlayer() {
  // The cast is to a reference, so a mode that is no HeapMode throws std::bad_cast here.
  return dynamic_cast<HeapMode&>(Mode()).Player();
}

std::shared_ptr<WSLevelModel> StackPlayerTest::Row(int level) {
  const GameConfig* config = Veltrane::Services::Get().Resolve<GameModeManager>()->Config();
  // A null result means the plain table; the played mode therefore has to be set before a row is
  // fetched.
  const bool isCrossed = dynamic_cast<StackCrossedMode*>(&Mode());
  return (isCrossed ? LevelTable::StacksCrossed(config) : LevelTable::Stacks(config)).Get<WSLevelModel>(level);
}

WSScreenControllerBase* StackPlayerTest::StackScreen() {
  return Veltrane::UIScreenManagerExtension::GetStackedComponent<WSScreenControllerBase>(
      Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager());
}

WSLetterBoardViewModel& StackPlayerTest::Heap() {
  if (!StackScreen()) throw std::runtime_error("There is no heap; screens: " + Stack());
  return StackScreen()->ViewModel().LetterBoard();
}

WordStackGameManager& StackPlayerTest::Rules() {
  return *Engine::Ref(StackScreen())->ViewModel().Rules();
}

void StackPlayerTest::OpenHeap(int level) {
  LoadLevel(level);
  PlayHeap();
}

void StackPlayerTest::PlayHeap() {
  Await(
      "a heap",
      [&] {
        // Runs again at each check of the condition, so several screens in a row are tapped away
        // until the heap's screen is ready.
        TapAny({"Play", "Claim", "Ok", "Continue"});
        return StackScreen() && StackScreen()->IsScreenReady;
      },
      60);
}

void StackPlayerTest::AwaitHeap() {
  // WIN has to count as rest too, or waiting after the last word would run into the time limit.
  Await("the heap to rest",
        [] { return Heap().State() == BoardState::SWAPPABLE || Heap().State() == BoardState::WIN; });
}

Engine::Vec2 StackPlayerTest::PlaceOf(Vec2Int cell) {
  return Middle(Engine::Ref(Heap().GetWSLetterTileViewModelByPos(cell))->Host());
}

void StackPlayerTest::Swipe(Vec2Int from, Vec2Int to) {
  AwaitHeap();
  Pass(0.12);  // a press that follows the fall more closely was aimed at other letters
  // The places are looked up only after the wait, because tiles that fall change theirs.
  Drag(PlaceOf(from), PlaceOf(to), 3);
}

void StackPlayerTest::SwipeAWord() {
  // Taken by value before the swipe changes the heap. When no word can be read, value() throws.
  const WSSearchWordInfoModel word = Rules().LetterBoardManager().CheatSolveOneWord().value();
  Swipe(word.Positions.front(), word.Positions.back());
  if (!std::ranges::count(Rules().FoundWords(), word.Word)) throw std::runtime_error(word.Word + " did not count");
}

void StackPlayerTest::WinHeap() {
  // Read before the first swipe, as the last one may already raise the level and the wait below
  // would then compare with the new number.
  const int level = Mode().CurrentLevel();
  while (!Rules().GetRemainWords().empty()) SwipeAWord();
  Await("the level to rise", [&] { return Mode().CurrentLevel() > level; });
}

void StackPlayerTest::LeaveHeap() {
  Settle();
  Type("<Escape>");
  Await("the home screen", [] { return !StackScreen(); });
  Settle();
}

// With a hinted A above B, and C to the right of B, the result is "a. BC": the top row first, a
// space between rows and none after the last.
std::string StackPlayerTest::HeapText(const WSLetterGrid& letters) {
  std::u16string text;
  for (int y = letters.Height() - 1; y >= 0; --y) {
    for (int x = 0; x < letters.Width(); ++x) {
      const WSLetterModel& letter = letters[{x, y}];
      text += !letter ? u'.' : letter.Hinted ? Engine::ToLower(letter.Letter) : letter.Letter;
    }
    if (y > 0) text += u' ';
  }
  return Engine::ToUtf8(text);
}

std::string StackPlayerTest::HeapText() {
  // A copy of the model's grid supplies the size and the occupied cells; each of those is then
  // overwritten with what its tile shows. A tile whose label is too faint for TextOf becomes an
  // empty cell, so the text can differ from the model's.
  WSLetterGrid letters = Heap().Letters();
  for (const Vec2Int cell : letters.Occupied()) {
    const WSLetterTileViewModel& tile = *Heap().GetWSLetterTileViewModelByPos(cell);
    const std::string letter = TextOf(tile.LetterText().Host());
    const bool isHinted = tile.Transform().Find("Body/Hinted")->Host().IsActive();
    letters[cell] = letter.empty() ? WSLetterModel{} : WSLetterModel{Engine::ToUtf16(letter)[0], isHinted};
  }
  return HeapText(letters);
}

void StackPlayerTest::SetHeap(WSLevelModel& row, std::vector<std::string> words, std::string_view heap) {
  row.WordList = std::move(words);
  auto& rows = row.PrefixLayout.Rows;
  rows.clear();
  for (const std::string_view line : Engine::Split(heap, ' ')) {
    // Each line goes in front of the earlier ones, so the bottom row ends up first: "a. BC" gives
    // {"B", "C"} and then {"a", ""}.
    std::vector<std::string>& cells = rows.emplace(rows.begin())->Letters;
    // A count of 0 makes an empty string for '.', and 1 makes a string of the letter.
    for (const char letter : line) cells.emplace_back(letter == '.' ? 0 : 1, letter);
  }
}

}  // namespace Testing
