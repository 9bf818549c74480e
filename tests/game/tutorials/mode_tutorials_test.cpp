/*
 * Plays through tutorials as a simulated new player and checks which lessons appear, in which
 * order, how often, and what remains after a kill, a popup or a visit home. Pupil wraps a player
 * fixture with tutorials switched on and adds waits for a text, for the hand and for the end of
 * all traces; the board, heap and search fixtures build on it. A typical test opens a level,
 * awaits a lesson, does what is shown and then expects no traces. Tests that need a later lesson
 * load the game first, then end the earlier ones with ForceComplete. The last suites use bots
 * instead, to check rules shared by all modes.
 */
#include "engine/draw/picture.h"
#include "engine/draw/render/view.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/loading/loading_manager.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/board/controller/crossword_board_controller.h"
#include "game/board/keyboard/key_button.h"
#include "game/board/keyboard/text_keyboard.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/board/wheel/letter_selector.h"
#include "game/features/prizewheel/popup/spinning_wheel_popup_controller.h"
#include "game/model/config/game_config.h"
#include "game/model/config/key_constants.h"
#include "game/model/modes/game_mode.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/ui/hud/game_hud_controller.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "game/wordstack/screen/ws_game_view_model_base.h"
#include "game/wordstack/screen/ws_screen_controller_base.h"
#include "tests/game/tutorials/tutorial_test.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

using Testing::Tutorials;
using Testing::TutorialTraces;
using Testing::TutorialWords;

/// A new player who does what hand and arrow show.
template <class Player>
class Pupil : public Player {
 protected:
  // Set in the constructor so that it holds before a test body first loads the game.
  Pupil() { this->ShowsTutorials = true; }

  // Matches a substring, so other text may surround the part. An empty part matches at once, even
  // with no tutorial shown, so a word read from the game has to be set before it is passed in.
  void AwaitWords(const std::string& part) {
    this->Await(
        "a tutorial that says " + part, [&] { return TutorialWords().find(part) != std::string::npos; }, 8);
  }
  /// By the key of its text.
  void AwaitLesson(const std::string& key) { AwaitWords(this->Localized(key)); }
  void AwaitHand() {
    this->Await(
        "the hand", [] { return Engine::Scenes::Get().FindComponent<GUITutorialHandController>(); }, 5);
  }
  // Succeeds at once if nothing has appeared yet, so it proves an end only after a lesson has been
  // awaited. On failure the remaining traces are printed and the test goes on.
  void AwaitNoTutorial() {
    EXPECT_TRUE(this->PassUntil([] { return TutorialTraces().empty(); }, 4)) << TutorialTraces();
  }
  // Takes pictures only if the environment variable is set; otherwise it returns before passing
  // time, so runs with pictures last longer in game time. In CROSSED the step "second_word" is
  // kept as "tutorial_CROSSED_second_word".
  void Look(const std::string& step) {
    if (!std::getenv("ZELKIN_PICTURES")) return;
    this->Pass(0.7);
    this->KeepAtAllSizes("tutorial_" + this->Options.Mode + "_" + step);
  }

  /// Neither the top bar nor the back key leads out of a step.
  void Fumble() {
    const std::string screens = this->Stack();
    this->Tap("Bar/Buttons/Settings");
    this->Type("<Escape>");
    this->Settle();
    // Exactly one problem for two attempts: other tests here get one from Escape alone, so the tap
    // on the settings button has to be swallowed without any.
    EXPECT_EQ(this->TakeProblems().size(), 1u);
    EXPECT_EQ(this->Stack(), screens);
    EXPECT_TRUE(Tutorials().HasActive());
  }

  // Reads the target anew for each tap, after a few frames in which the arrow can move on. value()
  // insists on a target, so this must not be called while no arrow is shown.
  void TapWhereTheArrowPoints() {
    this->Frames(3);
    this->Tap(this->ArrowTarget().value());
  }

