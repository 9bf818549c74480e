/*
 * Tests the rules of the word heap without a screen. A heap is written as text, its rows from the
 * top down and a dot for an empty cell, while cells count Y from the bottom. A test calls
 * LoadRules, starts a game with Begin, solves words where MovesOf finds them, and checks the text,
 * the saved record or the last actions. Begin keeps the level and the reported actions in the
 * fixture, so Restored and Reshuffled refer to the latest of them. The tests at the end play
 * through the levels of both modes.
 */
#include <set>

#include "engine/math/random.h"
#include "engine/object/record.h"
#include "framework/core/services/services.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "game/features/bonuswords/bonus_word_manager.h"
#include "game/model/modes/game_mode.h"
#include "game/model/validation/word_validation_manager.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/wordstack/crossed/crossword_board_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "game/wordstack/rules/ws_board_generator.h"
#include "tests/game/outside/long_run.h"
#include "tests/support/game/crossword_checks.h"
#include "tests/support/game/stack_player_test.h"
#include "tests/support/game/word_checks.h"

namespace Zelkin {
namespace {

using Engine::Vec2Int;
using Words = std::vector<std::string>;
using Game = std::shared_ptr<WordStackGameManager>;
using enum ConnectActionStatus;
using enum UseBoostErrorCode;

/// The rules with the game's services, and without a screen.
class StackRulesTest : public Testing::StackPlayerTest {
 protected:
  // Comes first in each test here, as later games use the same services and judge words by those
  // lists. The game begun here is dropped at once.
  void LoadRules() {
    Load();
    Begin(Row(1));
    Frames(4);  // for the word lists
  }

  // The callback captures this and replaces Actions as a whole, so a game must not outlive the
  // fixture, and of two living games the one that changed last is seen.
  Game Begin(std::shared_ptr<WSLevelModel> level, const WSLevelProgressDataModel* record = nullptr) {
    auto& services = Veltrane::Services::Get();
    return std::make_shared<WordStackGameManager>(
        Level = level, [this](WSPuzzleActions actions) { Actions = std::move(actions); }, record,
        services.Resolve<BonusWordManager>(), services.Resolve<WordValidationManager>(),
        services.Resolve<Veltrane::ICoroutineRunner>(), WSLevelBoostConfig{7}, nullptr);
  }
  Game Begin(Words words, std::string_view heap) {
    const auto level = std::make_shared<WSLevelModel>(1, "", Words(), "T_");
    SetHeap(*level, std::move(words), heap);
    return Begin(level);
  }
  // Level is the one begun last, so the game must be of that level. The record is a local, so its
  // address is good only until Begin returns.
  Game Restored(const Game& game) {
    const WSLevelProgressDataModel record = game->Save(0);
    return Begin(Level, &record);
  }

  static std::string TextOf(const Game& game) { return HeapText(game->LetterBoardManager().LetterList()); }
  /// Each place where a remaining word can be read, once from each of its ends.
  static std::vector<WSSearchWordInfoModel> MovesOf(const Game& game) {
    std::vector<WSSearchWordInfoModel> moves;
    const Words words = game->GetRemainWords();
    for (const Vec2Int cell : game->LetterBoardManager().LetterList().Occupied()) {
      for (const std::string& word : words) {
        if (auto move = game->LetterBoardManager().CanMakeThisWord(cell, word)) moves.push_back(*move);
      }
    }
    return moves;
  }
  // Takes the first place found for the word. A failed ASSERT leaves only this function, and the
  // calling test goes on.
  static void Solve(const Game& game, const std::string& word) {
    const auto moves = MovesOf(game);
    const auto move = std::ranges::find(moves, word, &WSSearchWordInfoModel::Word);
    ASSERT_NE(move, moves.end()) << word << " in " << TextOf(game);
    ASSERT_EQ(game->ValidateWord(word, move->Positions), CORRECT_WORD);
  }
  /// Exactly the letters of the remaining words, none above a gap.
  static bool IsSound(const Game& game) {
    // Looking at the cell right below is enough for a whole column: a letter that floats two cells
    // up has an empty cell under it too. Sorting both strings compares the letters with their
    // counts. Whether the words can be read is not asked.
    const WSLetterGrid& grid = game->LetterBoardManager().LetterList();
    std::string present, needed;
    for (const Vec2Int cell : grid.Occupied()) {
      if (cell.Y > 0 && !grid.Has({cell.X, cell.Y - 1})) return false;
      present += static_cast<char>(grid[cell].Letter);
    }
    for (const std::string& word : game->GetRemainWords()) needed += word;
    std::ranges::sort(present);
    std::ranges::sort(needed);
    return present == needed;
  }
  // Needs a reported change first, as back() must not be called on an empty list.
  bool Reshuffled() const { return Actions.back().Type == PuzzleActionType::SHUFFLE; }

