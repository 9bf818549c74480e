#pragma once

#include "game/wordsearch/board/board_view_model.h"
#include "game/wordsearch/rules/base_game_play_model.h"
#include "game/wordsearch/screen/word_search_screen_controller.h"
#include "tests/support/game/player_test.h"

namespace Testing {

/// A player of word search, by touches alone.
class SearchPlayerTest : public virtual PlayerTest {
 protected:
  SearchPlayerTest() { Options.Mode = "SEARCH"; }

  /// Null while word search is not on the stack.
  static Zelkin::WordSearchScreenController* SearchScreen();
  static Zelkin::WordSearch::BoardViewModel& Grid() { return SearchScreen()->GameViewModel()->Board(); }
  /// Null unless a level is in play.
  static Zelkin::WordSearch::BaseGamePlayModel* Search();

  /// Starts the game, moves the player to a level (0: stays), and plays.
  void OpenSearch(int level = 0);
  /// Taps through home or a level end until a level has entered.
  void PlaySearch();

  static Engine::Vec2 PlaceOf(Engine::Vec2Int cell) { return Middle(Grid().GetBoardTileViewModelByPos(cell)->Host()); }
  /// Where a letter of a word is on the screen; -1 is the last.
  static Engine::Vec2 PlaceOf(const Zelkin::WordSearch::WordModel& word, int letter);
  /// Traces the first word that is left.
  void FindWord();
  void FindAllWords();
};

}  // namespace Testing