  // Follows a boost's lesson to its end and checks that the lesson counts as done no later than
  // the payment is seen. Needs a loaded game in which the lesson is due and the boost changes the
  // player's currency.
  void UseTheBoost(const std::string& boost) {
    AwaitLesson("tutorial_" + boost);
    Look(boost);
    const Veltrane::CurrencySet before = this->Model().Currency;
    std::optional<bool> isLearned;  // as soon as the boost is spent
    // Runs in the Save phase and records only the first one in which the currency differs from the
    // start. Once isLearned has a value, later frames cannot turn a late completion into a pass.
    const Engine::Action watch = [&] {
      if (!isLearned && !(this->Model().Currency == before)) isLearned = !Tutorials().HasActive();
    };
    // The watcher refers to locals of this method, so it has to be removed below before they go
    // out of scope.
    this->Loop->During(Engine::Phase::Save) += watch;
    TapWhereTheArrowPoints();
    AwaitNoTutorial();
    this->Loop->During(Engine::Phase::Save) -= watch;
    // If the currency never changed, isLearned is still empty, and that fails here as well.
    EXPECT_EQ(isLearned, true) << "after a kill between the two it would be taught again, and cost coins";
    this->Pass(1.5);
  }
};

class BoardTutorialTest : public Pupil<Testing::PlayerTest>, public testing::WithParamInterface<const char*> {
 protected:
  BoardTutorialTest() { Options.Mode = GetParam(); }

  // Read from the current board on each call, since the word differs from step to step. Callers
  // wait for the step to begin before they ask.
  static std::string TaughtWord() { return Board().BoardSceneController.LetterSelector().CorrectWordTutorial; }

  // QUARRICK is recognised by its text alone. In the other modes the hand comes first, because
  // TaughtWord() is evaluated once, when AwaitWords is called, and not again while waiting.
  void AwaitFirstStep() {
    if (Options.Mode == "QUARRICK") return AwaitLesson("tutorial_type_word");
    AwaitHand();
    AwaitWords(TaughtWord());
  }

  // Solves the first word, then takes the branch of the mode: CROSSED teaches a second word,
  // boards with a crossword word controller teach choosing a clue, and the rest are done. All end
  // without traces.
  void FollowTheIntroduction() {
    AwaitFirstStep();
    Look("first_word");
    if (Options.Mode == "QUARRICK") {
      // Copied before typing, as the selection may move once the word is solved. The arrow is
      // followed key by key, so a word of five letters takes five taps.
      const std::string word = dynamic_cast<CrosswordBoardController&>(Board()).SelectedWord();
      for (std::size_t key = 0; key < word.size(); ++key) TapWhereTheArrowPoints();
      EXPECT_TRUE(Board().IsWordAlreadyFound(word));
    } else {
      Spell(TaughtWord());
    }
    if (Options.Mode == "CROSSED") {
      // Without this wait, the hand and word of the first step could still satisfy AwaitFirstStep,
      // and the old word would be spelled again.
      Await("the second word", [] { return Tutorials().HasCompletedTutorial("CrossedTutorial"); });
      AwaitFirstStep();
      Look("second_word");
      Spell(TaughtWord());
    } else if (Board().BoardSceneController.CrosswordWordController()) {
      AwaitLesson("tutorial_next_clue");
      Look("clue");
      // The selection is read only when the board is ready, so that the comparison below sees the
      // change made by the tap and not one left over from the solved word.
      AwaitBoard();
      const std::string selected = dynamic_cast<CrosswordBoardController&>(Board()).SelectedWord();
      TapWhereTheArrowPoints();
      // With a single word left there is no other clue to move to, so a change is demanded only
      // from two words up.
      if (Board().RemainingWords() > 1) {
        EXPECT_NE(dynamic_cast<CrosswordBoardController&>(Board()).SelectedWord(), selected);
      }
    }
    AwaitNoTutorial();
  }
};