  std::shared_ptr<WSLevelModel> Level;
  WSPuzzleActions Actions;  // of the last change
};

TEST_F(StackRulesTest, LettersFallAndColumnsCloseUpButForTheFirst) {
  LoadRules();
  Game game = Begin({"CAT", "DOG", "OX"}, ".C.X .A.O DTOG");
  // CAT is the whole of column 1, so the two columns to its right move one to the left.
  Solve(game, "CAT");
  EXPECT_EQ(TextOf(game), "..X. ..O. DOG.");
  // DOG clears the bottom row. O and X drop by one, and their column moves from 2 to 1 but not to
  // 0, because an empty first column stays. Fall and shift are one move: the O goes from {2, 1}
  // straight to {1, 0}.
  Solve(game, "DOG");
  EXPECT_EQ(TextOf(game), ".... .X.. .O..");
  EXPECT_EQ(Actions.at(1).SwapGems, (std::vector<WSMove>{{{2, 1}, {1, 0}}, {{2, 2}, {1, 1}}}));
  Solve(game, "OX");
  ASSERT_EQ(Actions.size(), 2u);
  EXPECT_EQ(Actions[1].Type, PuzzleActionType::WIN);
  EXPECT_EQ(game->Score(), 3 * 10 + 50);
  EXPECT_EQ(game->UseShuffleBoost(), CANT_SHUFFLE);
  EXPECT_EQ(game->UseHintBoost(), CANT_FIND_WORD);
  EXPECT_EQ(Restored(game)->State(), WordStackGameManager::GameState::WIN);
}

TEST_F(StackRulesTest, NoHeapIsLeftWithoutAMove) {
  LoadRules();
  // Neither word can be read in these two rows, so the heap has to be changed at the start.
  EXPECT_FALSE(Begin({"CAT", "DOG"}, "TCA ODG")->LetterBoardManager().IsOutOfMove());

  // Two columns cannot take two words of six letters: the boost refuses, and a dead end lays them in rows.
  Game game = Begin({"OX", "ORANGE", "PURPLE"}, "EE GL NP AR UR OP OX");
  // Both columns drop by one. Read upwards they are then OUANGE and PRRPLE, so there is no move
  // left.
  Solve(game, "OX");
  EXPECT_EQ(TextOf(game), "PURPLE ORANGE");
  EXPECT_TRUE(Reshuffled());
  // With R and U exchanged the columns read ORANGE and PURPLE, so this heap is playable, and the
  // refused boost must leave it as it is.
  game = Begin({"ORANGE", "PURPLE"}, "EE GL NP AR RU OP");
  EXPECT_EQ(game->UseShuffleBoost(), CANT_SHUFFLE);
  EXPECT_EQ(TextOf(game), "EE GL NP AR RU OP");
  // One from the dead end and one from the refused boost.
  EXPECT_EQ(TakeProblems().size(), 2u);

  // No heap is given for these words of eleven and twelve letters. The shorter one lies on top;
  // the other way round the last S of GRASSHOPPERS would hang over a gap.
  game = Begin(std::make_shared<WSLevelModel>(1, "", Words{"BUTTERFLIES", "GRASSHOPPERS"}, "T_"));
  EXPECT_EQ(TextOf(game), "BUTTERFLIES. GRASSHOPPERS");
  EXPECT_NE(TakeProblems().at(0).find("Init WSLetterBoardManager failed T_001"), std::string::npos);
}

TEST_F(StackRulesTest, AShuffleThatIsPaidChangesTheHeap) {
  LoadRules();
  const Game game = Begin({"DOG"}, "DOG");
  // Three letters have few arrangements, so twenty shuffles would soon show one that left the heap
  // unchanged.
  for (int shuffle = 0; shuffle < 20; ++shuffle) {
    const std::string before = TextOf(game);
    EXPECT_EQ(game->UseShuffleBoost(), SUCCESS);
    EXPECT_NE(TextOf(game), before);
  }
  // LEVEL is the same from both ends, so turning its row round changes nothing.
  EXPECT_EQ(Begin({"LEVEL"}, "LEVEL")->UseShuffleBoost(), CANT_SHUFFLE);
}

TEST_F(StackRulesTest, NoHeapReadsAnOffensiveWordAtFirstOrShuffled) {
  LoadRules();
  for (int seed = 1; seed <= 100; ++seed) {
    SCOPED_TRACE(seed);
    // Seeded before Begin, so that a failing heap can be made again. The level follows the seed
    // and wraps: with 40 levels, seed 39 would take level 40 and seed 40 level 1.
    Engine::Random::Shared().Seed(seed);
    const Game game = Begin(Row(seed % Mode().MaxLevel() + 1));
    const WSLetterBoardManager& heap = game->LetterBoardManager();
    // Reads the letters anew at each call, so the second call judges the shuffled heap. A word is
    // tried from the occupied cells, in capitals like the heap's letters.
    const auto offensiveWord = [&] {
      return Testing::OffensiveWord(Level->WordList, [&](const std::string& word) {
        return std::ranges::any_of(heap.LetterList().Occupied(), [&](Vec2Int cell) {
          return heap.CanMakeThisWord(cell, Engine::ToUpper(word)).has_value();
        });
      });
    };
    EXPECT_EQ(offensiveWord(), "") << TextOf(game);
    ASSERT_EQ(game->UseShuffleBoost(), SUCCESS);
    EXPECT_EQ(offensiveWord(), "") << TextOf(game);
  }
}

TEST_F(StackRulesTest, HintsFollowTheirLetterAndBoltsRunOut) {
  LoadRules();
  Game game = Begin({"CAT", "DOG"}, "DOG CAT");
  // One hint for each unsolved word, so the third finds none.
  EXPECT_EQ(game->UseHintBoost(), SUCCESS);
  EXPECT_EQ(game->UseHintBoost(), SUCCESS);
  EXPECT_EQ(game->UseHintBoost(), CANT_FIND_WORD);
  // A hinted letter shows as a small one. The D was in the upper row and keeps its mark through
  // the fall and the record.
  Solve(game, "CAT");
  EXPECT_EQ(TextOf(game = Restored(game)), "... dOG");

  // The shuffle wipes the mark, yet DOG still counts as hinted, so no further hint is given.
  EXPECT_EQ(game->UseShuffleBoost(), SUCCESS);
  game = Restored(game);
  EXPECT_EQ(TextOf(game), Engine::ToUpper(TextOf(game)));
  EXPECT_EQ(game->UseHintBoost(), CANT_FIND_WORD);

  EXPECT_EQ(game->UseBoltBoost(), SUCCESS);
  game = Restored(game);
  EXPECT_EQ(game->LetterBoardManager().GetLetterBolts().at("DOG").size(), 3u);
  EXPECT_EQ(game->UseBoltBoost(), CANT_FIND_WORD);
}

TEST_F(StackRulesTest, OnlyAWrongWordOfThreeLettersEndsTheComboAndBonusWordsUnlock) {
  LoadRules();
  const Game game = Begin({"CART"}, "CART");
  // After this call, the two wrong letters of RT and the bonus word CAR, the combo is 1. The four
  // wrong letters of TRAC end it.
  game->ComboCount();
  EXPECT_EQ(game->ValidateWord("RT", {}), WRONG_WORD);
  EXPECT_EQ(game->ValidateWord("CAR", {}), CORRECT_BONUS_WORD);
  EXPECT_EQ(game->Save(0).Combo, 1);
  EXPECT_TRUE(game->BonusWords().empty());
  // Before the jump a bonus word is accepted but not kept, so CAR counts once more. From then on
  // it is in the record, and a restored game knows it.
  Mode().CheatJumpLevel(20);
  EXPECT_EQ(game->ValidateWord("CAR", {}), CORRECT_BONUS_WORD);
  EXPECT_EQ(Restored(game)->ValidateWord("CAR", {}), ALREADY_FOUND_BONUS_WORD);
  EXPECT_EQ(game->ValidateWord("TRAC", {}), WRONG_WORD);
  EXPECT_EQ(game->Save(0).Combo, 0);
}

TEST_F(StackRulesTest, AHeapThatDoesNotHoldTheWordsIsDropped) {
  LoadRules();
  // The first heap has an R where CAT needs its T, the second has an S too many.
  for (const char* heap : {"DOG CAR", "DOGS CAT"}) {
    const Game game = Begin({"CAT", "DOG"}, heap);
    EXPECT_TRUE(IsSound(game)) << heap;
    // The layout is moved out of the level into the record, so the level has none to offer in its
    // place. With DOG solved, only the letters of CAT may come back.
    WSLevelProgressDataModel record{.Layout = std::exchange(Level->PrefixLayout, {}), .SolvedWords = {"DOG"}};
    record.Layout.Rows.push_back({{"T", "T", "T", "T", "T"}});
    EXPECT_TRUE(IsSound(Begin(Level, &record))) << heap;
    EXPECT_EQ(TakeProblems().size(), 2u);
  }
  // No word, a word of one letter, and one of sixteen.
  for (const Words& words : {Words{}, {"A"}, {"MISUNDERSTANDING"}}) EXPECT_FALSE(WSBoardGenerator::FitsABoard(words));
}

/// The level checker. A heap that needs the fallback logs an error, which fails the test.
class StackContentTest : public StackRulesTest, public testing::WithParamInterface<const char*> {
 protected:
  StackContentTest() { Options.Mode = GetParam(); }

