// Random touches and keys, with the bot taking over now and then: that it still wins shows that nothing is stuck.

#include <set>

#include "engine/draw/render/view.h"
#include "engine/files/file.h"
#include "engine/frame/clock.h"
#include "engine/input/input.h"
#include "engine/math/random.h"
#include "engine/scene/scene.h"
#include "engine/ui/widgets/selectable.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "game/model/modes/game_mode.h"
#include "game/ui/tutorial/overlay/gui_tutorial_controller.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/game/bot_test.h"
#include "tests/support/game/online_game_test.h"

// Feeds the game random touches, keys, resizes and pauses, and lets the bot win a level in between
// as proof that play can go on. Soak alternates Fumble and HandOverToTheBot, checks the log and
// takes a census at home after each round; FumbleThroughTutorials does much the same for a row of
// new players. Time is counted in _played, which NoteScreen advances at the end of each frame, so
// Begin has to hook it up before the game loads. This weak function is null unless a sanitizer's
// runtime is linked in, and the heap then counts as 0 bytes.
extern "C" [[gnu::weak]] std::size_t __sanitizer_get_current_allocated_bytes();

namespace Zelkin {
namespace {

using Engine::Format;
using Engine::Input;
using Engine::Time;
using Engine::Vec2;
using Engine::View;

class RandomInputTest : public Testing::EveryModeTest {
 protected:
  // Taken in the same state each time, so that two of them can be compared for growth.
  struct Census {
    double Megabytes;  // alive on the heap
    std::size_t Components, Routines;
  };

  /// For so many minutes of game time. Returns a census of the home screen after each twelfth of them.
  std::vector<Census> Soak(double minutes) {
    constexpr int kRounds = 12;
    Begin();
    std::vector<Census> censuses;
    for (int round = 1; round <= kRounds; ++round) {
      try {
        // A round lasts until its share of the time is played: of 60 minutes, the first ends after
        // 300 s and the second after 600 s. It may overshoot, as the bot always gets to finish.
        do {
          Fumble(_random.Range(5.0f, 60.0f));
          HandOverToTheBot();
          CheckLog();
        } while (_played < 60.0 * minutes * round / kRounds);
        censuses.push_back(TakeCensus());
      } catch (const std::exception& stuck) {
        // A stuck round leaves no census, so there may be fewer than twelve. The new start lets
        // the next round go on.
        ADD_FAILURE() << stuck.what();
        Load();
      }
    }
    // The last census came after the last check within the loop.
    CheckLog();
    std::string screens;
    for (const std::string& screen : _screens) screens += " " + screen;
    Testing::ShowFigures(Format("{0:0} minutes, {1} random moves, {2} levels won by the bot; seen:{3}", _played / 60,
                                _moves, _wins, screens));
    return censuses;
  }

  /// An hour shows each tutorial only once; so many new players each fumble through theirs.
  void FumbleThroughTutorials(int players) {
    for (int player = 0; player < players; ++player) {
      // A folder of their own makes each player begin without the progress of the one before.
      Options.Data = Folder / Format("player{0}", player);
      Begin();
      try {
        const int goal = Options.Mode == "TRIVIA" ? 2 : 5;
        // Running out of turns is no failure by itself; the bot must then still win a level from
        // wherever the fumbling ended.
        for (int turn = 0; turn < 400 && Mode().CurrentLevel() < goal; ++turn) {
          FrameTime = 0.05;
          PlayATurn();
          Fumble(_random.Range(0.0f, 1.5f));
        }
        HandOverToTheBot();
      } catch (const std::exception& stuck) {
        ADD_FAILURE() << stuck.what();
      }
      CheckLog();
    }
  }

  /// Lines of the log that are no fault.
  std::vector<std::string> Harmless{"BackButton blocked"};

 private:
  void Begin() {
    // Drawn from the test's own generator, so one $ZELKIN_SEED settles both the moves and the
    // game's seed.
    Options.Seed = _random.Next();
    BeforeStart = [this] { Loop->During(Engine::Phase::EndOfFrame) += [this] { NoteScreen(); }; };
    Load();
  }

