/*
 * Plays word search by drags whose ends are looked up in the level's own model. The screen is
 * fetched anew at each call and the play model hangs on it, so both turn null once the level goes,
 * which is also what ends FindAllWords. PlaySearch must have run before a word is traced.
 */
#include "tests/support/game/search_player_test.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/model/modes/game_mode.h"

namespace Testing {

using namespace Zelkin;

WordSearchScreenController* SearchPlayerTest::SearchScreen() {
  return Veltrane::UIScreenManagerExtension::GetStackedComponent<WordSearchScreenController>(
      Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager());
}

WordSearch::BaseGamePlayModel* SearchPlayerTest::Search() {
  const WordSearchGameViewModel* game = SearchScreen() ? SearchScreen()->GameViewModel() : nullptr;
  return game ? game->GamePlayModel() : nullptr;
}

void SearchPlayerTest::OpenSearch(int level) {
  LoadLevel(level);
  PlaySearch();
}

void SearchPlayerTest::PlaySearch() {
  Await("a word search", [this] {
    TapAny({"Play", "Claim", "Ok", "Continue"});
    return Search() && SearchScreen()->IsScreenReady;
  });
}

Engine::Vec2 SearchPlayerTest::PlaceOf(const WordSearch::WordModel& word, int letter) {
  return PlaceOf(word.Position().Cell(letter < 0 ? word.Length() - 1 : letter));
}

void SearchPlayerTest::FindWord() {
  const WordSearch::WordModel& word = *Search()->GetRandomUnsolvedWord();
  // A copy, since tracing the last word can end the level and its model; Search() is then null and
  // the check is skipped.
  const std::string text = word.Word();
  Drag(PlaceOf(word, 0), PlaceOf(word, -1), 3);
  if (Search() && !Search()->IsFoundThisWord(text)) throw std::runtime_error(text + " was traced but does not count");
}

void SearchPlayerTest::FindAllWords() {
  while (Search()) FindWord();
}

}  // namespace Testing
