/*
 * Plays by looking at the screen afresh for each move. NextTurn picks one action from what can be
 * seen and returns it as a closure, and PlayATurn runs it and lets a moment pass. PlayUntil
 * repeats such turns until a condition on the game holds, and the other goals are conditions
 * handed to it. An empty Turn means that nothing can be done yet, so time passes and the bot looks
 * again.
 */
#include "tests/support/game/bot_test.h"

#include "engine/scene/scene.h"
#include "engine/ui/widgets/selectable.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/controller/crossword_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/model/modes/game_mode.h"
#include "game/ui/tutorial/overlay/gui_tutorial_controller.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "game/wordstack/screen/ws_screen_controller_base.h"
#include "tests/support/framework/screen_test.h"

namespace Testing {

using namespace Zelkin;
using Engine::Selectable;
using Engine::Vec2;
using Veltrane::UIScreenManagerHandler;

namespace {

constexpr double kGlance = 0.2;  // seconds between two looks at the screen

// Null without a screen manager as well as without a current screen. SolveAWord dereferences the
// result unchecked, so AreScreensAtRest has to be asked before it.
Engine::SceneObject* Front() {
  const Veltrane::IUIScreenManager* screens = UIScreenManagerHandler::TryResolveUIScreenManager();
  return screens && screens->CurrentScreen() ? &screens->CurrentScreen()->Host() : nullptr;
}

}  // namespace

BotTest::BotTest(const char* mode) {
  Options.Mode = mode;
  ShowsTutorials = true;
  HasShippedNumbers = true;
}

void BotTest::PlayATurn() {
  // This turn only shows that there is something to do. The screen can change during the wait, so
  // the move to make is chosen anew below.
  if (Hesitation > 0 && NextTurn()) Idle(Hesitation);
  if (const Turn turn = NextTurn()) turn();
  Idle(kGlance);
}

void BotTest::PlayUntil(const std::string& what, const std::function<bool()>& condition, double limit) {
  // The condition is tested before each turn, so one that holds already plays nothing. The
  // `continue` leads to PlayATurn in the loop header.
  for (const double end = Engine::Time::UnscaledNow() + limit; !condition(); PlayATurn()) {
    if (Engine::Time::UnscaledNow() < end) continue;
    KeepPicture(Engine::Format("stuck_{0}_{1}", Options.Mode, Engine::Time::FrameCount()));
    throw std::runtime_error("Played in vain for " + what + "; screens: " + Stack());
  }
}

void BotTest::WinLevels(int count) {
  for (; count > 0; --count) {
    const int level = Mode().CurrentLevel();
    // Progress is read from the level number: starting at level 4 with a count of 2, this waits
    // for a number above 4, then for one above the number found next.
    PlayUntil(Engine::Format("the end of level {0}", level), [&] { return Mode().CurrentLevel() > level; });
  }
}

void BotTest::EnterLevel() {
  // The turn from SolveAWord is only tested for being there and then dropped, so the word is still
  // unsolved on return.
  PlayUntil("a level", [this] { return AreScreensAtRest() && SolveAWord(); });
}

void BotTest::ReturnHome() {
  const auto isHome = [] { return AreScreensAtRest() && FrontScreen() == "home"; };
  PlayUntil("the home screen", [&] {
    // The condition does the closing itself. It gives up after ten tries, or at once when a
    // tutorial is up, and then returns false so that PlayUntil plays a turn to get past the
    // obstacle.
    for (int tries = 0; tries < 10 && !isHome() && !GUITutorialController::Instance(); ++tries) {
      if (const Turn close = PressOneOf({"Second", "Close"})) {
        close();
      } else if (AreScreensAtRest()) {
        // Only with the screens at rest, as the game can refuse a back key that comes too early.
        Type("<Escape>");
      }
      Idle(1);
    }
    return isHome();
  });
}

void BotTest::Idle(double seconds) {
  // Half a frame of tolerance absorbs the rounding of repeated subtraction: 0.2 seconds at 1/60
  // are 12 steps, not 13. A FrameTime of twice kGlance or more would make a glance pass no frame
  // at all.
  for (double left = seconds; left > FrameTime / 2; left -= FrameTime) Step(FrameTime);
}

std::string BotTest::FrontScreen() {
  return Front() ? TemplateName(*Front()) : "";
}

std::vector<Selectable*> BotTest::ReachableControls() {
  std::vector<Selectable*> controls = Engine::Scenes::Get().FindComponents<Selectable>();
  // A control that is covered at its middle is dropped, because ControlAt then finds something
  // else there.
  std::erase_if(controls, [](Selectable* control) { return ControlAt(Middle(control->Host())) != control; });
  return controls;
}

bool BotTest::AreScreensAtRest() {
  const Veltrane::IUIScreenManager* screens = UIScreenManagerHandler::TryResolveUIScreenManager();
  // Front() is only non-null when the manager was resolved, so it must stay the first operand.
  return Front() && !screens->UpdatingStack() && !screens->AnyScreenTransitioning();
}

// The order is a priority: buttons first, then a tutorial's arrow, then leaving the shop, and a
// word only when none of these applies.
BotTest::Turn BotTest::NextTurn() {
  if (!AreScreensAtRest()) return {};
  // "Second" declines a question, "Button0" answers an alert, "Reveal" is a prize of the wheel.
  const Turn press = PressOneOf({"Second", "Later", "Button0", "Reveal", "Spin", "Claim", "Collect", "Continue", "Play",
                                 "GiveUp", "Close", "Ok"});
  if (press) return press;
  if (const std::optional<Vec2> target = ArrowTarget()) return [this, target] { Tap(*target); };
  if (FrontScreen() == "ShopScreen") return PressOneOf({"Back"});
  return SolveAWord();
}

BotTest::Turn BotTest::PressOneOf(std::initializer_list<const char*> names) {
  const std::vector<Selectable*> controls = Engine::Scenes::Get().FindComponents<Selectable>();
  // The names are the outer loop, so their order decides: with {"Second", "Close"} a reachable
  // "Second" wins even if a "Close" comes earlier among the controls.
  for (const char* name : names) {
    for (Selectable* control : controls) {
      if (control->Host().Name != name) continue;
      const Vec2 place = Middle(control->Host());
      // A covered control is passed over and the search goes on, as another of the same name may
      // be reachable. The turn keeps the place and not the pointer, so it does not depend on the
      // control living on.
      if (ControlAt(place) == control) return [this, place] { Tap(place); };
    }
  }
  return {};
}

BotTest::Turn BotTest::SolveAWord() {
  // Both ends are copied into the turn, so they stay as they were when the word was chosen.
  const auto drag = [this](Vec2 from, Vec2 to) -> Turn { return [=, this] { Drag(from, to, 3); }; };
  if (Front()->GetComponent<BoardSceneController>()) return SolveOnBoard();
  if (Front()->GetComponent<WordSearchScreenController>()) {
    const auto* word = Search() && SearchScreen()->IsScreenReady ? Search()->GetRandomUnsolvedWord() : nullptr;
    if (word) return drag(SearchPlayerTest::PlaceOf(*word, 0), SearchPlayerTest::PlaceOf(*word, -1));
  }
  if (Front()->GetComponent<WSScreenControllerBase>() && StackScreen()->IsScreenReady &&
      Heap().State() == WSLetterBoardViewModel::PuzzleBoardState::SWAPPABLE) {
    if (const auto word = Rules().LetterBoardManager().CheatSolveOneWord()) {
      return drag(StackPlayerTest::PlaceOf(word->Positions.front()), StackPlayerTest::PlaceOf(word->Positions.back()));
    }
  }
  return {};
}

BotTest::Turn BotTest::SolveOnBoard() {
  const BoardSceneController& scene = Board().BoardSceneController;
  if (!Board().TakesInput()) return {};
  const std::vector<const WordData*> open = Board().GetRemainingWordsToFind();
  if (open.empty()) return {};

  const auto* crossword = dynamic_cast<CrosswordBoardController*>(&Board());
  const std::string& taught = scene.LetterSelector().CorrectWordTutorial;
  const bool isTaught =
      Board().WordTutorial.IsTutorialActive && Board().HasThisWord(taught) && !Board().IsWordAlreadyFound(taught);
  // A crossword takes letters for its selected word, so that one comes first. Elsewhere a
  // tutorial's word goes before the first open one, provided it is on the board and not yet found.
  const std::string word = crossword ? crossword->SelectedWord() : isTaught ? taught : open[0]->Word;
  // The selected word can be complete already. This turn then only moves the selection, and a
  // later one spells.
  if (Board().IsWordAlreadyFound(word)) return [this, next = open[0]->Word] { SelectWord(next); };
  // The word is copied, since the turn runs after this method has returned. HasBoard() is asked
  // again after spelling because Board() throws when there is none.
  return [this, word] {
    Spell(word);
    // A letter that flew in meanwhile can have made it wrong, and nobody tries again before seeing that.
    if (HasBoard() && !Board().IsWordAlreadyFound(word)) Idle(0.4);
  };
}

}  // namespace Testing
