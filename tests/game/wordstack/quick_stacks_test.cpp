// A player who begins the next word while the heap still falls.

#include <map>

#include "engine/draw/render/view.h"
#include "engine/input/input.h"
#include "engine/math/random.h"
#include "game/model/modes/game_mode.h"
#include "game/model/words/word_validation.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "tests/support/game/stack_player_test.h"

namespace Zelkin {
namespace {

using Engine::Vec2Int;

// Plays whole levels with hurried drags and checks that a word is judged if its letters stood
// still. FindSeenWord picks a word from what is drawn, and TraceQuickly notes it and drags over
// it. Step then watches for letters that move, while OnJudged ties the heap's answers to the
// notes. The parameter is the game mode.
class QuickStacksTest : public Testing::StackPlayerTest, public testing::WithParamInterface<const char*> {
 protected:
  using Tile = Engine::Ref<WSLetterTileViewModel>;
  // What landed later than that before a press was not aimed at. The game says 0.1; no rounding may decide.
  static constexpr double kGlance = 0.11;

  // A traced word waits for its answer until it is judged or the heap has rested for two frames.
  // After that its StoodStill is final, and if it is still true without an answer, the word is
  // lost.
  struct Traced {
    std::string Word;
    std::vector<Tile> Tiles;
    bool StoodStill = true, IsJudged = false;
    int FramesAtRest = 0;  // on end, since the finger was lifted, without being judged
  };

  QuickStacksTest() { Options.Mode = GetParam(); }

  void Step(double seconds) override {
    StackPlayerTest::Step(seconds);
    // The clock runs even while nothing is watched, since the times in _places are compared with
    // it.
    _now += seconds;
    if (!_isWatching || !StackScreen()) return;
    for (Traced& traced : _traced) {
      if (traced.IsJudged || traced.FramesAtRest > 1) continue;
      // One that shares a letter with the word before it loses that letter.
      if (std::ranges::count(traced.Tiles, nullptr, &Tile::Get)) traced.StoodStill = false;
      // Frames are counted on end: a finger that is down or a heap that falls sets the count back
      // to 0.
      traced.FramesAtRest = IsAtRest() && !Engine::Input::Get().MouseHeld() ? traced.FramesAtRest + 1 : 0;
    }
    for (auto* tile : Heap().Host().GetComponentsInChildren<WSLetterTileViewModel>()) {
      const Engine::Vec2 place = tile->Transform().LocalPosition().Flat();
      // A tile seen for the first time gets the present time and does not count as moved.
      const auto [seen, isNew] = _places.try_emplace(tile, place, _now);
      // The stored place stays as it is for small shifts, so slow drift adds up: at 0.3 a step,
      // the second step makes 0.6 and counts as a move.
      if (isNew || Distance(seen->second.first, place) < 0.5f) continue;
      seen->second = {place, _now};
      for (Traced& traced : _traced) {
        const bool isWaiting = !traced.IsJudged && traced.FramesAtRest <= 1;
        if (isWaiting && std::ranges::count(traced.Tiles, tile, &Tile::Get)) traced.StoodStill = false;
      }
    }
  }

  void OnJudged(const std::string& word) {
    if (word.empty()) return;
    const auto isIt = [&](const Traced& one) { return !one.IsJudged && one.Word == word; };
    // The same word may have been traced twice. The answer goes first to a trace that stood still,
    // so that one is not called lost because of another that moved.
    auto traced = std::ranges::find_if(_traced, [&](const Traced& one) { return isIt(one) && one.StoodStill; });
    if (traced == _traced.end()) traced = std::ranges::find_if(_traced, isIt);
    if (traced != _traced.end()) {
      traced->IsJudged = true;
    } else {
      ++_strays;
    }
  }

  static bool IsAtRest() { return Heap().State() == WSLetterBoardViewModel::PuzzleBoardState::SWAPPABLE; }

