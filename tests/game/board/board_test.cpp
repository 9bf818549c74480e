/*
 * Plays boards of the word game through simulated touches, mouse moves, keys and direct calls,
 * then checks what shows on the board, what is paid and what comes back after a restart. Typically
 * a test sets its options, opens a level, acts, lets game time pass and compares. The fixture's
 * helpers ask Board(), Mode() and Model() anew on each call, so they need a loaded game and follow
 * it to the next board. Pauses are part of the tests: a short or absent one means that the next
 * step has to work while animations still run. Long runs carry the DISABLED_ prefix, and a
 * parameterised fixture at the end repeats one test for six modes.
 */
#include <cmath>
#include <cstdlib>

#include "engine/draw/render/view.h"
#include "engine/files/resources.h"
#include "engine/input/input.h"
#include "engine/scene/class_list.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/container/container_extensions.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/board/animation/base_board_animation_manager.h"
#include "game/board/animation/board_animator.h"
#include "game/board/controller/crossword_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/handlers/standard_handlers.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/layout/tiles_modifier.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/board/tiles/collectible.h"
#include "game/board/tiles/collectible_spawner.h"
#include "game/board/wheel/letter_selector.h"
#include "game/board/wheel/line_drawer.h"
#include "game/extras/tile_board_helper.h"
#include "game/model/config/game_config.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/player/game_model.h"
#include "game/modes/board_modes.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/game/player_test.h"
#include "tests/support/game/word_checks.h"

namespace Zelkin {
namespace {

// Shared base of the board tests. Most helpers are static and keep nothing between calls, so a
// word, tile or level that a test stores belongs to the board it was read from and has to be read
// again after a reload.
class BoardTest : public Testing::PlayerTest {
 protected:
  // The index counts unsolved words alone. OpenWord() therefore names a different word once the
  // first has been solved, and a test that needs the old one must keep its own copy.
  static std::string OpenWord(int index = 0) { return Board().GetRemainingWordsToFind().at(index)->Word; }
  // A reference cast throws std::bad_cast when the board is of another class, so a test in an
  // unsuitable mode stops here instead of going on with a null pointer.
  static CrosswordBoardController& Crossword() { return dynamic_cast<CrosswordBoardController&>(Board()); }
  // The result of GetLevel is dereferenced without a check, so the id has to exist in the mode's
  // collection.
  static const LevelModel& Level(int id) { return *dynamic_cast<BoardMode&>(Mode()).Levels()->GetLevel(id, 0); }
  static std::int64_t Gold() { return Model().Currency["gold"]; }

  /// What the levels before the player's have paid.
  static std::int64_t Earned() {
    // With the player on level 4 this adds the rewards of levels 1, 2 and 3. A level without a
    // reward counts as 0, since Reward may be null.
    std::int64_t gold = 0;
    for (int id = 1; id < Mode().CurrentLevel(); ++id)
      gold += Level(id).Reward ? Level(id).Reward->Currency["gold"] : 0;
    return gold;
  }

  /// The selected word, or the next one once that is found: a touch of the wheel selects it.
  static std::string ClueInView() {
    // Walks on from the selected word and wraps at the end: with 5 words and a found word at index
    // 4, the next index is (4 + 1) % 5 = 0. At least one word must still be open, or the loop
    // never ends.
    int clue = Crossword().GetWordIndex(Crossword().SelectedWord());
    // Relies on the level's words being stored in the order that GetWordIndex counts in.
    const auto textOf = [](int index) { return Board().LevelModel->Words.begin()[index].first; };
    while (Board().IsWordAlreadyFound(textOf(clue))) clue = (clue + 1) % Crossword().GetWordsCount();
    return textOf(clue);
  }

  static std::string PreviewText() {
    std::string text;
    const CrosswordWordController& clue = *Board().Config.CrosswordWordController;
    // A null tile marks the end of the preview. For a word CAT with just its first letter shown
    // the result is "C__", one character per cell as long as a letter is one byte.
    for (int cell = 0; clue.GetPreviewTileByIndex(cell); ++cell) {
      text += clue.GetPreviewTileByIndex(cell)->IsLetterRevealed() ? clue.GetPreviewTileByIndex(cell)->Letter() : "_";
    }
    return text;
  }

  /// The tiles that can be seen, in line with their row and column and clear of each other.
  static std::size_t VisibleTiles() {
    const std::vector<Tile*> tiles = Board().LetterTiles();
    // For the same row or column the offset must stay below 0.01 tile widths. Otherwise distance
    // divided by steps must exceed 0.99, which also checks the direction: -2.1 widths over -2
    // steps gives 1.05 and passes, while 2.1 over -2 gives -1.05 and fails.
    const auto fits = [](float tilesApart, int steps) {
      return steps == 0 ? std::abs(tilesApart) < 0.01f : tilesApart / static_cast<float>(steps) > 0.99f;
    };
    return std::ranges::count_if(tiles, [&](const Tile* tile) {
      const auto isClearOf = [&](const Tile* other) {
        // Measuring in the tile's own space and in tile widths makes the check independent of the
        // board's scale. Y is negated below because rows count downwards while local Y points up.
        const Engine::Vec3 way = tile->Transform().ToLocal(other->Center()) / tile->RectTransform().Width();
        return fits(way.X, other->BoardPosition.Column - tile->BoardPosition.Column) &&
               fits(-way.Y, other->BoardPosition.Row - tile->BoardPosition.Row);
      };
      // The tile is compared with itself as well, which passes with zero steps and zero distance.
      // One misplaced tile fails the comparison from both sides, so it lowers the count by more
      // than one.
      return Visibility(tile->Host()) > 0.99f && std::ranges::all_of(tiles, isClearOf);
    });
  }