TEST_P(BoardTutorialTest, AFumblingPlayerIsTaughtTheFirstWordAndTheHintOnce) {
  Load();
  Settle();
  Tap("home/Column/Play");
  Await("the tutorial", [] { return !TutorialWords().empty(); });
  EXPECT_TRUE(Board().TakesInput()) << "it waits for the board";
  const std::string words = TutorialWords();
  AwaitFirstStep();
  EXPECT_EQ(TutorialWords(), words) << "it says so once";
  // Killed in the middle of the first step: the lesson has to begin again after the restart.
  KillAndLoad();
  int finishes = 0;
  // Subscribed after the restart, so that the counter hangs on the game now running. It must read
  // exactly 1 once the hint has been taught.
  Veltrane::Services::Get().Resolve<Veltrane::IAppEvents>()->MainTutorialFinished().Add([&] { ++finishes; });
  Play();
  AwaitFirstStep();
  Fumble();
  // The wrong word must not end the step, since FollowTheIntroduction begins by awaiting it again.
  if (Options.Mode != "QUARRICK") {
    SpellWrongWord();
    Pass(1);
  }
  FollowTheIntroduction();
  WinLevel();
  PlayOn();
  UseTheBoost("hint");
  EXPECT_TRUE(Board().BoardHasAnyUserLettersRevealed());
  EXPECT_EQ(finishes, 1);
  WinLevel();

  // A further level, after word and hint were learned, must show nothing; the pause gives an
  // unwanted lesson time to appear.
  OpenLevel();
  Pass(1.5);
  EXPECT_EQ(TutorialTraces(), "");
}

// The mode doubles as the test's name suffix, for which GoogleTest accepts only letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(Modes, BoardTutorialTest,
                         testing::Values("CROSSWORD_CROSSED", "VESSEN_THEME_WHEEL", "VESSEN_THEME_HINT_WHEEL",
                                         "QUARRICK", "CROSSED", "UNCROSSED"),
                         [](const auto& mode) { return mode.param; });

using WheelTutorialTest = Pupil<Testing::PlayerTest>;

// Solving a word by cheat while the first step waits has to finish the second step too, though
// that one was never played.
TEST_F(WheelTutorialTest, AnotherWordInTheFirstStepCompletesBothWordTutorials) {
  Options.Mode = "CROSSED";
  OpenLevel();
  AwaitHand();
  Board().BoardSceneController.CheatSolveOneWord();
  AwaitNoTutorial();
  EXPECT_TRUE(Tutorials().HasCompletedTutorial("CrossedTutorial"));
  EXPECT_TRUE(Tutorials().HasCompletedTutorial("CrossedTutorial02"));
}

TEST_F(WheelTutorialTest, WhoFindsASecondWordAtOnceIsNotTaughtAThird) {
  Options.Mode = "CROSSED";
  OpenLevel();
  AwaitHand();
  Spell(Board().BoardSceneController.LetterSelector().CorrectWordTutorial);
  Await("the second step", [] { return Tutorials().HasCompletedTutorial("CrossedTutorial"); });
  // Spelled as soon as the first tutorial is complete, without waiting for the second hand. Index
  // 0 requires that a word is still left.
  Spell(Board().GetRemainingWordsToFind()[0]->Word);
  Pass(3);
  EXPECT_TRUE(Tutorials().HasCompletedTutorial("CrossedTutorial02"));
  EXPECT_EQ(TutorialTraces(), "");
}

// Follows the text through three kinds of press: a short tap leaves it, a held press hides it
// until the press is over, and a release under a popup must not bring it back before the popup
// closes.
TEST_F(WheelTutorialTest, APressThatSpellsNothingLeavesTheWordsAndDoesNotPutThemOverAPopup) {
  Options.Mode = "CROSSED";
  OpenLevel();
  AwaitHand();
  Pass(0.5);
  const std::string words = TutorialWords();
  const Engine::Vec2 wheel = Middle(Board().BoardSceneController.LetterSelector().Host());
  Tap(wheel);
  Pass(0.5);
  EXPECT_EQ(TutorialWords(), words);

  Press(wheel);
  Pass(0.5);
  EXPECT_EQ(TutorialWords(), "");
  Type("<Escape>");
  Settle();
  EXPECT_TRUE(HasBoard()) << "the lesson goes on";
  EXPECT_EQ(TakeProblems().size(), 1u);
  // The second finger taps while the first is still on the wheel. The words return before the
  // first one is released, so the tap has ended the held press.
  Tap(Middle("Shuffle"), 1);
  Frames();
  EXPECT_EQ(TutorialWords(), words) << "the press is over";
  Release(wheel);
  Pass(1);

  // The popup opens while the wheel is held, so the release falls into the time when the text has
  // to stay hidden.
  Press(wheel);
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(Veltrane::UIScreen::Load("screens/settings"));
  Settle();
  Release(wheel);
  EXPECT_EQ(TutorialWords(), "");
  Tap("settings/Panel/Close");
  Settle();
  EXPECT_EQ(TutorialWords(), words);
}