  void NoteScreen() {
    _played += Time::UnscaledDelta();
    // The exchange remembers the new stack, so a line is printed only when the screens change, not
    // in each frame.
    if (const std::string stack = Stack(); std::exchange(_stack, stack) != stack) {
      std::fprintf(stderr, "frame %d: %s\n", Time::FrameCount(), stack.c_str());  // the story of a failure
      _screens.insert(FrontScreen());
    }
    if (GUITutorialController::Instance()) _screens.insert("(tutorial)");
  }

  void CheckLog() {
    for (const std::string& line : TakeProblems()) {
      const auto isPart = [&](const std::string& part) { return line.find(part) != std::string::npos; };
      // A harmless entry may stand anywhere in the line.
      if (std::ranges::none_of(Harmless, isPart)) ADD_FAILURE() << "after " << _played << " s in the log: " << line;
    }
  }

  void HandOverToTheBot() {
    FrameTime = 0.1;
    // Keeps the bot from running out of levels: with a MaxLevel of 100 it would jump from level 99
    // on.
    if (Mode().CurrentLevel() >= Mode().MaxLevel() - 1 && Options.Mode != "TRIVIA") {
      ReturnHome();
      Mode().CheatJumpLevel(5);
    }
    WinLevels(1);
    // Reached only if the bot did not throw, so stuck levels are not counted.
    ++_wins;
    // The next random moves begin anywhere in the level's end, or at home.
    for (int turns = _random.Range(0, 3) * _random.Range(0, 15); turns > 0; --turns) PlayATurn();
    if (_random.Range(0, 6) == 0) ReturnHome();
  }

  Census TakeCensus() {
    FrameTime = 0.1;
    ReturnHome();
    // Random moves resize the view; without this, censuses would be taken at different sizes.
    View::Get().Resize(Options.Width, Options.Height);
    Idle(3);
    View::Get().Capture();
    Frames(1300);  // the caches drop what 600 frames did not use
    View::Get().Capture();
    // Counts the wait as 60 frames a second, about 21.7 s, and takes it off the time played.
    _played -= 1300 / 60.0;
    const std::size_t bytes = __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : 0;
    return {static_cast<double>(bytes) / 1e6, Engine::Scenes::Get().FindComponents<Engine::Component>(true).size(),
            Engine::Routines::Get().Count()};
  }

  void Fumble(double seconds) {
    // The end is set in game time, which passes only in frames. A move that runs none, such as a
    // resize, costs nothing.
    for (const double end = _played + seconds; _played < end; ++_moves) {
      // From smooth to stuttering; 0.1 stands twice and so comes up in one case of three.
      FrameTime = std::array{1.0 / 144, 1.0 / 60, 0.05, 0.1, 0.1, 0.5}[_random.Range(0, 6)];
      MakeAMove();
      if (_random.Range(0, 3) > 0) Idle(FrameTime * _random.Range(1, 8));
      if (_random.Range(0, 200) == 0) View::Get().Capture();
      // A move may have ended the game, and the next one needs a running loop.
      if (Loop->IsQuitting()) Load();
    }
  }

  void MakeAMove() {
    int dice = _random.Range(0, 100);
    // Each call takes its share off the dice, and the first to go below zero wins. A 40 becomes
    // 23, then 5, then -2, which is TapTwice. The shares add up to 83, so the bot plays a turn in
    // the other 17 cases. The order of the calls matters only for which numbers pick which move.
    const auto chance = [&](int percent) { return (dice -= percent) < 0; };
    if (chance(17)) return Tap(Anywhere());
    if (chance(18)) return Tap(OnAControl());
    if (chance(7)) return TapTwice();
    if (chance(14)) return Scribble();
    if (chance(8)) return UseTwoFingers();
    if (chance(5)) return UseTheMouse();
    if (chance(3)) return Type("<Escape>");
    if (chance(6)) return Type(AnyKeys());
    if (chance(1)) return View::Get().Resize(_random.Range(100, 500), _random.Range(100, 500));
    if (chance(1)) return LeaveAndReturn();
    if (chance(3)) return InterruptADrag();
    PlayATurn();
  }

