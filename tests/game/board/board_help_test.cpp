/*
 * Drives a whole game board by taps, drags, key strokes and passing time, and checks what the
 * player would see: shown letters, typed cells, clue pictures, the hint arrow, praise, and the
 * wallet. A test picks its mode in Options before anything loads, opens a board by level number,
 * by a word on it or for its many words, and then acts on the shared Board(). Animations and
 * flying letters need time, so the waits between an action and its check are part of what is
 * tested. The keyboard tests also lean on helpers that select a word, show part of it and read its
 * cells back.
 */
#include <cstdlib>

#include "engine/draw/render/view.h"
#include "engine/files/resources.h"
#include "engine/input/input.h"
#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/economy/currency/currency_set.h"
#include "game/board/combo/combo_controller.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/controller/crossword_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/hints/hint_manager.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/board/timer/counter_component.h"
#include "game/model/config/game_config.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/time/date_utils.h"
#include "game/modes/board_modes.h"
#include "tests/support/game/player_test.h"

namespace Zelkin {
namespace {

class BoardHelpTest : public Testing::PlayerTest {
 protected:
  // The answer changes as soon as the word is found, so tests that need the same word later keep a
  // copy. With no word left, at(0) throws.
  static std::string OpenWord() { return Board().GetRemainingWordsToFind().at(0)->Word; }
  static Veltrane::CurrencySet& Wallet() { return *Veltrane::FindPlayerCurrency(); }
  static int ShownLetters() {
    return static_cast<int>(std::ranges::count_if(Board().LetterTiles(), &Tile::IsLetterRevealed));
  }
  // A path that matches nothing counts as not shown, so absence and inactivity read alike.
  bool IsShown(const std::string& path) { return TryFind(path) && Find(path).IsActive(); }
  /// Opens the keyboard board of quarrick.json that has this word.
  void OpenBoardOf(const std::string& word) {
    // The mode has to be set before Load().
    Options.Mode = "QUARRICK";
    Load();
    // The search climbs from level 1 with no upper bound, so the word must stand in one of the
    // levels of the replaced content.
    int level = 1;
    while (!dynamic_cast<BoardMode&>(Mode()).Levels()->GetLevel(level, 0)->Words.Find(word)) ++level;
    // The jump comes before Play(), so the board that opens is already the one with the word.
    Mode().CheatJumpLevel(level);
    Play();
  }
  /// Selects a clue that has a picture.
  void OpenPicture() {
    OpenBoardOf("NAPKIN");
    SelectWord("NAPKIN");
  }
  /// Selects a word, and shows its letters except for those that are '_' here.
  void SelectRow(const std::string& word, const std::string& shown) {
    SelectWord(word);
    const std::vector<Tile*> tiles = Board().GetWordTiles(Board().LevelModel->Words.at(word));
    // Only '_' has a meaning here; other characters are not compared with the tiles, which show
    // their own letters. For "L_AMA", tiles 0, 2, 3 and 4 are shown and tile 1 stays hidden. The
    // pattern must be as long as the word, as it is indexed by tile.
    for (std::size_t letter = 0; letter < tiles.size(); ++letter) {
      if (shown[letter] != '_') tiles[letter]->ShowLetter();
    }
  }
  /// What the selected word's cells show.
  static std::string Typed() {
    // The loop ends at the first index without a preview tile. Empty cells leave no trace in the
    // result, so it tells which letters stand there but not where: a Q in cell 0 and a hinted
    // letter in cell 1 read the same as in cells 0 and 4.
    std::string letters;
    const CrosswordWordController& view = *Board().Config.CrosswordWordController;
    for (int cell = 0; view.GetPreviewTileByIndex(cell); ++cell) letters += view.CheckPreviewTileIsActive(cell);
    return letters;
  }
  /// Drags the rows by the selected word; others may have scrolled out of view.
  void DragTheRows() {
    // The cast throws on a board of another kind, so this works for keyboard boards only. The drag
    // starts on the first tile of the selected word and goes 30 units along Y.
    const auto& board = dynamic_cast<CrosswordBoardController&>(Board());
    const Tile& tile = *board.GetWordTiles(board.LevelModel->Words.at(board.SelectedWord()))[0];
    const Engine::Vec2 place = Middle(tile.Host());
    Drag(place, place + Engine::Vec2{0, 30});
  }