TEST_F(WheelTutorialTest, APopupHidesTheOverlayUntilItIsClosedAndAnEndLeavesNoBlock) {
  // The mode is left at its default, which has to give a crossword board: the reference cast below
  // throws std::bad_cast for any other.
  OpenLevel();
  AwaitHand();
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(Veltrane::UIScreen::Load("screens/settings"));
  Settle();
  Tap("settings/Panel/Close");
  Settle();
  EXPECT_EQ(TryFind("settings"), nullptr);
  EXPECT_NE(TutorialWords(), "");

  // Ended by name instead of by play, which checks that word selection is enabled again and the
  // board's tutorial flag cleared on this path too.
  Tutorials().ForceComplete("CrosswordTutorial");
  AwaitNoTutorial();
  EXPECT_TRUE(dynamic_cast<CrosswordBoardController&>(Board()).WordSelectionEnabled);
  EXPECT_FALSE(Board().WordTutorial.IsTutorialActive);
}

// The second word is solved before the clue lesson appears. The lesson then has to wait for the
// next clue, keep the board from awaiting letters, and find the one remaining word selected.
TEST_F(WheelTutorialTest, AQuickPlayerIsTaughtToChooseAClueOnceTheNextOneIsInView) {
  ReplaceContent("levels/crossword_crossed.json", "tests/game/tutorials/crossword.json");
  OpenLevel();
  AwaitHand();
  Spell(Board().BoardSceneController.LetterSelector().CorrectWordTutorial);
  Pass(1);
  Board().BoardSceneController.CheatSolveOneWord();
  AwaitLesson("tutorial_next_clue");
  EXPECT_FALSE(Board().AwaitsLetters());
  // An assertion that stops the test, because the next check takes element 0 of the remaining
  // words.
  ASSERT_EQ(Board().RemainingWords(), 1);
  EXPECT_EQ(dynamic_cast<CrosswordBoardController&>(Board()).SelectedWord(),
            Board().GetRemainingWordsToFind()[0]->Word);
}

// Solves everything in quick succession, so that no clue is left to choose when the lesson would
// be due.
TEST_F(WheelTutorialTest, AfterTheLastWordNobodyIsTaughtToChooseAClue) {
  OpenLevel();
  AwaitHand();
  Spell(Board().BoardSceneController.LetterSelector().CorrectWordTutorial);
  while (Board().RemainingWords() > 0) {
    Pass(0.5);
    Board().BoardSceneController.CheatSolveOneWord();
  }
  Pass(2);
  EXPECT_EQ(TutorialTraces(), "");
}

TEST_F(WheelTutorialTest, WhoLeavesJustBeforeALessonGetsItAfterTheReturn) {
  Options.Mode = "QUARRICK";
  OpenLevel();
  AwaitLesson("tutorial_type_word");
  // Goes home right after typing, without awaiting the clue lesson, which must therefore still be
  // owed on return.
  Type(dynamic_cast<CrosswordBoardController&>(Board()).SelectedWord());
  GoHome();
  Play();
  AwaitLesson("tutorial_next_clue");
}

TEST_F(WheelTutorialTest, TheHintIsStillTaughtAfterAVisitHomeAndATapElsewhereDeclinesIt) {
  Options.Mode = "UNCROSSED";
  Load();
  // Ends the word lesson by name, so the hint is the lesson awaited after the first win, even with
  // a visit home in between.
  Tutorials().ForceComplete("UncrossedTutorial");
  Play();
  WinLevel();
  Await("the level end", [&] { return TryFind("level_end"); });
  GoHome();
  Play();
  AwaitLesson("tutorial_hint");
  // The pause comes before the tap because a tap elsewhere declines a boost only after its arrow
  // has waited. Declining must not reveal a letter.
  Pass(2);
  Tap(Engine::Vec2{20, 200});
  AwaitNoTutorial();
  EXPECT_FALSE(Board().BoardHasAnyUserLettersRevealed());
}