  /// Anywhere but on the answer that ends the game, since a new start would hide a leak.
  Vec2 Anywhere() {
    // Reaches 2 percent beyond each edge, so some touches land outside the view.
    const Vec2 place = View::Get().Size() * Vec2{_random.Range(-0.02f, 1.02f), _random.Range(-0.02f, 1.02f)};
    return Quits(ControlAt(place)) ? Vec2{} : place;
  }
  Vec2 OnAControl() {
    std::vector<Engine::Selectable*> controls = ReachableControls();
    std::erase_if(controls, &Quits);
    // Falls back to any place when nothing can be reached, as during a transition.
    return controls.empty() ? Anywhere() : Middle(controls[_random.Range(0, std::ssize(controls))]->Host());
  }
  static bool Quits(const Engine::Selectable* control) {
    // Null is fine, since there may be no control at a place. The name alone is not enough: the
    // popup must be in front as well.
    return control && control->Host().Name == "Confirm" && FrontScreen() == "ConfirmationPopup";
  }

  /// The same control, or another one of the screen that the first tap may be about to close.
  void TapTwice() {
    // Both are chosen before the first tap, so the second may belong to a screen that is closing
    // by then.
    const Vec2 first = OnAControl(), second = _random.Range(0, 2) ? first : OnAControl();
    Tap(first);
    Frames(_random.Range(0, 8));
    // Checked only now, because the first tap may have brought up the popup under the second
    // place.
    Tap(Quits(ControlAt(second)) ? Vec2{} : second);
  }

  /// Short strokes, which spell something on a wheel or a grid.
  void Scribble() {
    Vec2 place = View::Get().Size() * Vec2{_random.Range(0.2f, 0.8f), _random.Range(0.1f, 0.7f)};
    Press(place);
    for (int strokes = _random.Range(1, 7); strokes > 0; --strokes) {
      // Both axes are scaled by the height, so strokes are as long sideways as upwards.
      place += Vec2{_random.Range(-0.12f, 0.12f), _random.Range(-0.12f, 0.12f)} * View::Get().Size().Y;
      Move(place);
    }
    Release(place);
  }

  /// Two buttons in the same frame, among others.
  void UseTwoFingers() {
    const Vec2 first = OnAControl(), second = _random.Range(0, 2) ? OnAControl() : Anywhere();
    Input::Get().FingerDown(0, first);
    // With no frame in between, both fingers go down together.
    Frames(_random.Range(0, 2));
    Press(second, 1);
    // Either finger may go first. If it is 1, that one goes up at the second place, and finger 0
    // is released at the first.
    const int lifted = _random.Range(0, 2);
    Input::Get().FingerUp(lifted, lifted ? second : first);
    Frames(_random.Range(0, 3));
    Release(lifted ? first : second, 1 - lifted);
  }

  void UseTheMouse() {
    // The product favours button 0, with four cases of six; 1 and 2 get one each.
    const int button = _random.Range(0, 3) * _random.Range(0, 2);
    Input::Get().MouseMove(OnAControl());
    Input::Get().MouseWheel({0, _random.Range(-3.0f, 3.0f)});
    Input::Get().MouseDown(button);
    Frames();
    if (_random.Range(0, 2)) Input::Get().MouseMove(Anywhere());
    Frames();
    Input::Get().MouseUp(button);
    Frames();
  }

  std::string AnyKeys() {
    // Besides editing keys, text that is easily mishandled: characters of several bytes, a
    // placeholder of Format, and a quote with a backslash.
    const char* const odd[] = {"<Return>", "<Backspace>", "<Delete>", "<Left>", "<Right>", "<Up>", "<Down>",
                               "<Tab>",    "<Home>",      " ",        "é",      "😀",       "{0}",  "\"\\"};
    std::string keys;
    for (int count = _random.Range(1, 9); count > 0; --count) {
      keys += _random.Range(0, 3) ? std::string(1, static_cast<char>('a' + _random.Range(0, 26)))
                                  : odd[_random.Range(0, std::ssize(odd))];
    }
    return keys;
  }