  /// A word of the level that lies in a line on the screen now, whether or not it is about to fall.
  std::optional<Traced> FindSeenWord() {
    std::map<std::pair<int, int>, WSLetterTileViewModel*> seen;  // in half tiles
    for (auto* tile : Heap().Host().GetComponentsInChildren<WSLetterTileViewModel>()) {
      const Engine::Vec2 place = tile->Transform().LocalPosition().Flat() / 50;
      // A tile is 100 wide, so neighbours lie 2 apart in these keys. Letters in mid-fall are
      // rounded to the nearest half tile.
      seen[{std::lround(place.X), std::lround(place.Y)}] = tile;
    }
    std::vector<Traced> words;
    for (const std::string& word : Rules().GetRemainWords()) {
      const auto isWaiting = [&](const Traced& one) {
        return one.Word == word && !one.IsJudged && one.FramesAtRest <= 1;
      };
      // A word still waiting for its answer is not traced again, or one answer could stand for two
      // drags.
      if (std::ranges::any_of(_traced, isWaiting)) continue;
      const std::u16string letters = Engine::ToUtf16(word);
      for (const auto& [place, first] : seen) {
        for (const auto& [x, y] : {std::pair{0, 2}, {2, 0}, {0, -2}, {-2, 0}}) {
          Traced found{word, {}};
          for (int index = 0; index < std::ssize(letters); ++index) {
            const auto next = seen.find({place.first + x * index, place.second + y * index});
            // A gap or a wrong letter ends the line early, and the length check below then rejects
            // it.
            if (next == seen.end() || next->second->Letter() != letters[index]) break;
            found.Tiles.emplace_back(next->second);
          }
          if (found.Tiles.size() == letters.size()) words.push_back(std::move(found));
        }
      }
    }
    if (words.empty()) return std::nullopt;
    return words[_random.Range(0, static_cast<int>(words.size()))];
  }

  void Begin() {
    Load();
    PlayHeap();
    // The handler keeps a pointer to the fixture, and its answers are what OnJudged matches with
    // the traces.
    Heap().OnUpdateSelectedLetters +=
        [this](const std::string&, ConnectActionStatus, const std::string& word) { OnJudged(word); };
  }

  void TraceQuickly(Traced word) {
    // A letter that moved at 5.00 is too fresh for a press at 5.10, since 5.11 is not below 5.10.
    // at() throws for a tile that Step has not yet seen.
    for (const Tile& tile : word.Tiles) word.StoodStill &= _places.at(tile.Get()).second + kGlance < _now;
    const Engine::Vec2 from = Middle(word.Tiles.front()->Host()), to = Middle(word.Tiles.back()->Host());
    // Noted before the drag, because time passes during it: Step has to watch these letters and
    // the answer may already arrive.
    _traced.push_back(std::move(word));
    Drag(from, to, _random.Range(1, 9));
  }

  /// Until so many words have been traced whose letters stood still.
  void PlayQuickly(int words) {
    int still = 0, lost = 0, moved = 0;
    while (still < words) {
      PlayHeap();
      // The places are keyed by tile pointers, which mean nothing once a new level has other
      // tiles.
      _places.clear();
      _traced.clear();
      _isWatching = true;
      // Lets Step record where the tiles are, and ages them beyond the glance, before the first
      // press.
      Pass(0.2);
      const double start = _now;
      const int level = Mode().CurrentLevel();
      while (!Rules().GetRemainWords().empty()) {
        if (auto word = FindSeenWord()) TraceQuickly(*std::move(word));
        // The pause may be close to nothing, so the next word often begins while the heap still
        // falls.
        Pass(_random.Range(0.0f, 0.6f));
        // Ends a level that no longer gets anywhere, in game time.
        ASSERT_LT(_now - start, 200) << HeapText();
      }
      _isWatching = false;
      for (const Traced& traced : _traced) {
        // Words whose letters moved do not count towards the goal, so further levels are played
        // until enough stood still.
        ++(traced.StoodStill ? still : moved);
        lost += traced.StoodStill && !traced.IsJudged;
      }
      Await("the level to rise", [&] { return Mode().CurrentLevel() > level; });
      // The level end that is open needs a level before it.
      if (level > Mode().MaxLevel() - 3) Mode().CheatJumpLevel(2);
    }
    EXPECT_EQ(lost, 0) << "of " << still << "; " << moved << " others moved, and " << _strays
                       << " were judged as others";
  }

  // The fixed seed repeats the same choices of words, drags and pauses.
  Engine::Random _random{1};

 private:
  double _now = 0;
  bool _isWatching = false;
  // Answers that fit no waiting trace, summed over the levels for the message at the end.
  int _strays = 0;
  std::map<WSLetterTileViewModel*, std::pair<Engine::Vec2, double>> _places;  // and since when
  std::vector<Traced> _traced;
};

TEST_P(QuickStacksTest, AWordWhoseLettersStandStillCountsWhileOthersFall) {
  Begin();
  PlayQuickly(12);
}

TEST_P(QuickStacksTest, DISABLED_FiveHundredQuickWords) {
  // Upright and sideways screens, each with a game loaded anew.
  for (const auto& [width, height] : {std::pair{270, 480}, {480, 270}}) {
    Begin();
    Engine::View::Get().Resize(width, height);
    PlayQuickly(500);
  }
}

// Both modes run each test above, and the constructor passes the name on as the mode to load.
INSTANTIATE_TEST_SUITE_P(Modes, QuickStacksTest, testing::Values("STACKS", "STACKS_CROSSED"));

}  // namespace
}  // namespace Zelkin