TEST_F(WheelTutorialTest, WhoTypesOnEndsTheLessonOfTheClue) {
  ReplaceContent("levels/quarrick.json", "tests/game/board/quarrick.json");
  Options.Mode = "QUARRICK";
  OpenLevel();
  AwaitLesson("tutorial_type_word");
  Type(dynamic_cast<CrosswordBoardController&>(Board()).SelectedWord());
  AwaitLesson("tutorial_next_clue");
  Pass(2);
  // Shift is a key but no letter, so the lesson stays. The "q" ends it and must also arrive as the
  // first letter of the input, in upper case.
  Type("<Left Shift>");
  AwaitLesson("tutorial_next_clue");
  Type("q");
  AwaitNoTutorial();
  EXPECT_EQ(Board().Config.LetterSelector->GetCurrentSelectedWord().substr(0, 1), "Q");
}

TEST_F(WheelTutorialTest, TheKeyToPressIsSeenFromTheStartAndUnderAPopup) {
  Options.Mode = "QUARRICK";
  Load();
  Engine::View::Get().Resize(540, 960);
  Settle();
  Tap("home/Column/Play");
  Await("the overlay", [] { return GUITutorialController::Instance(); });
  // Buttons in the order of the word's letters: 0 is to be pressed first, 1 next. The checks need
  // a word whose first two letters differ, since one key cannot be both bright and dark.
  const auto keys = dynamic_cast<Keyboard::TextKeyboard&>(Board().BoardSceneController.LetterSelector())
                        .GetButtonsForWord(dynamic_cast<CrosswordBoardController&>(Board()).SelectedWord());
  // Finds the key's place and captures the view anew on each call, so it stays right after a
  // resize. Only the red channel is compared.
  const auto brightness = [&](int key) {
    const Engine::Vec2 face = Middle(keys[key]->Host()) + Engine::Vec2{16, 20};  // beside the letter
    return Engine::View::Get().Capture()->Pixel(static_cast<int>(face.X), static_cast<int>(face.Y)).R;
  };
  // The highlighted key must keep the width of its neighbour at each size, so lifting it must not
  // take it out of the keyboard's layout.
  const auto resizeTo = [&](int width, int height) {
    Engine::View::Get().Resize(width, height);
    Frames(3);
    EXPECT_FLOAT_EQ(keys[0]->RectTransform().Width(), keys[1]->RectTransform().Width()) << width;
  };
  // Looks at twenty frames in a row, so that even a single dark frame at the start is caught.
  for (int frame = 0; frame < 20; ++frame, Frames()) EXPECT_GT(brightness(0), 0.9f) << frame;
  EXPECT_LT(brightness(1), 0.6f);
  resizeTo(400, 960);

  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(Veltrane::UIScreen::Load("screens/settings"));
  Settle();
  EXPECT_NEAR(brightness(0), brightness(1), 0.05f) << "in its place on the dark keyboard";
  resizeTo(540, 960);
  Tap("settings/Panel/Close");
  Settle();
  Pass(0.5);
  resizeTo(600, 960);
  EXPECT_GT(brightness(0), 0.9f);
  // Pressing the first key has to move the highlight on to the second.
  TapWhereTheArrowPoints();
  Frames();
  EXPECT_GT(brightness(1), 0.9f);
}

// The new loading starts while the step is active, and the lesson must then begin again from its
// first text.
TEST_F(WheelTutorialTest, LoadingAnewInTheMiddleOfAStepLeavesTheGamePlayable) {
  Options.Mode = "QUARRICK";
  OpenLevel();
  AwaitLesson("tutorial_type_word");
  // What "Retry" does after the backend has refused a running session.
  Veltrane::Services::Get().Resolve<Veltrane::ILoadingManager>()->StartLoading();
  FinishLoading();
  Settle();
  Play();
  AwaitLesson("tutorial_type_word");
}

class HeapTutorialTest : public Pupil<Testing::StackPlayerTest>, public testing::WithParamInterface<const char*> {
 protected:
  HeapTutorialTest() { Options.Mode = GetParam(); }
};