  /// Only when pictures are wanted: three resizes cost more than the rest of a test.
  void Look(const std::string& name) {
    // The presence of the variable is what counts; its value is not read.
    if (std::getenv("ZELKIN_PICTURES")) KeepAtAllSizes(name);
  }
};

TEST_F(BoardTest, AHalfSolvedBoardIsBackAfterARestartUnlessItsLevelChanged) {
  OpenLevelOfManyWords();
  SolveWord(OpenWord());
  // Gives the animations time to end before the board's text is taken, and supplies the three
  // seconds that TimePlayed must still show after the return.
  Pass(3);
  const std::string before = BoardText();
  GoHome();

  OpenLevel();
  EXPECT_EQ(BoardText(), before);
  EXPECT_GE(Board().TimePlayed, 3);
  EXPECT_EQ(Crossword().SelectedWord(), OpenWord());

  // Changing the stored hash makes the saved progress look as if it came from another version of
  // the level, so the reload has to start an empty board.
  ++Board().SavedLevelData()->LevelHash;
  Board().BoardSceneController.LoadLevel();
  EXPECT_TRUE(Board().WordsFound.empty());
  // Finding nothing but dots, underscores and spaces means that no letter is left on the board.
  EXPECT_EQ(BoardText().find_first_not_of("._ "), std::string::npos);
  AwaitBoard();
  // One step forward must lead to the second open word, which shows that the fresh board began at
  // the first.
  Tap("Clue/Panel/Next");
  EXPECT_EQ(Crossword().SelectedWord(), OpenWord(1));
}

TEST_F(BoardTest, OnlyTheSelectedWordCountsAndATappedWordStaysSelected) {
  OpenLevelOfManyWords();
  // The last open word is never the selected one here, so spelling it correctly must neither count
  // as found nor leave letters in the preview.
  const std::string first = OpenWord(), last = OpenWord(Board().RemainingWords() - 1);
  Spell(last);
  EXPECT_TRUE(Board().WordsFound.empty());
  EXPECT_EQ(PreviewText(), std::string(first.size(), '_'));
  // Stepping back from the first clue wraps round to the last, and stepping forward again returns
  // to the first.
  Tap("Clue/Panel/Previous");
  EXPECT_EQ(Crossword().SelectedWord(), last);
  Tap("Clue/Panel/Next");

  // Going back over a letter takes the last one off, which can be added again; a second finger changes nothing
  const auto expectLetters = [&](std::size_t count) {
    // After two letters of CAT the preview must read "CA_" and the line must have three points:
    // two letters and the finger.
    EXPECT_EQ(PreviewText(), first.substr(0, count) + std::string(first.size() - count, '_'));
    EXPECT_EQ(Find<LineDrawer>("Disc/Line").Path.Count(), count + 1) << "through them and on to the finger";
  };
  // Trace returns where the finger ended, so these two short drags also supply the places of the
  // first and second letter for the moves back and forth below.
  const Engine::Vec2 start = Trace(first.substr(0, 1));
  Release(start);
  const Engine::Vec2 second = Trace(first.substr(0, 2));
  Release(second);
  Trace(first.substr(0, 3));
  // Finger 1 taps a letter while finger 0 is still dragging. The selection must stay with the
  // first finger, whose move back then leaves two letters.
  Tap(second, 1);
  Move(second);
  expectLetters(2);
  Move(start);
  expectLetters(1);
  Move(second);
  expectLetters(2);
  Release(second);

  const auto caption = [this] { return Find<Engine::Label>("Clue/Panel/Caption").Text(); };
  const std::string aboutTheClue = caption();
  // The right answer to a different clue changes the caption to a notice, and the right answer to
  // the selected clue has to bring the old caption back.
  Spell(last);
  EXPECT_EQ(caption(), Localized("clue_other_word"));
  Spell(first);
  EXPECT_EQ(caption(), aboutTheClue);
  EXPECT_EQ(PreviewText(), first);  // though the finger is lifted
  // Picks another word shortly after a success, before the board has moved on by itself. Three
  // seconds later that pending move must not have replaced the player's choice.
  Pass(0.2);
  SelectWord(last);
  Pass(3);
  EXPECT_EQ(Crossword().SelectedWord(), last);
}

TEST_F(BoardTest, APlayerInAHurryLosesNoRightAnswer) {
  OpenLevelOfManyWords();
  // No time is passed between the words here, so each one is spelled while the effects of the one
  // before may still be running.
  while (Board().RemainingWords() > 0) {
    const std::string word = ClueInView();
    Spell(word);
    // This has to be an ASSERT: a refused word stays open, ClueInView would return it again, and
    // the loop would never end.
    ASSERT_TRUE(Board().IsWordAlreadyFound(word)) << word;
  }
  Await("the win", [] { return Board().WinAnimationPlaying; });
}

TEST_F(BoardTest, AWordThatWasFoundUnderTheFingerEndsItsDragAsASuccess) {
  OpenLevelOfManyWords();
  const std::string word = OpenWord();
  // The finger stays down on the complete word while hints reveal its tiles, so the word is found
  // before the drag is submitted.
  const Engine::Vec2 last = Trace(word);
  while (!Board().IsWordAlreadyFound(word)) ASSERT_TRUE(Board().GiveHintTile());
  Pass(3);
  EXPECT_EQ(Crossword().SelectedWord(), word) << "the next clue waits for the finger";
  // Discards the haptics felt so far, so that the comparison below sees those of the release
  // alone.
  Engine::Sounds::Get().TakeFelt();
  Release(last);
  EXPECT_EQ(Engine::Sounds::Get().TakeFelt(), std::vector{Engine::Haptic::Success});
  Pass(0.1);
  EXPECT_EQ(Crossword().SelectedWord(), OpenWord());

  SelectWord(OpenWord());
  const Tile& tile = *Board().GetWordTiles(Board().LevelModel->Words.at(word))[0];
  const Engine::Vec3 place = tile.Center();
  // The short pauses start the next shake soon after the last, the long one leaves it a second to
  // end. The tile must come back to its first place in either case, so a restart in mid-shake may
  // not take the shifted position as the place of rest.
  for (const float pause : {0.05f, 1.0f, 0.05f}) {
    Spell(word);
    EXPECT_EQ(Engine::Sounds::Get().TakeFelt().back(), Engine::Haptic::Failure) << "it was found before";
    Pass(0.03);
    EXPECT_GT(Distance(tile.Center(), place), 0.05f) << "it shakes";
    Pass(pause);
  }
  Pass(1);
  EXPECT_LT(Distance(tile.Center(), place), 0.001f);
}

TEST_F(BoardTest, WhatIsTracedStaysInTheCellsAndOnlyAnEmptyOneHasTheCursor) {
  OpenLevelOfManyWords();
  const std::string word = OpenWord();
  CrosswordWordController& clue = *Board().Config.CrosswordWordController;
  const auto hasCursor = [&](int cell) {
    return clue.GetPreviewTileByIndex(cell)->Transform().Find("Cursor")->Host().IsActive();
  };
  // Reveals the second letter on the board, so cell 1 is filled even when the trace goes back to
  // the first letter. The cursor must then be missing from that cell.
  Board().GetWordTiles(Board().LevelModel->Words.at(word))[1]->ShowLetter();
  const Engine::Vec2 first = Trace(word.substr(0, 1));
  Release(first);
  Trace(word.substr(0, 2));
  EXPECT_TRUE(hasCursor(2));
  Move(first);
  EXPECT_FALSE(hasCursor(1));
  // Refreshes the preview in the middle of a drag. The traced first letter and the hinted second
  // one have to survive it, with the third cell still empty.
  clue.UpdateSelectedWord(Board().LevelModel->Words.at(word));
  EXPECT_EQ(PreviewText().substr(0, 3), word.substr(0, 2) + "_");
}

TEST_F(BoardTest, AFreeLetterWhoseCellWasHintedTakesAnother) {
  OpenLevelOfManyWords();
  const auto hidden = [] { return std::ranges::count_if(Board().LetterTiles(), &Tile::IsHidden); };
  SolveWord(OpenWord());
  const Engine::RectTransform& letters = *Board().Config.BoardLetterRevealFxContainer;
  // The free letters have to be in flight, as children of this container, before hints begin to
  // take cells away.
  Await("the free letters", [&] { return letters.ChildCount() > 0; });
  // Expects every letter in flight to fill one hidden cell and every hint one more. With 20 hidden
  // cells, 3 letters in flight and 2 hints, at most 15 may stay hidden; a letter that landed on a
  // hinted cell would leave 16.
  auto left = hidden() - static_cast<std::ptrdiff_t>(letters.ChildCount());
  for (const WordData* word : Board().GetRemainingWordsToFind()) {
    std::vector<Tile*> tiles = Board().GetWordTiles(*word);
    std::erase_if(tiles, [](const Tile* tile) { return !tile->IsHidden(); });
    // Skipping words with fewer than four hidden tiles means that a hint here leaves its word with
    // at least three.
    if (tiles.size() < 4) continue;
    Board().RevealTileAndCheckWords(*tiles[1], BaseBoardController::HintAction::Hint);
    --left;
  }
  Pass(4);
  EXPECT_LE(hidden(), left);  // a word that they complete sends more
}

TEST_F(BoardTest, AHintIsForTheClueInViewThenForTheNextAndMayCompleteACrossingWord) {
  OpenLevelOfManyWords();
  const auto tilesOf = [](const std::string& word) { return Board().GetWordTiles(Board().LevelModel->Words.at(word)); };
  const auto hidden = [&](const std::string& word) { return std::ranges::count_if(tilesOf(word), &Tile::IsHidden); };
  const Tile* shared = TileBoardHelper::GetIntersectionTiles(Board()).at(0);
  std::vector<std::string> words = Board().WordsFinder.GetWordsForTile(*shared);
  // Ensures that the clue is not the word already selected, so SelectWord really has to change the
  // selection.
  if (words.at(0) == Crossword().SelectedWord()) std::swap(words[0], words[1]);
  const std::string clue = words[0], crossing = words[1];
  // Opens the crossing word up to the shared tile. ShowLetter does not count it as found, so the
  // hint that reveals the shared tile has to do that.
  for (Tile* tile : tilesOf(crossing)) {
    if (tile != shared) tile->ShowLetter();
  }

  SelectWord(clue);
  while (hidden(clue) > 0) {
    const auto before = hidden(clue);
    // A refused hint must stop the test, since the number of hidden tiles would not fall and the
    // loop would not end.
    ASSERT_TRUE(Board().GiveHintTile());
    EXPECT_EQ(hidden(clue), before - 1);
  }
  EXPECT_TRUE(Board().IsWordAlreadyFound(crossing));

  // The clue has just been completed by hints, so this names the open word after it. The next hint
  // must go there and select it, even though no touch has moved the selection.
  const std::string next = ClueInView();
  const auto before = hidden(next);
  EXPECT_TRUE(Board().GiveHintTile());
  EXPECT_EQ(Crossword().SelectedWord(), next);
  EXPECT_EQ(hidden(next), before - 1);
}

TEST_F(BoardTest, TheMouseSpellsTooAndAnInterruptedDragSubmitsNothing) {
  OpenLevelOfManyWords();
  const std::string word = OpenWord();
  Engine::Input& input = Engine::Input::Get();
  for (const Engine::Vec2 place : PlacesOf(word)) {
    input.MouseMove(place);
    // The button goes down at the first letter alone; afterwards it is held, and the moves drag
    // across the rest.
    if (!input.MouseHeld()) input.MouseDown(0);
    Frames();
  }
  input.MouseUp(0);
  Pass(3);
  EXPECT_TRUE(Board().IsWordAlreadyFound(word));

  const std::vector<std::string> found = Board().WordsFound;
  const Engine::Vec2 last = Trace(ClueInView());
  // Losing the focus cancels the drag. The release after the focus is back must therefore submit
  // nothing, although the whole word had been traced.
  Loop->Focused.Raise(false);
  Frames();
  Loop->Focused.Raise(true);
  Release(last);
  EXPECT_EQ(Board().WordsFound, found);
  // Leaves a finished trace without a release and opens the level again, which must not submit the
  // word either.
  Trace(OpenWord());
  OpenLevel();
  EXPECT_EQ(Board().WordsFound, found);
}

TEST_F(BoardTest, ASwipeDuringOneSlowFrameSpellsItsWord) {
  OpenLevelOfManyWords();
  Engine::Input& input = Engine::Input::Get();
  const std::string byMouse = OpenWord();
  std::vector<Engine::Vec2> places = PlacesOf(byMouse);
  // All events up to the button's release are queued without a frame between them. The wheel has
  // to go through them in order, because the last position alone would miss the letters, and this
  // move before the press must not select one.
  input.MouseMove(places.back());  // on its way to the first letter
  input.MouseMove(places[0]);
  input.MouseDown(0);
  for (const Engine::Vec2 place : places) input.MouseMove(place);
  input.MouseUp(0);
  Pass(3);
  EXPECT_TRUE(Board().IsWordAlreadyFound(byMouse));

  // The first round spells with finger 0. In the second, finger 0 rests near the corner and its
  // moves are mixed in between those of finger 1, so the wheel must tell the two apart within the
  // same frame.
  for (const int finger : {0, 1}) {
    if (finger == 1) input.FingerDown(0, {1, 1});  // holds the device
    const std::string word = OpenWord();
    places = PlacesOf(word);
    input.FingerDown(finger, places[0]);
    for (const Engine::Vec2 place : places) {
      if (finger == 1) input.FingerMove(0, place + Engine::Vec2{300, 0});
      input.FingerMove(finger, place);
    }
    input.FingerUp(finger, places.back());
    Pass(3);
    EXPECT_TRUE(Board().IsWordAlreadyFound(word)) << word;
  }
}

TEST_F(BoardTest, TheOtherThumbBeginsTheNextWordWhileTheFirstIsLifted) {
  Options.Mode = "UNCROSSED";
  OpenLevelOfManyWords();
  const std::string first = OpenWord(), second = OpenWord(1);
  // Sends the lift straight to the input and goes on to the second word with finger 1, without
  // asking for a frame in between. Neither word may be lost to the other.
  Engine::Input::Get().FingerUp(0, Trace(first));
  Release(Trace(second, 1), 1);
  EXPECT_TRUE(Board().IsWordAlreadyFound(first));
  EXPECT_TRUE(Board().IsWordAlreadyFound(second));
}

TEST_F(BoardTest, TheWheelShufflesOnceAtATimeAndClosesTheGapOfARemovedLetter) {
  OpenLevelOfManyWords();
  auto& wheel = dynamic_cast<LetterSelector&>(*Board().Config.LetterSelector);
  const auto order = [&] {
    std::string letters;
    for (const auto& box : wheel.LetterBoxes()) letters += box->Text();
    return letters;
  };
  const std::string first = order();
  // A drag of two units that stays on the button still has to work as a tap.
  Drag(Middle("Shuffle"), Middle("Shuffle") + Engine::Vec2{2, 0}, 1);  // fingers slip a little
  // The new order can be read at once, while the letters are still on their way. The tap that
  // follows must be ignored, so the order is the same a second later.
  const std::string second = order();
  Tap("Shuffle");  // the letters are still moving
  Pass(1);
  EXPECT_NE(second, first);
  EXPECT_EQ(order(), second);
  Engine::Sounds::Get().TakeFelt();
  SolveWord(OpenWord());
  EXPECT_EQ(Engine::Sounds::Get().TakeFelt().back(), Engine::Haptic::Success);

  // Only the first letter is to go: the question mark matches nothing on the wheel and must not
  // disturb the removal. The others keep their order.
  wheel.RemoveLetters({second.substr(0, 1), "?"});
  Pass(2);
  EXPECT_EQ(order(), second.substr(1));
  // If the remaining letters kept their old places, the sum would point away from the gap with
  // about the length of the circle's radius.
  Engine::Vec2 balance;  // evenly spaced letters cancel out
  for (const auto& box : wheel.LetterBoxes()) balance += box->Transform().LocalPosition().Flat();
  EXPECT_LT(balance.Length(), 1);
  Tap("Shuffle");
  EXPECT_NE(order(), second.substr(1));
  // AB has just one other order, so each shuffle must give BA. A shuffle that kept the order half
  // of the time would pass all ten rounds with a chance of 1 in 1024.
  for (int round = 0; round < 10; ++round) {
    wheel.InstantiateLetters(u"AB");
    Tap("Shuffle");
    EXPECT_EQ(order(), "BA") << "each shuffle changes something";
  }
}

TEST_F(BoardTest, NoWheelReadsAnOffensiveWordAtFirstOrShuffled) {
  OpenLevel();
  auto& wheel = dynamic_cast<LetterSelector&>(*Board().Config.LetterSelector);
  const auto offensiveWord = [&] {
    std::string circle;
    // The letters are written down twice so that words across the starting point are found: ABCD
    // becomes abcdabcd, which contains "dab".
    for (int round = 0; round < 2; ++round) {
      for (const auto& box : wheel.LetterBoxes()) circle += Engine::ToLower(box->Text());
    }
    return Testing::OffensiveWord({}, [&](const std::string& word) { return circle.find(word) != circle.npos; });
  };
  for (int id = 1; id <= dynamic_cast<BoardMode&>(Mode()).Levels()->GetNumOfLevels(); ++id) {
    SCOPED_TRACE(id);
    wheel.InstantiateRandomLetters(id, Level(id).Letters);
    EXPECT_EQ(offensiveWord(), "");
    wheel.Shuffle();
    EXPECT_EQ(offensiveWord(), "") << "shuffled";
  }
}

TEST_F(BoardTest, SpelledLettersCanBeReadWithoutAThemesColors) {
  OpenLevel();
  // Without these entries the wheel has to fall back on colors of its own, and Init below applies
  // that to a wheel that was already built with a theme.
  Board().GameConfig().ThemeModifications.clear();
  auto& wheel = dynamic_cast<LetterSelector&>(*Board().Config.LetterSelector);
  wheel.Init(*Board().LevelModel, Board());
  TakeProblems();  // each color that is missing
  Frames(2);
  const std::string word = OpenWord();
  Trace(word);
  KeepPicture("wheel_without_theme");
  // Weighs the channels by how bright they look. The weights add up to 1, so white gives 1 and
  // black 0; transparency is not taken into account.
  const auto light = [](const Engine::Graphic& graphic) {
    return 0.3f * graphic.Color.R + 0.59f * graphic.Color.G + 0.11f * graphic.Color.B;
  };
  const Engine::Transform& letter = wheel.BoxesFor(word)[0]->Transform();
  // The letter must be at least half of the full range lighter than the mark behind it: white text
  // at 1.0 needs a mark below 0.5.
  EXPECT_GT(light(*letter.Find("Text")->Host().GetComponent<Engine::Label>()),
            light(*letter.Find("Mark")->Host().GetComponent<Engine::Image>()) + 0.5f);
}

TEST_F(BoardTest, AWinPaysAndIsSavedAtOnceAndAFailureDoesNeither) {
  OpenLevel(10);
  const std::int64_t gold = Gold();
  SolveWord(OpenWord());
  // Fails the level with one word found. Playing on must then start the same level again without
  // words and without pay.
  Board().FailLevel();
  PlayOn();
  EXPECT_EQ(Board().LevelModel->Level, 10);
  EXPECT_TRUE(Board().WordsFound.empty());
  EXPECT_EQ(Gold(), gold);

  WinLevel();
  // Copies the data directly after the win and loads the copy, as after a kill at that moment.
  // Level and gold can be right only if the win was on disk by then.
  CopyData(Folder / "killed");
  Options.Data = Folder / "killed";
  Load();
  EXPECT_EQ(Mode().CurrentLevel(), 11);
  EXPECT_EQ(Gold(), gold + Level(10).Reward->Currency["gold"]);
}

TEST_F(BoardTest, AFailingListenerKeepsTheResultFromNobodyAndTheWinGoesOn) {
  struct Listener final : Engine::Object, IBoardResultListener {
    void OnBoardResult(BaseBoardController&, BoardResult result, const IWordValidationLevelData&) override {
      // Notes the result before throwing, so Heard proves the call even though the listener fails.
      Heard.push_back(result);
      throw std::runtime_error("no result");
    }
    std::vector<BoardResult> Heard;
  };
  // Two listeners are needed: whichever is called first throws, and the other still has to hear
  // the result.
  const std::array listeners = {std::make_shared<Listener>(), std::make_shared<Listener>()};
  OpenLevel(10);
  for (const auto& listener : listeners)
    Veltrane::Bind<IBoardResultListener>(Veltrane::Services::Get().Container()).ToInstance(listener);
  WinLevel();
  PlayOn();
  EXPECT_EQ(Board().LevelModel->Level, 11);
  for (const auto& listener : listeners) EXPECT_EQ(listener->Heard, std::vector{BoardResult::Success});
  // One reported problem for each throw and no others. Taking them also checks that the exceptions
  // were not swallowed silently.
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(BoardTest, AFoundWordSurvivesAKillInTheNextFrame) {
  OpenLevel(5);
  const std::string word = OpenWord();
  Spell(word);
  // No time passes after the word, so it has to be saved as it is found and not when its
  // animations end.
  KillAndLoad();
  Play();
  EXPECT_EQ(Board().WordsFound, std::vector{word});
}

TEST_F(BoardTest, TheFreeLettersOfAFoundWordAreThereAfterAKillAndAfterAHastyExit) {
  OpenLevelOfManyWords();
  const auto shown = [] { return std::ranges::count_if(Board().LetterTiles(), &Tile::IsLetterRevealed); };
  const std::string word = OpenWord();
  Spell(word);
  KillAndLoad();
  Play();
  // More letters than the word is long means that its free letters were saved as well, although
  // they had no time to land. std::ssize keeps both sides signed.
  EXPECT_GT(shown(), std::ssize(word));

  Spell(OpenWord());
  Type("<Escape>");
  auto seen = shown();
  // Records the most letters seen until the board is gone. It has to stop there, as shown() reads
  // the board.
  for (; HasBoard(); Frames()) seen = std::max(seen, shown());
  Play();
  EXPECT_GE(shown(), seen);
}

TEST_F(BoardTest, HintsAloneWinALevel) {
  for (const char* mode : {"CROSSWORD_CROSSED", "CROSSED", "UNCROSSED"}) {
    Options.Mode = mode;
    OpenLevel(8);
    // The condition itself does the playing: each time it is asked it gives a hint. Only when no
    // hint can be given any more does it look for the win.
    Await(
        mode, [] { return !Board().GiveHintTile() && Board().WinAnimationPlaying; }, 8);
  }
}

TEST_F(BoardTest, ATitleStaysAwayOnceThePlayerLeaves) {
  Options.Mode = "VESSEN_THEME_WHEEL";
  Load();
  Settle();
  Tap("home/Column/Play");
  const auto isShown = [&] { return TryFind("Column/Title") && TextOf("Column/Title") != ""; };
  Await("the title", isShown);
  // Leaves while the title is on view, so that its timed sequence is still under way when the
  // board closes.
  Pass(1.6);
  Type("<Escape>");
  Await("its end", [&] { return !isShown(); });
  // Asks after every step until the board is gone, because a title that came back for a single
  // frame would otherwise go unnoticed.
  for (; HasBoard(); Frames()) ASSERT_FALSE(isShown());
}

TEST_F(BoardTest, AfterTheLastLevelTheWayLeadsHome) {
  Load();
  // Jumps so far ahead that a single win uses up the levels. Playing on must then lead to the home
  // screen.
  Mode().CheatJumpLevel(Mode().MaxLevel() - 1);
  Play();
  Board().BoardSceneController.CheatWinLevel();
  Await("the win", [] { return Board().WinAnimationPlaying; });
  PlayOn();
  EXPECT_TRUE(Mode().NoMoreLevels());
  EXPECT_TRUE(TryFind("home")) << Stack();
}

// A minimal collectible for the tests. It has no collecting animation, so OnCollecting reports its
// end at once, and it counts how often it is disabled to show that this happens exactly once.
class Coin final : public ICollectible {
 public:
  static void Describe(Engine::TypeBuilder<Coin>& type) { type.Base<ICollectible>(); }
  CollectibleType Type() const override { return CollectibleType::RESOURCE; }
  void OnCollecting() override { OnCollectingFinished(); }
  void Disable() override {
    ++Ends;
    ICollectible::Disable();
  }
  int Ends = 0;
};

/// Strews coins over each new board.
struct CoinStrewer final : Engine::Object, BaseTilesModifier {
  bool CanModifyTiles(const std::vector<Tile*>&, GameType, const LevelModel&) override { return true; }
  void ModifyTilesImpl(const std::vector<Tile*>& tiles, const LevelModel&) override {
    for (Tile* tile : GetValidTilesToPlaceCollectibles(tiles)) {
      tile->SpawnCollectible(
          std::make_shared<ResourceCollectibleModel>(Veltrane::CurrencyReference("gold"), 7, tile->BoardPosition));
    }
  }
};

TEST_F(BoardTest, StrewnResourcesLieOnLettersAndComeBackWithTheLevel) {
  OpenLevelOfManyWords();
  const auto coin = Engine::SceneObject::NewTemplate("Coin");
  // The spawner receives a plain pointer into the template, so coin has to live as long as coins
  // are spawned from it.
  Board().Config.CollectibleSpawner->CollectiblePrefabs = {&coin->AddComponent<Coin>()};
  const auto coins = [] { return Board().Collectibles.GetAllCollectibles(CollectibleType::RESOURCE); };
  const std::size_t letters = Board().LetterTiles().size();
  // Asks for far more coins than there are tiles; the number must be limited to one for each
  // letter tile.
  Board().Collectibles.SpawnResourcesOnRandomTiles(999, {{"type", "gold"}, {"amount", 3}});
  ASSERT_EQ(coins().size(), letters);

  // A wrong word costs each coin one try. The first goes from 5 to 4 and stays, the last from 1 to
  // 0 and disappears.
  coins().front()->SetRemainingTries(5);
  coins().back()->SetRemainingTries(1);
  Board().ValidateWord("XQ");
  EXPECT_EQ(coins().size(), letters - 1);

  // The first visit restores the coins with nothing else bound. The strewer is bound after it, so
  // the second visit checks that saved coins take precedence: the amount must still be 3 and not
  // 7.
  for (int visit = 0; visit < 2; ++visit) {
    Board().BoardSceneController.LoadLevel();
    ASSERT_EQ(coins().size(), letters - 1);
    EXPECT_EQ(dynamic_cast<const ResourceCollectibleModel*>(coins()[0]->Model())->Amount, 3);
    EXPECT_EQ(coins()[0]->RemainingTries(), 4);
    Veltrane::Bind<ITilesModifier>(Veltrane::Services::Get().Container()).ToInstance(std::make_shared<CoinStrewer>());
  }
}

TEST_F(BoardTest, CollectiblesStayOnTilesThatScroll) {
  Options.Mode = "QUARRICK";
  OpenLevelOfManyWords();
  const auto coin = Engine::SceneObject::NewTemplate("Coin");
  Board().Config.CollectibleSpawner->CollectiblePrefabs = {&coin->AddComponent<Coin>()};
  Board().Collectibles.SpawnResourcesOnRandomTiles(999, {{"type", "gold"}, {"amount", 3}});
  // Saving and loading again makes the test look at coins that were rebuilt from the saved level,
  // not at those just spawned.
  Board().SaveProgress();
  Board().BoardSceneController.LoadLevel();
  AwaitBoard();
  // The first and the last open word lie far apart in the list, so selecting them in turn makes
  // the board scroll. Both indices are worked out before the loop starts.
  for (const int word : {0, Board().RemainingWords() - 1}) {
    SelectWord(OpenWord(word));
    Pass(1);
    for (const ICollectible* view : Board().Collectibles.GetAllCollectibles(CollectibleType::RESOURCE)) {
      ASSERT_LT((Middle(view->Host()) - Middle(view->Tile()->Host())).Length(), 1) << word;
      ASSERT_EQ(view->RectTransform().Size(), view->Tile()->RectTransform().Size());
    }
  }
}

TEST_F(BoardTest, ACollectibleMovesShrinksAwayWithItsLastTryOrIsCollected) {
  // Makes the class known by its name, which the template written below uses. The template goes
  // into a copy of the content and must exist before it is loaded.
  Engine::ListClasses<Coin>();
  Engine::WriteFile(CopyContent() / "templates/test_coin.json", R"({ "rect": "center 80", "/Look": {},
    "Coin": { "animator": "@CollectibleAnimator" }, "CollectibleAnimator": { "visualsContainers": ["@Look"] } })");
  OpenLevelOfManyWords();
  const auto prefab = Engine::Resources::Get().Load<Engine::SceneObject>("test_coin");
  Board().Config.CollectibleSpawner->CollectiblePrefabs = {prefab->GetComponent<Coin>()};
  BoardCollectibles& collectibles = Board().Collectibles;
  const auto coins = collectibles.SpawnResourcesOnRandomTiles(2, {{"type", "gold"}, {"amount", 3}});
  ICollectible &moved = *coins.at(0), &other = *coins.at(1);
  const auto count = [] {
    int found = 0;
    TileBoardHelper::WithAllCollectible(CollectibleType::RESOURCE, Board(), [&](Tile&) { ++found; });
    return found;
  };

  const Tile *from = moved.Tile(), *taken = other.Tile();
  // The target tile is already taken. The coin there must keep its place, while the moved one ends
  // up on some tile other than its old one, with coin and tile pointing at each other.
  collectibles.ChangeCollectiblePosition(moved, from->BoardPosition, taken->BoardPosition);
  EXPECT_FALSE(from->HasCollectible());
  EXPECT_EQ(other.Tile(), taken);
  EXPECT_EQ(moved.Tile()->Collectible(), &moved);
  EXPECT_LT((Middle(moved.Host()) - Middle(moved.Tile()->Host())).Length(), 1);
  EXPECT_FALSE(collectibles.CheckRemoveCollectibleType(CollectibleType::RESOURCE)) << "more words than coins";

  moved.SetRemainingTries(1);
  // The wrong word uses up the last try. After 0.2 s the coin is shrinking but still counts as
  // lying on its tile; after 0.4 s it is gone and has been disabled once.
  Board().ValidateWord("XQ");
  Pass(0.2);
  EXPECT_LT(moved.Transform().Child(0).LocalScale().X, 1);
  EXPECT_EQ(count(), 2);
  Pass(0.2);
  EXPECT_EQ(count(), 1);
  EXPECT_EQ(dynamic_cast<Coin&>(moved).Ends, 1);

  // This coin finishes collecting within the call, so its tile has to be free without any time
  // passing.
  other.OnCollecting();
  EXPECT_EQ(count(), 0);
}

TEST_F(BoardTest, AModeCanFindTilesRevealOneAndPlayTheVictoryWave) {
  OpenLevelOfManyWords();
  Tile& crossing = *TileBoardHelper::GetIntersectionTiles(Board()).at(0);
  // A crossing tile belongs to a word in each direction, so it has at least two neighbors.
  EXPECT_GE(TileBoardHelper::GetNeighborTiles(Board(), crossing).size(), 2u);
  EXPECT_EQ(Board().TileList.at(Board().GetTileIndex(crossing)), &crossing);
  EXPECT_TRUE(Board().HasThisWord(Board().GetWordFromTile(crossing)));
  int seen = 0;
  TileBoardHelper::ForeachTile(Board(), [&](const Tile&) {
    using enum TileBoardHelper::ContinueIteration;
    // Goes on after the first and second tile and stops at the third, so seen ends at 3 however
    // many tiles there are.
    return ++seen < 3 ? True : False;
  });
  EXPECT_EQ(seen, 3);
  EXPECT_TRUE(Board().TryRevealTile(crossing));
  Pass(1);
  EXPECT_TRUE(crossing.IsLetterRevealed());

  const auto& letter = dynamic_cast<LetterSelector&>(*Board().Config.LetterSelector).LetterBoxes()[0]->Transform();
  const float resting = letter.LocalScale().X;
  // The wave scales the wheel's letters. It is sampled once in motion and once after its end,
  // where the scale must be back at its old value and the board still playable.
  Board().StartLevelRoutine(Board().BaseBoardAnimationManager->VictoryAnimationSequence());
  Pass(0.15);
  EXPECT_NE(letter.LocalScale().X, resting);
  Pass(3);
  EXPECT_FLOAT_EQ(letter.LocalScale().X, resting);
  SolveWord(OpenWord());

  Board().Config.BoardAnimator->PlayLevelAppearAnimation({});  // it brings its tiles in by itself
  Pass(1);
  EXPECT_EQ(Visibility(Find("Column/Controls")), 1);
}

TEST_F(BoardTest, TheHandlersKnowTheLastLevelAndChangeTheMusic) {
  OpenLevelOfManyWords();
  const EndLevelPopupHandler& popups = *Board().EventModeHandlers->EndLevelPopupHandler;
  EXPECT_TRUE(popups.CanPlayNextLevel(Board(), Level(1), false));
  EXPECT_FALSE(popups.CanPlayNextLevel(Board(), Level(Mode().MaxLevel()), false));
  auto& title = *Find("top_bar").GetComponentInChildren<Veltrane::LocalizedTextMesh>(true);
  popups.SetEndLevelTitle(title, Level(7));
  EXPECT_EQ(title.Host().GetComponent<Engine::Label>()->Text(), Localized("level_complete_subtitle", {7}));

  for (const char* playlist : {"Music_Menu", ""}) StandardMusicHandler::ChangePlaylist(playlist);
  EXPECT_EQ(Engine::Sounds::Get().Music().CurrentPlaylist(), "Music_Menu");
}

TEST_F(BoardTest, OneExternalPopupAtATimeComesOverTheBoard) {
  OpenLevelOfManyWords();
  BoardSceneController& scene = Board().BoardSceneController;
  int pushes = 0, removals = 0;
  scene.OnExternalPopupRemoved += [&] { ++removals; };
  // Counts the pushes and reports success every time, in contrast to the callback below, whose
  // refusal must not block the next popup.
  const auto push = [&](Veltrane::ScreenCreatedCallback onCreated) {
    Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(Veltrane::UIScreen::Load("ui/popup"), false,
                                                                            onCreated);
    return ++pushes > 0;
  };
  scene.TryAddExternalPopup([](Veltrane::ScreenCreatedCallback) { return false; });
  // Four attempts must lead to one push: the first is accepted, the second comes while that popup
  // is queued, and the two of the second round while it is showing.
  for (int twice = 0; twice < 2; ++twice) {  // while it is queued, and while it shows
    scene.TryAddExternalPopup(push);
    scene.TryAddExternalPopup(push);
    Settle();
  }
  Tap("popup/Panel/Close");
  Settle();
  EXPECT_EQ(pushes, 1);
  EXPECT_EQ(removals, 1);
  EXPECT_TRUE(scene.CanAddExternalPopup());
}

TEST_F(BoardTest, TilesStayOnTheirPlateWhenTheWindowChanges) {
  OpenLevelOfManyWords();
  for (const auto& [width, height] : {std::pair(200, 480), {480, 270}}) {
    Engine::View::Get().Resize(width, height);
    Frames(3);
    for (const Tile* tile : Board().LetterTiles()) {
      const Engine::RectTransform& area = *Board().Config.TilesBackLayer;
      // The area's origin is its upper left corner, so a tile lies inside when X is at most the
      // width and Y at least minus the height. One unit is allowed for rounding.
      const Engine::Vec3 corner = area.ToLocal(tile->RectTransform().WorldCorners().LowerRight);
      EXPECT_TRUE(corner.X <= area.Width() + 1 && corner.Y >= -area.Height() - 1) << width;
    }
  }

  const std::string word = OpenWord();
  SolveWord(word);
  Pass(3);
  const std::vector<Tile*> tiles = Board().GetWordTiles(Board().LevelModel->Words.at(word));
  const Engine::Vec3 first = tiles.front()->Center(), last = tiles.back()->Center();
  // The centers were taken at 480 by 270. The word is made to shake at another size and the window
  // changes back in mid-shake, so the tiles must settle where the new layout puts them and not
  // where the shake began.
  Engine::View::Get().Resize(200, 480);
  Frames(3);
  Spell(word);
  Pass(0.05);  // they shake, since it was found before
  Engine::View::Get().Resize(480, 270);
  Pass(1);
  EXPECT_LT(Distance(tiles.front()->Center(), first), 0.001f);
  EXPECT_LT(Distance(tiles.back()->Center(), last), 0.001f);
}

// Long runs: --gtest_also_run_disabled_tests

TEST_F(BoardTest, DISABLED_TenLevelsByTouchesAlone) {
  Load();
  const std::int64_t gold = Gold();
  Pass(1);
  Look("run_home");
  Play();
  Look("run_first_board");
  for (int level = 1; level <= 10; ++level) {
    // Must stop the run on a mismatch, since the level numbers that follow would all be off as
    // well.
    ASSERT_EQ(Board().LevelModel->Level, level);
    WinLevel();
    Pass(5);
    if (level % 5 == 0) Look("run_level_end_" + Engine::ToText(level));
    PlayOn();
  }
  SolveWord(OpenWord());
  Pass(3);
  const std::string half = BoardText();
  GoHome();
  OpenLevel();
  Look("run_resumed");
  EXPECT_EQ(BoardText(), half);
  // The player is now on level 11, so Earned() adds up the rewards of levels 1 to 10.
  EXPECT_EQ(Gold(), gold + Earned());
}

TEST_F(BoardTest, DISABLED_AThousandWordsTracedWithoutAPauseAreTaken) {
  Engine::Random random(Testing::SeedOfThisRun());
  int words = 0, buzzes = 0;
  for (const char* mode : {"CROSSWORD_CROSSED", "VESSEN_THEME_WHEEL", "VESSEN_THEME_HINT_WHEEL"}) {
    Options.Mode = mode;
    OpenLevel(10);
    // The count runs on across the three modes, ending them at 334, 668 and 1002 words.
    for (const int end = words + 334; words < end; ++words) {
      if (Board().RemainingWords() == 0) {
        Await("the win", [] { return Board().WinAnimationPlaying; });
        PlayOn();
        // PlayOn leads away from the board when the levels run out, so the run starts again at
        // level 10.
        if (!HasBoard()) OpenLevel(10);
      }
      const std::string word = ClueInView();
      const auto& wheel = dynamic_cast<LetterSelector&>(*Board().Config.LetterSelector);
      const int failures = wheel.FailedSelectedLetterCount;
      Engine::Vec2 finger;
      for (const LetterBox* box : wheel.BoxesFor(word)) {
        finger = Middle(box->Host());
        // Presses as long as nothing is selected and drags from then on. The random number of
        // frames after each letter varies the speed of the trace.
        wheel.GetCurrentSelectedWord().empty() ? Press(finger) : Move(finger);
        Frames(random.Range(0, 12));
      }
      Release(finger);
      // Adds at most one per word, whether the wheel signalled a failure or the word was simply
      // not taken.
      buzzes += wheel.FailedSelectedLetterCount > failures || !Board().IsWordAlreadyFound(word);
    }
  }
  Testing::ShowFigures(Engine::Format("{0} words, {1} buzzed at", words, buzzes));
  EXPECT_EQ(buzzes, 0);
}

TEST_F(BoardTest, DISABLED_AThousandWordsTypedAfterWrongOnesAreTaken) {
  Engine::Random random(Testing::SeedOfThisRun());
  Options.Mode = "QUARRICK";
  OpenLevel(10);
  std::vector<std::string> answers;
  for (int id = 1; id < Mode().MaxLevel(); ++id) {
    for (const auto& [answer, data] : Level(id).Words) answers.push_back(answer);
  }
  std::string word, story;
  // Reads the variable word at the time of the call, so it follows the assignment made while
  // waiting for the next clue.
  const auto isFound = [&] { return Board().IsWordAlreadyFound(word); };
  const auto failures = [] { return Board().Config.LetterSelector->FailedSelectedLetterCount; };
  const auto missing = [&](const std::string& text) {  // without the letters that the board shows
    std::string letters;
    // Position in the text and tile go together: for CAT with the A already shown, this gives CT.
    // Letters beyond the word's tiles are dropped, and a shorter text yields fewer letters.
    for (std::size_t at = 0; const Tile* tile : Board().GetWordTiles(Board().LevelModel->Words.at(word))) {
      if (!tile->IsLetterRevealed() && at < text.size()) letters += text[at];
      ++at;
    }
    return letters;
  };
  // Half of the time takes an answer from any level; otherwise it doubles a letter, as in CAAT for
  // CAT, or replaces one by another of the word, as in TAT. By chance the result can be the right
  // word, so callers check isFound() afterwards.
  const auto wrongWord = [&] {
    std::string wrong = answers[random.Range(0, answers.size())];
    if (random.Range(0, 2)) return wrong;
    wrong = word;
    const int at = random.Range(0, wrong.size());
    if (random.Range(0, 2)) return wrong.insert(at, 1, wrong[at]);
    wrong[at] = word[random.Range(0, word.size())];
    return wrong;
  };

  int refused = 0;
  for (int words = 0; words < 1000; ++words) {
    if (Board().RemainingWords() == 0) {
      Await("the win", [] { return Board().WinAnimationPlaying; });
      PlayOn();
      if (!HasBoard()) OpenLevel(10);
    }
    if (random.Range(0, 2)) TapAny({"Next"});  // does not wait for the letters that fly in
    // The condition also sets word, to the selected one, and holds once that word is still
    // unsolved.
    Await("the next clue", [&] { return !Board().IsWordAlreadyFound(word = Crossword().SelectedWord()); });
    for (Tile* tile : Board().GetWordTiles(Board().LevelModel->Words.at(word))) {
      // Opens tiles at random but always leaves one letter to be typed, since ShowLetter on the
      // last one would leave nothing to enter.
      if (random.Range(0, 2) && missing(word).size() > 1) tile->ShowLetter();
    }
    Frames();
    const std::string open = missing(word);
    story = word + " " + open + ":";

    // Who types fluently sees too late that a word is wrong; who types slowly stops at the first red letter. Fluent keys
    // come less than 0.3 s apart: after a longer pause the keyboard takes the rest of a wrong word for a new try.
    const bool typesWhole = random.Range(0, 2), isFluent = random.Range(0, 2);
    // Fluent keys follow after 0.05 to 0.26 s, slow ones after 0.30 to 0.99 s. The letters to type
    // are fixed at the start, so a free letter that lands meanwhile does not change them.
    const auto type = [&](const std::string& text) {
      const int before = failures();
      story += ' ';
      for (const char key : typesWhole ? text : missing(text)) {
        Pass(0.01 * (isFluent ? random.Range(5, 27) : random.Range(30, 100)));
        // Checked after the pause and before the key, so no letter spills over into the next clue
        // once the word is found.
        if (isFound() || (!isFluent && failures() > before)) break;
        Type(std::string(1, key));
        story += key;
      }
      // A pause of at least 0.3 s separates this attempt from the next, which the keyboard then
      // takes as a new try.
      if (!isFound()) Pass(0.01 * random.Range(30, 100));
    };
    for (int tries = random.Range(0, 3); tries > 0 && !isFound(); --tries) {
      const int before = failures();
      type(wrongWord());
      if (isFound()) break;
      // Without a failure the wrong letters are still standing, so they are removed with one
      // backspace for each letter of the word.
      if (failures() == before) {
        for (std::size_t letter = 0; letter < word.size(); ++letter) Type("<Backspace>");
        story += '<';
      } else if (isFluent && random.Range(0, 2)) {
        // After a refusal the selection may hold nothing but the letters that the board shows.
        // With 2 of 5 shown, 2 + 3 missing must give 5; a leftover letter would give 6.
        Pass(1.5);
        std::string shown = Board().Config.LetterSelector->GetCurrentSelectedWord();
        std::erase(shown, ' ');
        EXPECT_TRUE(isFound() || shown.size() + missing(word).size() == word.size())
            << "left letters behind: " << story;
      }
    }
    if (!isFound()) type(word);
    // One refusal of a right word is merely counted and shown at the end. The test fails when the
    // second try is refused too, unless the board changed in between.
    refused += !isFound();
    if (!isFound()) type(word);
    // A free letter that flies in meanwhile can take the place of one that was typed.
    EXPECT_TRUE(isFound() || missing(word) != open) << "refused twice: " << story;
    // Gives the word three more tries after a failure has been noted, so that the run can go on to
    // the next clue.
    for (int tries = 0; tries < 3 && !isFound(); ++tries) type(word);
  }
  Testing::ShowFigures(Engine::Format("{0} right words were refused once", refused));
}

// Sets the mode in the constructor, so it is in place before the test body loads anything.
class BoardModeTest : public BoardTest, public testing::WithParamInterface<const char*> {
 protected:
  BoardModeTest() { Options.Mode = GetParam(); }
};

TEST_P(BoardModeTest, TheFirstAndTheLargestLevelAreWonByTouches) {
  OpenLevel();
  Look(Options.Mode + "_first");
  WinLevel();
  PlayOn();
  EXPECT_EQ(Board().LevelModel->Level, 2);
  // Compares with all tiles of the board, so a single one that is hidden, overlapping or out of
  // line fails the test.
  EXPECT_EQ(VisibleTiles(), Board().LetterTiles().size());
  SolveWord(OpenWord());
  Pass(0.4);
  EXPECT_EQ(TextOf("Combo"), "") << "a level's first word follows no other";

  int largest = 1;
  for (int id = 2; id < Mode().MaxLevel(); ++id) {
    // Compares by area, so 10 by 8 beats 9 by 8. On a tie the earlier level stays, because the
    // comparison is strict.
    if (Level(id).Rows * Level(id).Columns > Level(largest).Rows * Level(largest).Columns) largest = id;
  }
  OpenLevel(largest);
  // Solves one word first, so the picture shows a started board and the win has to be completed
  // from there.
  SolveWord(OpenWord());
  Pass(2.5);
  Look(Options.Mode + "_largest");
  WinLevel();
  EXPECT_EQ(Mode().CurrentLevel(), largest + 1);
}

// The mode's name becomes part of the test's name. GoogleTest accepts only letters, digits and
// underscores there, so a mode with other characters would need converting.
INSTANTIATE_TEST_SUITE_P(Modes, BoardModeTest,
                         testing::Values("CROSSWORD_CROSSED", "VESSEN_THEME_WHEEL", "VESSEN_THEME_HINT_WHEEL",
                                         "CROSSED", "UNCROSSED", "QUARRICK"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
}  // namespace Zelkin
