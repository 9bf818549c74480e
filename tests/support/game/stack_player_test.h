#pragma once

#include "game/wordstack/rules/ws_letter_model.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
class PlayerStackModel;
class WordStackGameManager;
class WSLetterBoardViewModel;
class WSLevelModel;
class WSScreenControllerBase;
}  // namespace Zelkin

namespace Testing {

/// A player of the word stacks; the mode is STACKS unless the test says otherwise.
class StackPlayerTest : public virtual PlayerTest {
 protected:
  StackPlayerTest() { Options.Mode = "STACKS"; }

  static Zelkin::PlayerStackModel& StackPlayer();
  /// A row of the played mode's table, which a test may change.
  static std::shared_ptr<Zelkin::WSLevelModel> Row(int level);
  /// Null while there is none.
  static Zelkin::WSScreenControllerBase* StackScreen();
  static Zelkin::WSLetterBoardViewModel& Heap();
  static Zelkin::WordStackGameManager& Rules();

  /// Starts the game, moves the player to a level (0: stays), and plays it.
  void OpenHeap(int level = 0);
  /// Taps through home or the level end, until a heap takes input.
  void PlayHeap();
  /// Until the heap takes input, or its level is won.
  void AwaitHeap();
  Engine::Vec2 PlaceOf(Engine::Vec2Int cell);
  void Swipe(Engine::Vec2Int from, Engine::Vec2Int to);
  /// Swipes the first word that can be read.
  void SwipeAWord();
  /// Swipes all words that are left, and waits for the level to rise.
  void WinHeap();
  void LeaveHeap();

  /// Row by row from the top: '.' is an empty cell, and hinted letters are in lower case.
  static std::string HeapText(const Zelkin::WSLetterGrid& letters);
  /// The same, as the tiles show it.
  static std::string HeapText();
  /// Gives a row these words and a fixed heap, written as HeapText writes it.
  static void SetHeap(Zelkin::WSLevelModel& row, std::vector<std::string> words, std::string_view heap);
};

}  // namespace Testing