TEST_P(HeapTutorialTest, TwoWordsAndEachBoostAreTaughtOnce) {
  OpenHeap();
  AwaitHand();
  KillAndLoad();
  PlayHeap();
  AwaitHand();
  Fumble();
  Look("first_word");
  SwipeAWord();
  AwaitLesson("tutorial_stacks_second_word");
  AwaitHand();
  Look("second_word");
  SwipeAWord();
  AwaitNoTutorial();
  // Each boost is due one level after the last, hence the win before each lesson; the bolt is
  // expected in STACKS only. The loop variable is a std::string so that == compares text and not
  // pointers.
  for (const std::string boost : {"hint", "shuffle", "bolt"}) {
    if (boost == "bolt" && Options.Mode != "STACKS") break;
    WinHeap();
    PlayHeap();
    UseTheBoost(boost);
  }
  OpenHeap();
  Pass(1);
  EXPECT_EQ(TutorialTraces(), "");
}

TEST_P(HeapTutorialTest, WhoFindsAWordJustBeforeTheFirstLessonIsShownTheNextOne) {
  Load();
  Settle();
  Tap("home/Column/Play");
  Await("the heap", [] { return StackScreen(); });
  // Solves a word the moment the transition ends, ahead of the first lesson. What is then shown
  // has to be the second step, so one swipe finishes it.
  StackScreen()->OnGameTransitionInCompleteEvent += [] { StackScreen()->ViewModel().CheatSolveOneWord(); };
  AwaitHand();
  SwipeAWord();
  AwaitNoTutorial();
}

// Keeps the player busy throughout level 2, where the hint is due, and expects its lesson on level
// 3 instead. HintTutorial is therefore missing from the completed names, which cover both modes.
TEST_P(HeapTutorialTest, WhoNeverPausesOnALevelIsTaughtItsBoostOnTheNextOne) {
  // Also stops waiting when a tutorial becomes active, so an early lesson fails at the check below
  // with its traces instead of running into the time limit.
  const auto expectNoLessonUntil = [&](const std::string& what, const std::function<bool()>& condition) {
    Await(what, [&] { return condition() || Tutorials().HasActive(); });
    EXPECT_EQ(TutorialTraces(), "") << "before " << what;
  };
  const Engine::Vec2 corner{1, 1};
  Load();
  for (const char* name : {"TutorialStackGameplay", "TutorialStackSecondWordGameplay", "TutorialStackCrossedWord1",
                           "TutorialStackCrossedWord2", "ShuffleTutorial"}) {
    Tutorials().ForceComplete(name);
  }
  Mode().CheatJumpLevel(2);
  // Rows run from top to bottom, while places count upwards from row 0. Column 0 reads CATFISH, so
  // {0, 3} to {0, 0} is FISH, after which CAT falls four rows. DOG stands in column 1 from {1, 2}
  // to {1, 0} and can be traced meanwhile.
  SetHeap(*Row(2), {"FISH", "DOG", "CAT"}, "C.. A.. T.. F.. ID. SO. HG.");
  // A finger in the corner holds back lessons that explain, so it is down before the heap opens
  // and leaves no free moment.
  Press(corner, 1);
  PlayHeap();
  Swipe({0, 3}, {0, 0});
  Drag(PlaceOf({1, 2}), PlaceOf({1, 0}), 1);
  Release(corner, 1);
  expectNoLessonUntil("the word that was traced during the fall", [] { return Rules().FoundWords().size() == 2; });

  // The same again for CAT, the last word: the win must come before any lesson.
  Press(corner, 1);
  SwipeAWord();
  Release(corner, 1);
  expectNoLessonUntil("the win", [] { return Mode().CurrentLevel() == 3; });
  PlayHeap();
  UseTheBoost("hint");
}

INSTANTIATE_TEST_SUITE_P(Modes, HeapTutorialTest, testing::Values("STACKS", "STACKS_CROSSED"),
                         [](const auto& mode) { return mode.param; });

using BonusTutorialTest = Pupil<Testing::StackPlayerTest>;

TEST_F(BonusTutorialTest, TheFirstBonusWordIsExplained) {
  Load();
  for (const char* name : {"TutorialStackGameplay", "TutorialStackSecondWordGameplay", "HintTutorial",
                           "ShuffleTutorial", "BoltTutorial"}) {
    Tutorials().ForceComplete(name);
  }
  Mode().CheatJumpLevel(5);
  // The bottom row is CART, so the swipe over columns 0 to 2 spells CAR, which is not among the
  // heap's words and counts as a bonus.
  SetHeap(*Row(5), {"CART", "DOGS"}, "DOGS CART");
  PlayHeap();
  Swipe({0, 0}, {2, 0});
  AwaitLesson("tutorial_bonus_word");
  Look("bonus");
  Tap("Notice/Box/Ok");
  AwaitNoTutorial();
}

