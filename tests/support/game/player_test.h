#pragma once

#include <optional>
#include <string>

#include "tests/support/game/game_test.h"

namespace Zelkin {
class BaseBoardController;
class GameModel;
class IGameMode;
}  // namespace Zelkin

namespace Testing {

/// A player of the real game: it finds what is on the screen, and plays by touches alone. Whatever does not happen
/// within its time throws.
///
///   OpenLevel(7);
///   SolveWord(Board().GetRemainingWordsToFind()[0]->Word);
///   WinLevel();
///   PlayOn();
class PlayerTest : public GameTest {
 protected:
  /// Steps frames until the condition holds; `what` names it in the failure.
  void Await(const std::string& what, const std::function<bool()>& condition, double limit = 30);

  static Zelkin::IGameMode& Mode();
  static Zelkin::GameModel& Model();

  /// Starts the game, and moves the player to a level (0: stays).
  void LoadLevel(int level);
  /// The same, and presses play.
  void OpenLevel(int level = 0);
  /// Opens the board that has the most words, all of them of three letters or more.
  void OpenLevelOfManyWords();
  /// Presses play on the home screen and waits for the board to take input.
  void Play();
  static bool HasBoard();
  static Zelkin::BaseBoardController& Board();
  /// Until the board takes input, or its level is over.
  void AwaitBoard();

  /// Swipes it on the wheel, or types it on the keyboard.
  void Spell(const std::string& word);
  /// Where the wheel has the letters of a word.
  static std::vector<Engine::Vec2> PlacesOf(const std::string& word);
  /// Presses on the wheel and moves across the letters; the finger stays down, and its place is returned.
  Engine::Vec2 Trace(const std::string& word, int finger = 0);
  /// On a crossword: taps a tile of it, or steps through the clues.
  void SelectWord(const std::string& word);
  /// Spells two letters of the wheel that are no word of the board.
  void SpellWrongWord();
  /// Selects and spells it, and waits until it counts.
  void SolveWord(const std::string& word);
  /// Solves all words that are left.
  void WinLevel();
  /// After a win: taps through the level end, until the next level takes input or there is none.
  void PlayOn();
  /// Presses the back key once nothing is moving, and waits for the home screen.
  void GoHome();
  /// The board row by row: found letters in capitals, hinted ones in lower case, '_' hidden, '.' no tile.
  static std::string BoardText();

  /// Taps the topmost active button of one of these names. False when there is none.
  bool TapAny(std::initializer_list<const char*> names);
  /// Where a tutorial's arrow points, if one is shown.
  static std::optional<Engine::Vec2> ArrowTarget();
};

}  // namespace Testing
