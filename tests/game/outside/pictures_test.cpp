// Pictures of what a player sees in each mode, for `diff -rq` of two folders: one from before a change, one from after it.
// The same code gives the same ones, to the byte.

#include <map>
#include <set>

#include "engine/frame/clock.h"
#include "engine/ui/widgets/selectable.h"
#include "game/board/controller/base_board_controller.h"
#include "game/model/modes/game_mode.h"
#include "tests/support/framework/screen_test.h"
#include "tests/support/game/bot_test.h"

namespace Zelkin {
namespace {

class PicturesTest : public Testing::EveryModeTest {
 protected:
  using Moves = std::function<void()>;

  PicturesTest() {
    FrameTime = 0.05;
    BeforeStart = [] { Engine::Clock::Hold(); };  // no start depends on how long the former ones took
  }

  void Step(double seconds) override {
    EveryModeTest::Step(seconds);
    const int halves = static_cast<int>(Engine::Time::UnscaledNow() * 2);
    if (_level == 0 || std::exchange(_halves, halves) == halves) return;
    Keep(Engine::Format("level_{0:000}/{1:00.0}s", _level, halves / 2.0));
  }

  /// Plays it from a new start until the next one waits for a word, and takes a picture every half second.
  void FilmLevel(int level) {
    _level = level;
    Load();
    WinLevels(1);
    if (Mode().CurrentLevel() < Mode().MaxLevel()) {
      EnterLevel();
    } else {
      PlayUntil("the way home", [] { return FrontScreen() == "home"; });
    }
    _level = 0;
  }

  /// Takes pictures of all that can be done on the screen in front, each time from a new start and the same way there, and
  /// then of the screens that this opens.
  void TryEverything(const Moves& way) {
    const std::string screen = FrontScreen();
    if (!_tried.insert(screen).second) return;
    for (const auto& [name, move] : PossibleMoves()) {
      way();
      move();
      double now = 0;
      for (const double moment : {0.1, 0.3, 0.7, 2.0}) {
        Idle(moment - std::exchange(now, moment));
        Keep(Engine::Format("{0}/{1}_{2}s", screen, name, moment));
      }
      if (_tried.contains(FrontScreen())) continue;
      const Moves further = [this, way, move = move] {
        way();
        move();
        Idle(5);  // a heap falls in
      };
      further();
      TryEverything(further);
    }
  }

  /// Trivia has rounds instead.
  bool HasLevels() const { return Options.Mode != "TRIVIA"; }

 private:
  void Keep(const std::string& name) { KeepPicture(Options.Mode + '/' + name); }

  std::map<std::string, Moves> PossibleMoves() {
    std::map<std::string, Moves> moves{{"Escape", [this] { Type("<Escape>"); }}};
    if (HasBoard()) {
      const std::string& word = Board().GetRemainingWordsToFind()[0]->Word;
      moves["Backwards"] = [this, backwards = std::string(word.rbegin(), word.rend())] { Spell(backwards); };
    }
    for (const Engine::Selectable* control : ReachableControls()) {
      const std::string own = Testing::TemplateName(control->Host());
      if (own.size() == 1 || own.starts_with("Tile")) continue;  // letters, which the levels show
      const std::string name = Testing::TemplateName(control->Transform().Parent()->Host()) + "." + own;
      std::string unique = name;
      for (int number = 2; moves.contains(unique); ++number) unique = Engine::Format("{0}_{1}", name, number);
      moves[unique] = [this, place = Middle(control->Host())] { Tap(place); };
    }
    return moves;
  }

  int _level = 0, _halves = -1;
  std::set<std::string> _tried;
};

TEST_P(PicturesTest, DISABLED_PicturesOfLevels) {
  Hesitation = 1;  // for the lessons
  for (const int level : {1, 2, 3, 4, 5}) FilmLevel(level);
  if (!HasLevels()) return;
  ShowsTutorials = false;
  for (const int level : {10, Mode().MaxLevel() - 1}) {
    LoadLevel(level);
    FilmLevel(level);
  }
}

TEST_P(PicturesTest, DISABLED_PicturesOfControls) {
  const std::filesystem::path player = Folder / "player";
  ShowsTutorials = false;
  if (HasLevels()) {
    LoadLevel(20);
  } else {
    Load();
    WinLevels(2);  // for the hint
  }
  Quit();
  CopyData(player);
  const Moves begin = [&] {
    Quit();
    std::filesystem::remove_all(Options.Data);
    std::filesystem::copy(player, Options.Data, std::filesystem::copy_options::recursive);
    Load();
    Settle();
  };
  begin();
  TryEverything(begin);
  ExpectOnlyRefusedBackKeys();
}

INSTANTIATE_TEST_SUITE_P(Modes, PicturesTest, Testing::AllModes(), Testing::ModeName);

}  // namespace
}  // namespace Zelkin