// Wins the heap while the shuffle lesson is shown and the bolt still waits its turn. The bolt must
// not start on the way out but on the next heap.
TEST_F(BonusTutorialTest, ABoostThatWaitsToBeTaughtIsNotTaughtOnAHeapThatLeaves) {
  Load();
  for (const char* name : {"TutorialStackGameplay", "TutorialStackSecondWordGameplay", "HintTutorial"}) {
    Tutorials().ForceComplete(name);
  }
  Mode().CheatJumpLevel(4);  // where the shuffle is due, too
  PlayHeap();
  AwaitLesson("tutorial_shuffle");
  StackScreen()->ViewModel().CheatWinLevel();
  Await("the level end", [&] { return TryFind("level_end"); });
  PlayHeap();
  UseTheBoost("bolt");
}

TEST_F(BonusTutorialTest, WhoUsesTheBoltBeforeItsLessonIsTaughtItWithoutPaying) {
  HasShippedNumbers = true;
  Load();
  for (const char* name :
       {"TutorialStackGameplay", "TutorialStackSecondWordGameplay", "HintTutorial", "ShuffleTutorial"}) {
    Tutorials().ForceComplete(name);
  }
  const GameConfig* config = Veltrane::Services::Get().Resolve<GameModeManager>()->Config();
  // The level comes from the loaded configuration, because with shipped numbers a fixed one could
  // miss the unlock.
  Mode().CheatJumpLevel(config->GetBoosterGlobal(KeyConstants::BOLT_UNLOCK_LVL).ToInt());
  PlayHeap();
  Tap("Boosts/Bolt/Button");
  // Read after the player's own use of the bolt, so only the lesson is measured. UseTheBoost
  // demands some change in currency, hence the lesson has to be paid with something other than
  // gold.
  const auto coins = Model().Currency["gold"];
  UseTheBoost("bolt");
  EXPECT_EQ(Model().Currency["gold"], coins);
}

using SearchTutorialTest = Pupil<Testing::SearchPlayerTest>;

TEST_F(SearchTutorialTest, TheFirstWordAndTheHintAreTaughtOnceAndTheBoltAfterTheNextStart) {
  OpenSearch();
  AwaitHand();
  KillAndLoad();
  PlaySearch();
  AwaitHand();
  Fumble();
  Look("first_word");
  FindWord();
  AwaitNoTutorial();
  FindAllWords();
  Await("the level end", [&] { return TryFind("level_end"); });
  PlaySearch();
  UseTheBoost("hint");

  Mode().CheatJumpLevel(4);
  OpenSearch();
  UseTheBoost("bolt");
}

TEST_F(SearchTutorialTest, ABoostIsNotTaughtToAPlayerWhoCannotPayForIt) {
  Load();
  Tutorials().ForceComplete("TutorialSearchGameplay");
  Mode().CheatJumpLevel(2);
  // Empties the whole purse, so the hint is due but cannot be paid. With one hint in hand, the
  // lesson must come on the next level.
  Model().Currency.Assign({});
  PlaySearch();
  Pass(3);
  EXPECT_EQ(TutorialWords(), "");
  Model().Currency.Set("hint", 1);
  FindAllWords();
  PlaySearch();
  UseTheBoost("hint");
}

using MainTutorialTest = Testing::BotTest;

TEST_F(MainTutorialTest, WithoutALessonItEndsWithTheFirstLevel) {
  ShowsTutorials = false;
  for (const char* mode : {"SEARCH", "TRIVIA"}) {
    SCOPED_TRACE(mode);
    Options.Mode = mode;
    // A data folder for each mode, so the second one starts as a new player as well.
    Options.Data = Folder / mode;
    Load();
    bool isFinished = false;
    Veltrane::Services::Get().Resolve<Veltrane::IAppEvents>()->MainTutorialFinished().Add([&] { isFinished = true; });
    WinLevels(1);
    // Winning alone is not yet the end: the event has to come during the play that follows.
    EXPECT_FALSE(isFinished);
    PlayUntil(
        "its end", [&] { return isFinished; }, 20);
  }
}