  /// For a moment, or for up to two days.
  void LeaveAndReturn() {
    Loop->Focused.Raise(false);
    Loop->Paused.Raise(true);
    Frames(_random.Range(0, 3));
    // The clock jumps while the game is paused, by up to 170,000 s, which is some 47 hours.
    Engine::Clock::Advance(std::array{1, 1, 90, 4000, 170'000}[_random.Range(0, 5)]);
    Loop->Paused.Raise(false);
    Loop->Focused.Raise(true);
  }

  void InterruptADrag() {
    Press(Anywhere());
    Move(Anywhere());
    // A 3 matches none of the cases below and leaves a plain slow drag.
    const int how = _random.Range(0, 4);
    if (how == 0) Type("<Escape>");
    if (how == 1) LeaveAndReturn();
    // Another finger, as the first one is still down.
    if (how == 2) Tap(OnAControl(), 1);
    Idle(FrameTime * _random.Range(0, 20));
    Move(Anywhere());
    Release(Anywhere());
  }

  Engine::Random _random{Testing::SeedOfThisRun()};
  double _played = 0;  // seconds, over all starts
  int _moves = 0, _wins = 0;
  std::string _stack;
  std::set<std::string> _screens;
};

TEST_P(RandomInputTest, DISABLED_NothingCrashesSticksOrGrows) {
  const double minutes = Testing::FromEnvironment("ZELKIN_MINUTES", 60.0);
  const std::vector<Census> censuses = Soak(minutes);
  std::string figures;
  for (const Census& at : censuses) figures += Format(" {0:0.0}/{1}/{2}", at.Megabytes, at.Components, at.Routines);
  Testing::ShowFigures("MB/components/routines at home:" + figures);
  // A failure also ends it here because the list of censuses may then be short or empty.
  if (HasFailure() || minutes < 60) return;  // pools and caches are still filling

  // Of twelve censuses these are the sixth and the last, so growth is measured over the second
  // half alone.
  const Census half = censuses[censuses.size() / 2 - 1], end = censuses.back();
  EXPECT_LT(end.Megabytes, half.Megabytes * 1.05);
  EXPECT_LT(end.Components, half.Components + 50);
  EXPECT_LT(end.Routines, half.Routines + 5);
}

TEST_P(RandomInputTest, DISABLED_NoTutorialTrapsANewPlayer) {
  // One player for every six minutes: ten by default, and still one for a run of three minutes.
  FumbleThroughTutorials(std::max(1, static_cast<int>(Testing::FromEnvironment("ZELKIN_MINUTES", 60.0) / 6)));
}

INSTANTIATE_TEST_SUITE_P(Modes, RandomInputTest, Testing::AllModes(), Testing::ModeName);

using RandomInputWithAdsTest = Testing::OnlineGameTest<RandomInputTest>;

TEST_P(RandomInputWithAdsTest, DISABLED_NothingCrashesOrSticks) {
  const Veltrane::Attr document =
      Veltrane::JsonAttrParser::SimpleParse(Engine::ReadFile(Engine::Paths::Made() / "game.json").value());
  const auto switchOn = [](Veltrane::AttrDic section) {
    // Walks through a copy, since Set changes the section itself.
    for (const auto& [key, value] : section.Clone().AsDic()) {
      if (key.find("_enable") != std::string::npos) section.Set(key, true);
      if (key.ends_with("_min_level")) section.Set(key, 1);
    }
  };
  switchOn(document["config"]["ads"]["default"].AsDic());
  for (const char* name : {"banners", "boosters"}) switchOn(document["config"]["globals"][name].AsDic());
  // Has to be in place before Soak, which loads the game.
  Server.SetConfiguration(Veltrane::JsonAttrSerializer().Serialize(document));
  Harmless.push_back("incorrect gameType");
  Harmless.push_back("not supported [trivia_retry]");  // that source has no rule, so its popup offers no video
  // A third of the time, 20 minutes by default, and the censuses are not compared.
  Soak(Testing::FromEnvironment("ZELKIN_MINUTES", 60.0) / 3);
}

INSTANTIATE_TEST_SUITE_P(Modes, RandomInputWithAdsTest,
                         testing::Values("CROSSWORD_CROSSED", "SEARCH", "STACKS", "TRIVIA"), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