  void SetUp() override {
    // Runs before any test loads, so the levels come from the test's own copy. The larger view is
    // used just when pictures are wanted.
    ReplaceContent("levels/quarrick.json", "tests/game/board/quarrick.json");
    if (!std::getenv("ZELKIN_PICTURES")) return;
    Options.Width = 540;
    Options.Height = 1200;
  }
};

TEST_F(BoardHelpTest, AHintIsPaidWithTheStockThenWithGoldAndOnlyWhenItActs) {
  OpenLevel(12);
  Pass(0.4);
  // One hint in stock and exactly the price of another in gold: the first tap takes the hint and
  // leaves 25 gold, the tap that finds nothing to show takes nothing, and the next one takes the
  // 25.
  Wallet().Assign({{"hint", 1}, {"gold", 25}});
  KeepPicture("hint_stock");
  Tap("Boosts/Hint");
  EXPECT_EQ(Wallet(), Veltrane::CurrencySet({"gold", 25}));
  EXPECT_EQ(ShownLetters(), 1);

  for (Tile* tile : Board().LetterTiles()) tile->MarkedForReveal = true;  // nothing is left to hint
  Tap("Boosts/Hint");
  EXPECT_EQ(Wallet()["gold"], 25);
  EXPECT_FALSE(Find<Engine::Image>("Boosts/Hint/Price/Coin").IsGreyed);
  // The marks are taken back so that the next tap finds letters to show and does charge.
  for (Tile* tile : Board().LetterTiles()) tile->MarkedForReveal = false;

  Tap("Boosts/Hint");
  EXPECT_TRUE(Wallet().IsEmpty());
  EXPECT_EQ(ShownLetters(), 2);
  Pass(0.3);
  KeepPicture("hint_broke");
  EXPECT_TRUE(Find<Engine::Image>("Boosts/Hint/Price/Coin").IsGreyed);
  // With neither stock nor gold, the tap shows no letter and leads to the shop instead.
  Tap("Boosts/Hint");
  Settle();
  EXPECT_EQ(ShownLetters(), 2);
  EXPECT_NE(Stack().find("ShopScreen"), std::string::npos) << Stack();
}

TEST_F(BoardHelpTest, AHintAndItsPriceBothOutlastAKill) {
  for (const auto& [mode, level] : {std::pair("CROSSWORD_CROSSED", 12), std::pair("QUARRICK", 2)}) {
    SCOPED_TRACE(mode);
    Options.Mode = mode;
    OpenLevel(level);
    Pass(0.4);
    Wallet().Assign({{"gold", 30}});
    Tap("Boosts/Hint");
    // The kill follows the tap at once, with no time passed, so the letter and its price must both
    // be stored by then: 30 - 25 = 5 gold, and one letter. Were just one of them kept, the player
    // would lose the gold or get the letter for nothing.
    KillAndLoad();
    EXPECT_EQ(Wallet()["gold"], 5);
    Play();
    EXPECT_EQ(ShownLetters(), 1);
  }
}

// Designers correct texts at any time, and earlier versions had keys in their place.
TEST_F(BoardHelpTest, ABoardInProgressIsKnownByWhatIsNoText) {
  OpenBoardOf("AIRPORT");
  // The number is pinned, so any change in how the hash of this board is derived shows up here.
  EXPECT_EQ(Board().LevelModel->LevelHash, 184557290);
}

TEST_F(BoardHelpTest, ACluesBigPictureGivesWayToADragAndToTheSettings) {
  OpenPicture();
  // Time passes before each look, so that the picture has finished coming or going.
  const auto isPictureShown = [&] {
    Pass(0.4);
    return IsShown("Clue/BigPicture");
  };
  EXPECT_TRUE(isPictureShown());
  DragTheRows();
  EXPECT_FALSE(isPictureShown());
  Tap("Clue/Panel/Thumbnail");
  EXPECT_TRUE(isPictureShown());
  Tap("top_bar/Column/Bar/Buttons/Settings");
  EXPECT_FALSE(isPictureShown());
}

TEST_F(BoardHelpTest, AClueWhosePictureCannotBeHadShowsAnIconWithoutASpinner) {
  OpenBoardOf("NAPKIN");
  // The name is changed before the word is selected, so that the selection asks for a picture that
  // cannot be loaded.
  Board().LevelModel->Words.Find("NAPKIN")->Picture = "nobody";
  SelectWord("NAPKIN");
  Pass(1);
  EXPECT_FALSE(TakeProblems().empty());
  for (const char* picture : {"Thumbnail/Picture", "BigPicture/Picture"}) {
    // Both places for the picture, small and big, must still show something, and the spinner must
    // not go on turning for a picture that will never come.
    EXPECT_GT(Visibility(Find<Engine::Image>(picture)), 0) << picture;
    EXPECT_FALSE(IsShown(std::string(picture) + "/Spinner(Clone)"));
  }
}

TEST_F(BoardHelpTest, ACounterWritesDaysInWordsAndLessAsAClock) {
  OpenLevel();
  auto& counter = *Board().BoardSceneController.Host().GetComponentInChildren<CounterComponent>(true);
  const auto text = [&](int seconds, CounterComponent::DisplayType type) {
    // The counter is given an end time and not a duration, so the text depends on the clock at the
    // moment of reading.
    counter.SetUp(static_cast<double>(DateUtils::NowServerTimestamp() + seconds), true, type);
    return counter.Host().GetComponentInChildren<Engine::Label>(true)->Text();
  };
  using enum CounterComponent::DisplayType;
  // This is 1 day, 2 hours, 5 minutes and 30 seconds. The odd 30 seconds keep the value in the
  // middle of a minute, so a tick either way leaves the minutes at 5.
  constexpr int kLong = 26 * 3600 + 330;  // a second more or less does not show
  EXPECT_EQ(text(kLong, SHORT), "1 day 2 hours");
  EXPECT_EQ(text(kLong, OFFERS), "1 day 2 hours 5 minutes");
  EXPECT_EQ(text(5 * 3600 + 330, WITH_TYPES), "5 hours 5 minutes");
  // The clock form does not split off days, so 26 hours stay 26. The seconds are left out of the
  // comparison because they may tick.
  EXPECT_TRUE(text(kLong, FULL).starts_with("26:05:"));
  EXPECT_TRUE(text(2430, SHORT).starts_with("40:"));
}

TEST_F(BoardHelpTest, TheHintComesWithTheSecondLevelAndAnArrowPointsAtItAfterWrongWords) {
  OpenLevel();
  Pass(0.4);
  EXPECT_FALSE(IsShown("Boosts/Hint"));
  WinLevel();
  PlayOn();
  Pass(0.4);
  EXPECT_TRUE(IsShown("Boosts/Hint"));

  HintManager& hints = *Board().HintManager;
  EXPECT_EQ(hints.LockCount(), 0);
  const auto arrow = [this] { return Visibility(Find("HintArrow").Transform().Child(0).Host()); };
  const auto lookAtTheSettings = [&] {
    Tap("top_bar/Column/Bar/Buttons/Settings");
    Settle();
    Type("<Escape>");
    Settle();
  };
  // Three ways to make the arrow go: waiting, opening and closing the settings, and finding a
  // word. The word is looked up when the step runs, not when the list is built.
  const std::function<void()> ends[] = {[&] { Pass(4.5); }, lookAtTheSettings, [&] { SolveWord(OpenWord()); }};
  for (const auto& end : ends) {
    // The state is checked before each wrong word, so the arrow must come with the fourth and not
    // sooner. Since this is repeated after each ending, the count has to start again from zero
    // there.
    for (int failure = 0; failure < 4; ++failure) {
      EXPECT_EQ(hints.CurrentState(), HintManager::State::ACTIVATING);
      SpellWrongWord();
    }
    EXPECT_EQ(hints.CurrentState(), HintManager::State::ACTIVE);
    Pass(0.6);
    KeepPicture("hint_arrow");
    EXPECT_GT(arrow(), 0.9f);
    end();
    Pass(0.4);
    EXPECT_EQ(hints.CurrentState(), HintManager::State::ACTIVATING);
    // The arrow must be gone entirely, not just faded, before the next round begins.
    EXPECT_EQ(arrow(), 0);
  }
}

TEST_F(BoardHelpTest, LettersFlyIntoOtherWordsAndASecondWordInARowIsPraised) {
  OpenLevelOfManyWords();
  const std::string first = OpenWord();
  SolveWord(first);
  Await(
      "a flying letter", [&] { return Find("RevealFx").Transform().ChildCount() > 0; }, 2);
  Pass(0.3);
  KeepPicture("letters_fly");
  // Letters still in flight do not count: for now just the solved word's own letters are shown,
  // and the number rises once the others land.
  EXPECT_EQ(ShownLetters(), std::ssize(first));
  Pass(1);
  EXPECT_GT(ShownLetters(), std::ssize(first));
  // One word earns no praise; the next one found straight after it does. The praise is up 0.35
  // seconds after that word and gone 1.2 seconds later.
  EXPECT_FALSE(IsShown("Praise/Good"));

  SolveWord(OpenWord());
  Pass(0.35);
  KeepPicture("praise");
  EXPECT_TRUE(IsShown("Praise/Good"));
  Pass(1.2);
  EXPECT_FALSE(IsShown("Praise/Good"));
}

TEST_F(BoardHelpTest, ALetterWhoseRowScrollsOnMeanwhileBurstsInItsTile) {
  OpenBoardOf("NAPKIN");
  SolveWord("AIRPORT");
  Await(
      "a flying letter", [&] { return Find("RevealFx").Transform().ChildCount() > 0; }, 2);
  // The selection moves the rows while the letter is in the air, so the spot it set out for is no
  // longer where its tile is.
  SelectWord("NAPKIN");
  const Engine::Transform* burst = nullptr;
  Await("its arrival", [&] {
    for (const Tile* tile : Board().LetterTiles()) {
      if (tile->FxContainer->ChildCount() > 0) burst = &tile->FxContainer->Child(0);
    }
    return burst;
  });
  // Measured against its own container, the burst must sit in the middle of the tile, wherever the
  // row has scrolled to.
  EXPECT_LT((burst->Position() - burst->Parent()->Position()).Length(), 0.01f);
}

TEST_F(BoardHelpTest, PowerUpsFlyTheirLettersInAndTheChoiceOfATileCanBeCancelled) {
  OpenLevelOfManyWords();
  // The power-ups are switched on by hand, and given two frames before the first tap.
  Find("Controls").Transform().Find("PowerUps")->Host().SetActive(true);
  Frames(2);
  const Veltrane::CurrencySet before = Wallet();
  Tap("PowerUps/Hint");
  Tap("PowerUps/Hint");  // switched off until the letter has arrived
  Pass(0.4);
  KeepPicture("power_up_flight");
  Pass(0.6);
  // Two taps but one letter, as the second tap met a button that was switched off.
  EXPECT_EQ(ShownLetters(), 1);

  // The button is a toggle: the first tap takes the input away from the board to wait for a tile,
  // the second gives it back.
  Tap("PowerUps/Select");
  EXPECT_FALSE(Board().TakesInput());
  Tap("PowerUps/Select");
  EXPECT_TRUE(Board().TakesInput());

  Tap("PowerUps/Select");
  Pass(0.3);
  KeepPicture("power_up_select");
  // The view changes size while a tile is being chosen. The chosen tile must therefore end at the
  // size that the generator has now, and back in its usual layer, not at what was noted when the
  // choice began.
  Engine::View::Get().Resize(200, 480);
  Frames(3);
  Tile& chosen = *Board().LetterTiles().back();
  Tap(Middle(chosen.Host()));
  Pass(1);
  EXPECT_TRUE(chosen.IsLetterRevealed());
  EXPECT_EQ(chosen.RectTransform().Size(), Board().BoardGenerator.FinalSize);
  EXPECT_EQ(chosen.Transform().Parent(), Board().Config.TilesBackLayer.Get());

  Tap("PowerUps/SuperHint");
  Pass(1.2);
  // One letter came from the hint and one from the chosen tile, so 5 means that this power-up adds
  // three. The wallet is unchanged after all of them.
  EXPECT_EQ(ShownLetters(), 5);
  EXPECT_EQ(Wallet(), before);

  // Without the prefab there is nothing to fly, so the letter has to show in the same tap; no time
  // passes before the check.
  Board().Config.TravelingLetterHintPrefab = nullptr;
  for (const int shown : {6, 7}) {
    Tap("PowerUps/Hint");
    EXPECT_EQ(ShownLetters(), shown) << "at once";
  }
  // The level is replayed in the middle of a choice, and the blocker of that choice must not
  // remain over the new board.
  Tap("PowerUps/Select");
  Board().BoardSceneController.ReplayCurrentLevel();
  AwaitBoard();
  EXPECT_FALSE(IsShown("Board/Blocker"));
}

TEST_F(BoardHelpTest, ADesignersBoardCanSwapTheBoostsForPowerUpsAndLeaveItsOverlaysOn) {
  Load();
  // The loaded screen itself is edited, between Load() and Play(), so that the board which opens
  // is built from the changed layout.
  const auto screen = Engine::Resources::Get().Load<Engine::SceneObject>("WheelBoard/BoardMainCrossword");
  const auto set = [&](const char* part, bool isActive) { screen->Transform().Find(part)->Host().SetActive(isActive); };
  for (const char* part : {"Column/Controls/PowerUps", "Column/Board/Blocker", "Column/Banner"}) set(part, true);
  set("Column/Controls/Boosts", false);
  Play();
  EXPECT_FALSE(IsShown("Board/Blocker"));
  EXPECT_FALSE(IsShown("Column/Banner"));

  for (int failure = 0; failure < 4; ++failure) SpellWrongWord();
  Frames();
  const Engine::Transform& arrow = Find("HintArrow").Transform().Child(0);
  // With the boosts off, the arrow has to point at the hint button of the power-ups, to within one
  // unit.
  EXPECT_LT((Middle(arrow.Host()) - Middle("PowerUps/Hint")).Length(), 1);
}

TEST_F(BoardHelpTest, ThePreviewFollowsTheFingerAndAComboDoesNotHoldTheLevelEndBack) {
  Options.Mode = "CROSSED";
  OpenLevelOfManyWords();
  EXPECT_FALSE(IsShown("Combo/Points"));
  // A hidden bubble reads as empty, whatever its label still holds.
  const auto preview = [&] { return IsShown("Preview/Bubble") ? Find<Engine::Label>("Bubble/Word").Text() : ""; };
  const Engine::Vec2 finger = Trace(OpenWord().substr(0, 2));
  EXPECT_EQ(preview(), OpenWord().substr(0, 2));
  KeepPicture("preview");
  // Two letters of an open word make a wrong word. It is still in the preview after 0.1 seconds
  // and gone after 0.4.
  Release(finger);
  Pass(0.1);
  EXPECT_NE(preview(), "") << "a wrong word shakes before it goes";
  KeepPicture("preview_wrong");
  Pass(0.3);
  EXPECT_EQ(preview(), "");

  SolveWord(OpenWord());
  SolveWord(OpenWord());
  EXPECT_TRUE(Engine::Sounds::Get().IsPlaying("sfx_combo_01"));
  Pass(0.65);
  KeepPicture("combo");
  EXPECT_TRUE(Board().Config.ComboController->IsAnimating());
  // The wrong word breaks the row, so the right one after it must not go on to the second combo
  // sound.
  SpellWrongWord();
  SolveWord(OpenWord());
  EXPECT_FALSE(Engine::Sounds::Get().IsPlaying("sfx_combo_02"));
  const int level = Mode().CurrentLevel();
  WinLevel();
  PlayOn();  // a time-out would be logged
  EXPECT_EQ(Mode().CurrentLevel(), level + 1);
}

TEST_F(BoardHelpTest, ALetterThatCompletesAWordLeavesTheOneBeingTracedInThePreview) {
  Options.Mode = "CROSSED";
  OpenLevelOfManyWords();
  Find("Controls").Transform().Find("PowerUps")->Host().SetActive(true);
  Frames(2);
  // Both words are copied now, since the list of remaining words shrinks once the first is
  // completed.
  const std::string word = OpenWord(), traced = Board().GetRemainingWordsToFind()[1]->Word.substr(0, 2);
  const std::vector<Tile*> tiles = Board().GetWordTiles(Board().LevelModel->Words.at(word));
  for (Tile* tile : tiles) {
    if (tile != tiles.back()) tile->ShowLetter();
  }
  Tap("PowerUps/Select");
  Pass(0.3);
  // One tile is missing, so its letter completes the word on landing. The trace begins while it
  // flies; were it to start later, the completion could not disturb the preview.
  Tap(Middle(tiles.back()->Host()));
  Trace(traced);
  EXPECT_FALSE(Board().IsWordAlreadyFound(word)) << "its letter flies";
  Pass(1.5);
  EXPECT_TRUE(Board().IsWordAlreadyFound(word));
  EXPECT_EQ(TextOf("Bubble/Word"), traced);
}

TEST_F(BoardHelpTest, AWordTutorialTakesOnlyItsWordAndThenLetsGo) {
  for (const char* mode : {"CROSSED", "UNCROSSED"}) {
    SCOPED_TRACE(mode);
    Options.Mode = mode;
    OpenLevelOfManyWords();
    Board().BoardSceneController.OnUnCrossed_CrossedTutorialStarted();
    const std::string asked = Board().Config.LetterSelector->CorrectWordTutorial;
    // The same word is tried twice: during the tutorial it must not count and the hand must stay,
    // and after the asked word it must be accepted.
    const std::string other = Board().GetRemainingWordsToFind()[1]->Word;
    Pass(0.5);
    KeepPicture("tutorial_hand");
    Spell(other);
    EXPECT_TRUE(Board().WordsFound.empty());
    EXPECT_TRUE(IsShown("Wrapper/Hand"));

    SolveWord(asked);
    Pass(1);
    EXPECT_FALSE(IsShown("Wrapper/Hand"));
    SolveWord(other);
  }
}

TEST_F(BoardHelpTest, ACluesPictureMakesWayForADragOnTheRowsAndComesBackOnATap) {
  OpenPicture();
  Pass(1);
  EXPECT_TRUE(IsShown("Clue/BigPicture"));
  DragTheRows();
  Pass(1);
  EXPECT_FALSE(IsShown("Clue/BigPicture"));
  // No time passes after this tap: the picture has to be active at once.
  Tap("Clue/Panel/Thumbnail");
  EXPECT_TRUE(IsShown("Clue/BigPicture"));
}

TEST_F(BoardHelpTest, OnTheKeyboardATapKeepsWhatWasTypedAndTheNextClueCanBeChosenAtOnce) {
  OpenBoardOf("AIRPORT");
  EXPECT_FALSE(IsShown("Clue/BigPicture"));
  const auto& board = dynamic_cast<CrosswordBoardController&>(Board());
  // The selected word is looked up at each tap, so this follows the selection when it moves on.
  const auto tapLetter = [&](int letter) {
    Tap(Middle(Board().GetWordTiles(Board().LevelModel->Words.at(board.SelectedWord()))[letter]->Host()));
  };
  const std::string first = OpenWord();
  // Q and X fill cells 0 and 1. The tap on cell 0 erases nothing and just moves the cursor there,
  // so Z replaces Q and the cells read ZX.
  Type("qx");
  tapLetter(0);
  EXPECT_EQ(Typed(), "QX");
  Type("z");
  EXPECT_EQ(Typed(), "ZX") << "the cursor goes where the player taps";
  for (int letter = 0; letter < 2; ++letter) Type("<Backspace>");
  Type(Engine::ToLower(first));
  ASSERT_TRUE(Board().IsWordAlreadyFound(first)) << Typed();

  const std::string second = OpenWord();
  // This key falls between two clues. It must be dropped, or it would turn up as the first letter
  // of the next word.
  Type("q");  // the next clue is not in view yet
  Tap("Clue/Panel/Next");
  EXPECT_EQ(board.SelectedWord(), second);
  EXPECT_EQ(Typed(), "");
  Type(Engine::ToLower(second));
  EXPECT_TRUE(Board().IsWordAlreadyFound(second));
  Wallet().Set("hint", 1);
  // Again straight after a found word: the hint must go to the next open word, select it and show
  // its first letter there.
  Tap("Boosts/Hint");
  EXPECT_EQ(board.SelectedWord(), OpenWord());
  EXPECT_EQ(Typed(), OpenWord().substr(0, 1));
}

TEST_F(BoardHelpTest, OnTheKeyboardThePlayerGoesOnWhileAWrongWordTurnsRed) {
  OpenBoardOf("AIRPORT");
  Wallet().Set("hint", 1);
  const std::string word = OpenWord();
  // Each move is made while a wrong word is still red, with what the cells must show right after
  // it. The hint comes last because its letter stays for good and would change the other rounds.
  const std::pair<std::string, std::function<void()>> moves[] = {
      {"X", [&] { Type("x"); }},
      {"", [&] { Type("<Backspace>"); }},
      {"X",
       [&] {
         Tap(Middle(Board().GetWordTiles(Board().LevelModel->Words.at(word))[2]->Host()));
         Type("x");
         EXPECT_EQ(Board().Config.CrosswordWordController->Cursor(), 3);
       }},
      {word.substr(0, 1), [&] { Tap("Boosts/Hint"); }}};
  int failures = 0;
  for (const auto& [expected, move] : moves) {
    Type(std::string(word.size(), 'q'));
    Pass(0.05);
    Type("q");  // the last key was pressed twice
    Pass(0.3);
    move();
    EXPECT_EQ(Typed(), expected);
    // Counts up by exactly one a round, so neither the surplus Q nor the move itself may be taken
    // for another wrong word.
    EXPECT_EQ(Board().Config.LetterSelector->FailedSelectedLetterCount, ++failures);
    // Once the red has passed, its clean-up must not wipe what the player typed in the meantime.
    Pass(1);
    EXPECT_EQ(Typed(), expected);
    for (std::size_t letter = 0; letter < word.size(); ++letter) Type("<Backspace>");
  }
  // The hint has given the first letter, and backspaces do not remove it, so typing the rest is
  // enough.
  Type(Engine::ToLower(word.substr(1)));
  EXPECT_TRUE(Board().IsWordAlreadyFound(word));
}

TEST_F(BoardHelpTest, ALetterThatComesWhileThePlayerTypesIsSteppedOverAndCanCompleteTheWord) {
  OpenBoardOf("AIRPORT");
  const std::string word = OpenWord();
  const auto reveal = [tiles = Board().GetWordTiles(Board().LevelModel->Words.at(word))](std::size_t letter) {
    tiles.at(letter)->ShowLetter();
  };
  reveal(0);
  Frames();
  EXPECT_EQ(Board().Config.CrosswordWordController->Cursor(), 1);
  // Types everything between the first and last letters: for seven letters, substr(1, 5) fills
  // cells 1 to 5. The reveal of cell 6 then has to complete the word without a key.
  Type(Engine::ToLower(word.substr(1, word.size() - 2)));
  reveal(word.size() - 1);
  Frames();
  EXPECT_TRUE(Board().IsWordAlreadyFound(word));
}

TEST_F(BoardHelpTest, AKeyWhoseLetterFliesInJustBeforeItIsNotTypedIntoTheNextCell) {
  OpenBoardOf("ROOT");
  // The word is spelled without waiting for it to settle, as the test needs its letters still on
  // their way to other words.
  Spell(OpenWord());
  std::vector<const WordData*> words = Board().GetRemainingWordsToFind();
  // Keeps the words that have a letter on its way but not to their last tile, so that the final
  // key is not made needless by a flight. If none is left, at(0) below throws.
  std::erase_if(words, [](const WordData* word) {
    const std::vector<Tile*> tiles = Board().GetWordTiles(*word);
    return tiles.back()->AwaitsLetter || std::ranges::none_of(tiles, &Tile::AwaitsLetter);
  });
  SelectWord(words.at(0)->Word);
  for (const Tile* tile : Board().GetWordTiles(*words[0])) {
    // The key is pressed just after its letter has landed. It must be swallowed by that cell; in
    // the next one it would make the word wrong.
    Await("the free letter", [&] { return !tile->AwaitsLetter; });
    Type(Engine::ToLower(tile->Letter()));
  }
  EXPECT_TRUE(Board().IsWordAlreadyFound(words[0]->Word)) << BoardText();
}

TEST_F(BoardHelpTest, OnTheKeyboardTheWholeWordCountsAsWellAsItsMissingLetters) {
  // Shown letters may be typed again or skipped. In the AWAKE case, Q and W fill cells 0 and 1,
  // the tap returns to cell 0, Z replaces Q and is erased, and A takes its place; the cursor then
  // steps over the W, so A, K and E fill cells 2 to 4. NAPLIN counts as one failure, and the long
  // pause lets it clear.
  const struct {
    const char *Word, *Shown, *Keys;  // '<' is Backspace, '?' a hint, '~' a long pause, a digit a tap on that cell
    int Failures;
  } cases[] = {{"AIRPORT", "__RPOR_", "AIRPORT", 0},
               {"NAPKIN", "_AP_IN", "NAPLIN~NAPKIN", 1},
               {"AWAKE", "_____", "QW0Z<AAKE", 0},
               {"NEPHEW", "N__H_W", "NE?PHEW", 0}};
  for (const auto& [word, shown, keys, failures] : cases) {
    SCOPED_TRACE(std::string(shown) + " " + keys);
    OpenBoardOf(word);
    SelectRow(word, shown);
    Wallet().Set("hint", 1);
    for (const char key : std::string(keys)) {
      Pass(key == '~' ? 1.1 : 0.16);
      if (std::isdigit(key)) {
        Tap(Middle(Board().GetWordTiles(Board().LevelModel->Words.at(word))[key - '0']->Host()));
      } else if (key == '?') {
        Tap("Boosts/Hint");
      } else if (key != '~') {
        Type(key == '<' ? "<Backspace>" : std::string(1, key));
      }
    }
    EXPECT_TRUE(Board().IsWordAlreadyFound(word));
    EXPECT_EQ(Board().Config.LetterSelector->FailedSelectedLetterCount, failures);
  }
}

TEST_F(BoardHelpTest, OnTheKeyboardWhoTypesAFoundWordToItsEndLeavesNothingInTheNext) {
  OpenBoardOf("LLAMA");
  Type(OpenWord());
  SelectRow("LLAMA", "L_AMA");
  // The first L fills the only gap and completes the word. The player types on to LLAMA's end, and
  // the selection must stay on a found word for all five keys, or the rest would land in the next
  // clue.
  for (const char key : std::string("LLAMA")) {
    Type(std::string(1, key));
    EXPECT_TRUE(Board().IsWordAlreadyFound(dynamic_cast<CrosswordBoardController&>(Board()).SelectedWord())) << key;
    Pass(0.45);
  }
}

TEST_F(BoardHelpTest, OnTheKeyboardAHeldLetterIsTypedOnceAndBackspaceRepeats) {
  OpenBoardOf("AIRPORT");
  const auto hold = [&](const std::string& key, const std::string& text) {
    // Three reports of the key going down without a release are what a held key sends. A letter
    // must count once, while the three backspaces clear both Q and X.
    for (int report = 0; report < 3; ++report) {
      Engine::Input::Get().KeyDown(key);
      Engine::Input::Get().Type(text);
      Frames();
    }
    Engine::Input::Get().KeyUp(key);
    Frames();
    return Typed();
  };
  hold("Q", "q");
  EXPECT_EQ(hold("X", "x"), "QX");
  EXPECT_EQ(hold("Backspace", ""), "");
}

TEST_F(BoardHelpTest, TheKeyboardTypesAroundShownLettersAndSubmitsAFullWord) {
  OpenBoardOf("AIRPORT");
  Pass(0.4);
  if (std::getenv("ZELKIN_PICTURES")) KeepAtAllSizes("keyboard");
  const std::string word = OpenWord();
  Tap("Keyboard/Top/Q");
  // Q occupies cell 0, so the hint goes to cell 1.
  Wallet().Set("hint", 1);
  Tap("Boosts/Hint");
  EXPECT_EQ(Typed(), std::string("Q") + word[1]);
  const auto looksTyped = [](int cell) {
    const Tile& tile = *Board().Config.CrosswordWordController->GetPreviewTileByIndex(cell);
    return tile.Transform().Find("Selected")->Host().IsActive();
  };
  EXPECT_TRUE(looksTyped(0));
  EXPECT_FALSE(looksTyped(1)) << "it was given";
  // The cursor is past the given letter, which cannot be erased, so the backspace steps over it
  // and removes the Q.
  Tap("Keyboard/Bottom/backspace");  // over the hinted letter
  EXPECT_EQ(Typed(), word.substr(1, 1));

  Press(Middle("Keyboard/Top/Q"));
  KeepPicture("keyboard_pressed");
  Release(Middle("Keyboard/Top/Q"));
  // For seven letters, one is given and the Q just pressed is another, so five of these ten keys
  // fill the word and five are left over. They must not start a second wrong word.
  Type(std::string(word.size() + 3, 'q'));  // the surplus meets a busy view
  EXPECT_EQ(Board().Config.LetterSelector->FailedSelectedLetterCount, 1);
  Pass(1);
  EXPECT_EQ(Typed(), word.substr(1, 1));

  WinLevel();
  PlayOn();
  SolveWord(OpenWord());
}

}  // namespace
}  // namespace Zelkin