  // Plays each move in a game of its own, begun from the same record, and follows it until no word
  // is left. Places count from both ends, so three words that stay readable in one place each
  // already make 6 * 4 * 2 = 48 ways. The cost grows fast with the number of words.
  void ExpectEveryOrderWins(const WSLevelProgressDataModel& record) {
    for (const WSSearchWordInfoModel& move : MovesOf(Begin(Level, &record))) {
      const Game game = Begin(Level, &record);
      ASSERT_EQ(game->ValidateWord(move.Word, move.Positions), CORRECT_WORD);
      // Checked before the recursion, whose games replace Actions.
      ASSERT_FALSE(Reshuffled()) << "after " << move.Word;
      ExpectEveryOrderWins(game->Save(0));
    }
  }

  void ExpectRandomMovesWin(int seeds) {
    for (int number = 1; number <= Mode().MaxLevel(); ++number) {
      for (int seed = 0; seed < seeds; ++seed) {
        SCOPED_TRACE(Engine::Format("level {0}, seed {1}", number, seed));
        Engine::Random::Shared().Seed(seed);
        // Each move is made in a game restored from the record of the last one, so saving is
        // tested along the way. The seed fixes both the heap and the choice of moves.
        for (Game game = Begin(Row(number)); !game->GetRemainWords().empty(); game = Restored(game)) {
          const auto moves = MovesOf(game);
          ASSERT_TRUE(IsSound(game) && !moves.empty()) << TextOf(game);
          const auto& move = moves[Engine::Random::Shared().Range(0, static_cast<int>(moves.size()))];
          ASSERT_EQ(game->ValidateWord(move.Word, move.Positions), CORRECT_WORD) << move.Word;
        }
        // Taken for each seed, so that a fallback is reported with its level and seed.
        EXPECT_EQ(TakeProblems(), Words());
      }
    }
  }
};

TEST_P(StackContentTest, EveryLevelIsFairAndCanBeWon) {
  LoadRules();
  std::set<std::string> ids;
  for (int number = 1; number <= Mode().MaxLevel(); ++number) {
    SCOPED_TRACE(Engine::Format("level {0} of content/levels/{1}.json", number, Engine::ToLower(Options.Mode)));
    const Game game = Begin(Row(number));
    const std::set words(Level->WordList.begin(), Level->WordList.end());
    EXPECT_TRUE(ids.insert(Level->Id).second);
    EXPECT_EQ(words.size(), Level->WordList.size()) << "a word is there twice";
    // Levels 5, 10 and 15 must pay, and those between them must not.
    EXPECT_EQ(!Level->Rewards->Currency.IsEmpty(), number % 5 == 0) << "every fifth level pays";
    for (const std::string& word : words) {
      EXPECT_TRUE(word.size() >= 3 && word.size() <= 10) << word << " does not have 3 to 10 letters";
      EXPECT_EQ(Testing::FlawOf(word), "");
    }

    if (!Level->PrefixLayout.Rows.empty()) {
      EXPECT_EQ(TextOf(game), HeapText(WSLetterBoardManager::GeneratePuzzleFromLayout(Level->PrefixLayout)));
      // Each place counts twice, so half the moves are the places. With fewer places than words,
      // at least one word cannot be read yet.
      EXPECT_LT(MovesOf(game).size() / 2, words.size()) << "no word waits for a fall";
      ExpectEveryOrderWins(game->Save(0));
    }
    const auto crossed = std::dynamic_pointer_cast<WSCrossedLevelModel>(Level);
    // The cast gives null for a level without a crossword.
    if (!crossed) continue;
    const auto crossword = CrosswordBoardViewModel::ParseLayout(crossed->CrossedLayout);
    ASSERT_TRUE(crossword);
    EXPECT_TRUE(Testing::IsInOnePiece(*crossword)) << "the crossword is in pieces";
    // As many runs as words, and each word among the crossword's, leaves no room for a run that
    // came about by accident.
    EXPECT_EQ(Testing::CountRuns(*crossword), words.size());
    for (const std::string& word : words) EXPECT_TRUE(crossword->Words.contains(word)) << word;
  }
  ExpectRandomMovesWin(3);
}

TEST_P(StackContentTest, DISABLED_NoSeedNeedsTheFallback) {
  LoadRules();
  // By default seeds 0 to 199, where the test above tries 0 to 2.
  ExpectRandomMovesWin(Testing::FromEnvironment("ZELKIN_SEEDS", 200));
}

INSTANTIATE_TEST_SUITE_P(Modes, StackContentTest, testing::Values("STACKS", "STACKS_CROSSED"));

}  // namespace
}  // namespace Zelkin