using EveryTutorialTest = Testing::EveryModeTest;

TEST_P(EveryTutorialTest, ALessonWaitsWhileAnotherScreenIsInFrontAndGoesOnAsItWas) {
  const Engine::Action openWheel = [] {
    SpinningWheelPopupController::Open(SpinningWheelTrackingOpenSource::DailyTicket);
  };
  // A tile counts as lifted while its canvas overrides sorting. Behind another screen no tile may
  // do so, or it would be drawn over that screen.
  const auto isLifted = [](const TutorialHighlightTile* tile) {
    return tile->Host().GetComponent<Engine::Canvas>()->OverridesSorting();
  };
  Load();
  for (const std::string lesson : {"first word", "hint"}) {
    SCOPED_TRACE(lesson);
    if (lesson == "hint" && Options.Mode == "TRIVIA") break;
    PlayUntil("a lesson", [] { return !TutorialWords().empty(); });
    Idle(1);
    // Kept as the reference for the return. The text must be back once the screens have settled,
    // while the other traces get a little time to match.
    const std::string words = TutorialWords(), traces = TutorialTraces();
    for (const Engine::Action& open : {openWheel, Engine::Action(&GameHudController::OpenShop)}) {
      open();  // the wheel hides the level, the shop covers it
      Settle();
      EXPECT_EQ(TutorialWords(), "");
      EXPECT_TRUE(std::ranges::none_of(Engine::Scenes::Get().FindComponents<TutorialHighlightTile>(), isLifted));
      Type("<Escape>");
      Settle();
      EXPECT_EQ(TutorialWords(), words);
      EXPECT_TRUE(PassUntil([&] { return TutorialTraces() == traces; }, 4)) << TutorialTraces();
    }
    WinLevels(1);
  }
  TakeProblems();  // most modes have no wheel to show
}

TEST_P(EveryTutorialTest, ALessonThatExplainsWaitsWhileAFingerIsDown) {
  if (Options.Mode == "TRIVIA") return;
  Load();
  EnterLevel();
  const Engine::Vec2 corner{1, 1};
  // This finger stays down through the win and into the next level, where the hint is due. The
  // lesson may appear only after the release.
  Press(corner, 1);
  WinLevels(1);
  EnterLevel();
  Idle(2);
  EXPECT_EQ(TutorialWords(), "");
  Release(corner, 1);
  Idle(0.5);
  EXPECT_EQ(TutorialWords(), Localized("tutorial_hint"));
}

// For each step in turn: a new player fumbles at every step, is killed at that one, and has to get to level 4.
TEST_P(EveryTutorialTest, DISABLED_AKillAtAnyStepLeavesTheGamePlayable) {
  FrameTime = 0.05;
  // step counts the lessons met in a run and starts at 1 only to enter the loop. With two lessons,
  // runs 0 and 1 are killed once and count 3, as the interrupted lesson is met again; run 2 meets
  // no fatal step, counts 2 and ends the loop.
  for (int fatalStep = 0, step = 1; fatalStep < step; ++fatalStep) {
    SCOPED_TRACE(fatalStep);
    Options.Data = Folder / Engine::Format("player{0}", fatalStep);
    Load();
    step = 0;
    for (int turn = 0; Mode().CurrentLevel() < 4; ++turn) {
      // Bounds a game that no longer advances and prints where it is stuck.
      ASSERT_LT(turn, 300) << Stack() << TutorialTraces();
      PlayATurn();
      Idle(1);
      if (TutorialWords().empty()) continue;
      // Counts the lesson even when it is the fatal one, so the kill happens once per run and the
      // repeated lesson gets the next number.
      if (step++ == fatalStep) {
        KillAndLoad();
        continue;
      }
      Type("<Escape>");
      Settle();
      EXPECT_EQ(TakeProblems().size(), 1u);
      if (TryFind("Bar/Buttons/Settings")) Tap("Bar/Buttons/Settings");  // declines a boost whose arrow has waited
      Settle();
    }
    EXPECT_TRUE(PassUntil([] { return TutorialTraces().empty(); }, 4)) << TutorialTraces();
  }
}

INSTANTIATE_TEST_SUITE_P(Modes, EveryTutorialTest, Testing::AllModes(), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
