/*
 * Checks the rules of the word search without a screen: how boards are generated, how words and
 * boosts are judged, and how progress survives being saved and restored. Most tests make a model
 * with Level, act on it and compare counts of tile marks, or pass its record through
 * RestoreCatAndDog. The last test walks through the level content, builds boards from many seeds
 * and looks for words that are flawed, hidden in one another or too large for their grid.
 */
#include <climits>
#include <set>

#include "engine/files/file.h"
#include "engine/math/random.h"
#include "engine/object/record.h"
#include "game/model/wordsearch/wsr_level_model.h"
#include "game/wordsearch/rules/puzzle_generator_manager.h"
#include "tests/support/game/game_test.h"
#include "tests/support/game/word_checks.h"

namespace Zelkin::WordSearch {
namespace {

using Engine::Vec2Int;
using SearchRulesTest = Testing::GameTest;

BaseGamePlayModel Level(Vec2Int size, const std::vector<std::string>& words) {
  return {PuzzleGeneratorManager::GeneratePuzzleBoard(size, words), nullptr};
}

// The row's words must be those the record was made with, so callers save a level of "cat" and
// "dog". The result is null when the record is refused.
std::shared_ptr<BaseGamePlayModel> RestoreCatAndDog(const WSRLevelProgressDataModel& record) {
  const auto row = std::make_shared<WSRLevelModel>();
  row->WordList = {"cat", "dog"};
  return BaseGamePlayModel::Restore(record, row);
}

std::ptrdiff_t Count(const BaseGamePlayModel& level, TileDisplayType type) {
  // The projection is called through the shared pointers in Tiles, so none of them may be null.
  return std::ranges::count(level.Board().Tiles, type, &BoardTileModel::DisplayType);
}

/// What can be read on a board: from each of its letters to the edge, in every direction.
std::string Readings(const PuzzleBoard& board) {
  std::u16string all;
  for (const auto& tile : board.Tiles) {
    for (int direction = 0; direction < kDirectionCount; ++direction) {
      const Placement line{tile->Position(), static_cast<WordDirection>(direction)};
      for (int letter = 0; IsOnBoard(line.Cell(letter), board.Size); ++letter)
        all += board.At(line.Cell(letter)).GetCharacter(true);
      // The space ends a line, so that no word can be found across the end of one reading and the
      // start of the next.
      all += u' ';
    }
  }
  return Engine::ToUtf8(all);
}

TEST_F(SearchRulesTest, DirectionsTakeTurnsAndTheBoardGrowsUntilTheWordsFit) {
  const PuzzleBoard roomy = PuzzleGeneratorManager::GeneratePuzzleBoard({9, 9}, {"ab", "cd", "ef"});
  // The first word takes direction 1, the second 2 and the third 3, so directions follow the order
  // of the words here and are not drawn at random.
  for (int word = 0; word < 3; ++word) EXPECT_EQ(roomy.Words[word]->Position().Direction, WordDirection(word + 1));
  // Three words of two letters that share no tile leave 6 tiles that are not filler.
  EXPECT_EQ(std::ranges::count(roomy.Tiles, false, &BoardTileModel::IsFakeTile), 6);
  EXPECT_EQ(Level({5, 5}, {"lantern"}).Board().Size, (Vec2Int{7, 7}));
  // A size of zero or less is accepted and grows to the longest word. "été" has three letters but
  // five bytes in UTF-8, so 3x3 shows that letters are counted.
  EXPECT_EQ(Level({0, -4}, {"été"}).Board().Size, (Vec2Int{3, 3}));
  // With the last argument true, the filler too is drawn from the letters of the words.
  for (const auto& tile : PuzzleGeneratorManager::GeneratePuzzleBoard({4, 4}, {"ox"}, true).Tiles) {
    EXPECT_TRUE(tile->GetCharacter(true) == u'o' || tile->GetCharacter(true) == u'x');
  }
  // A direction covers 45 degrees around its own angle, and the lower border belongs to it: 22.4
  // is still 0, 22.5 is already 1, and from 337.5 on the circle is back at 0.
  for (const auto& [angle, direction] : {std::pair{22.4f, 0}, {22.5f, 1}, {180.f, 4}, {337.4f, 7}, {337.5f, 0}}) {
    EXPECT_EQ(GetDirectionByAngle(angle), WordDirection(direction)) << angle;
  }
}

TEST_F(SearchRulesTest, WordsBoostsAndCountersSurviveARecord) {
  using enum ConnectActionStatus;
  BaseGamePlayModel level = Level({6, 5}, {"cat", "dog"});
  const Placement cat = level.HasThisWord("cat")->Position();
  // Two words give two hints, one for each first letter, and the third is refused. The clear boost
  // below works once.
  for (const bool isLeft : {true, true, false}) EXPECT_EQ(level.UseHintBoost() == UseBoostErrorCode::SUCCESS, isLeft);
  for (const bool isLeft : {true, false}) EXPECT_EQ(level.UseClearBoost() == UseBoostErrorCode::SUCCESS, isLeft);
  EXPECT_EQ(level.CheckThisWord("tac", cat), WRONG_WORD);
  EXPECT_EQ(level.CheckThisWord("cat", cat), CORRECT_WORD);
  EXPECT_EQ(level.CheckThisWord("cat", cat), ALREADY_FOUND_WORD);
  // The record keeps whole seconds, so 12.9 comes back as 12.
  level.UpdateTimePlayed(12.9);

  const auto restored = RestoreCatAndDog(level.Save());
  // Saving the restored model again must give the same text, which covers fields that the checks
  // below leave out.
  EXPECT_EQ(Engine::WriteRecord(restored->Save()), Engine::WriteRecord(level.Save()));
  // Both words were hinted, but "cat" has been found since and no longer shows its hint.
  EXPECT_EQ(Count(*restored, TileDisplayType::HINTED), 1);
  // The two words have no letter in common and so cannot cross: 30 tiles less 6 letters are 24
  // fillers, and 12 is half of them.
  EXPECT_EQ(Count(*restored, TileDisplayType::CLEARED), 12);
  EXPECT_EQ(restored->TimePlayed(), 12);
  // Wrong, correct and repeated tries count as combinations, 3 in all, but the repeated one is not
  // an invalid one.
  EXPECT_EQ(restored->TotalCombination(), 3);
  EXPECT_EQ(restored->TotalInvalidCombinations(), 1);
  EXPECT_EQ(restored->CheckLevelStatus(), GameStatus::PLAYING);
  restored->CheckThisWord("dog", level.HasThisWord("dog")->Position());
  EXPECT_EQ(restored->CheckLevelStatus(), GameStatus::WIN);
}

TEST_F(SearchRulesTest, AHintMarksALetterThatHasNoMarkYet) {
  PuzzleBoard board{{2, 2}};
  for (int cell = 0; cell < 4; ++cell) {
    // Tiles are stored column by column, at X * height + Y. "coax" therefore puts c at 0,0, o
    // below it at 0,1, a at 1,0 and x at 1,1.
    board.Tiles.push_back(std::make_shared<BoardTileModel>(std::u16string_view(u"coax")[cell],
                                                           Engine::Vec2Int{cell / 2, cell % 2}, false));
  }
  const Placement right{{0, 0}, WordDirection::RIGHT};
  board.Words = {std::make_shared<WordModel>("ca", right),
                 std::make_shared<WordModel>("co", Placement{{0, 0}, WordDirection::BOTTOM}),
                 std::make_shared<WordModel>("xo", Placement{{1, 1}, WordDirection::LEFT})};
  BaseGamePlayModel level(std::move(board), nullptr);
  // The three words begin at two letters, c and x, so two hints find a letter without a mark.
  for (const int marks : {1, 2}) {
    EXPECT_EQ(level.UseHintBoost(), UseBoostErrorCode::SUCCESS);
    EXPECT_EQ(Count(level, TileDisplayType::HINTED), marks);
  }
  EXPECT_EQ(level.UseHintBoost(), UseBoostErrorCode::ALREADY_USED) << "\"ca\" and \"co\" begin at one letter";
  // Finding "ca" takes the mark off c, which "co" still needs as its first letter, so a hint is
  // possible again and the count returns to 2.
  level.CheckThisWord("ca", right);
  EXPECT_EQ(level.UseHintBoost(), UseBoostErrorCode::SUCCESS);
  EXPECT_EQ(Count(level, TileDisplayType::HINTED), 2);
}

TEST_F(SearchRulesTest, RecordsThatCannotBePlayedAreDropped) {
  using Record = WSRLevelProgressDataModel;
  // Each entry spoils a sound record in one way. The INT_MAX cases would overflow if sizes were
  // multiplied or steps added before the range is checked, and 8 is one past the last direction.
  const std::vector<void (*)(Record&)> damages = {
      [](Record& record) { record.GameMode = 1; },
      [](Record& record) { record.BoardTileData.pop_back(); },
      [](Record& record) { record.BoardHeight = 0; },
      [](Record& record) { record.BoardWidth = record.BoardHeight = INT_MAX; },
      [](Record& record) { record.Words[0].startPosX = INT_MAX; },
      [](Record& record) { record.Words[0].direction = 8; },
      [](Record& record) { record.Words[0].word = "caterpillar"; },
      [](Record& record) { record.Words[1] = record.Words[0]; },
      [](Record& record) { record.Words.clear(); },
      [](Record& record) { record.FoundWords = {"cow"}; },
      [](Record& record) { record.FoundWords = {"cat"}; },  // traced from the corner upwards
  };
  for (std::size_t index = 0; index < damages.size(); ++index) {
    // A fresh record for each case keeps one damage from hiding another.
    Record record = Level({5, 5}, {"cat", "dog"}).Save();
    damages[index](record);
    EXPECT_FALSE(RestoreCatAndDog(record)) << index;
    // Exactly one problem is reported for a refused record, and taking it here leaves none for the
    // next case.
    EXPECT_EQ(TakeProblems().size(), 1u) << index;
  }
}

using SearchContentTest = SearchRulesTest;

TEST_F(SearchContentTest, EveryLevelIsSound) {
  constexpr int kSeeds = 200;
  Options.Mode = "SEARCH";
  Load();
  std::set<std::string> ids;
  // The loop ends at the first level without a row, so levels must be numbered from 1 without
  // gaps.
  for (int level = 1; const auto row = PuzzleGeneratorManager::GenerateLevelDataModel(level); ++level) {
    SCOPED_TRACE(Engine::Format("level {0} of content/levels/search.json", level));
    EXPECT_TRUE(ids.insert(row->Id).second);
    EXPECT_EQ(row->Rewards->Currency.Count(), 0);
    for (const std::string& word : row->WordList) {
      EXPECT_GE(word.size(), 3u) << word;
      // A word may lie along the longer side, and a diagonal is no longer than the shorter one.
      EXPECT_LE(std::ssize(word), std::max(row->BoardWidth, row->BoardHeight)) << word << " does not fit the grid";
      EXPECT_EQ(word.find_first_not_of("abcdefghijklmnopqrstuvwxyz"), std::string::npos) << word;
      EXPECT_EQ(Testing::FlawOf(word), "");
      const std::string backwards(word.rbegin(), word.rend());
      // The word finds itself in the list, so the count is 1 when all is well. Its reverse counts
      // too, because words may run in opposite directions on a board.
      const auto holdsIt = [&](const std::string& other) {
        return other.find(word) != std::string::npos || other.find(backwards) != std::string::npos;
      };
      EXPECT_EQ(std::ranges::count_if(row->WordList, holdsIt), 1) << word << " is there twice, or inside another";
    }

    int grown = 0;
    // The limit is read anew at each turn: 40 seeds are tried, and as soon as one board has grown
    // the loop goes on to 200.
    for (int seed = 0; seed < (grown > 0 ? kSeeds : kSeeds / 5); ++seed) {  // fewer do where no board has grown
      // Seeding the shared generator makes the board of a failing seed repeatable.
      Engine::Random::Shared().Seed(seed);
      const auto model = PuzzleGeneratorManager::GenerateGamePlayBaseOnLevel(level);
      const PuzzleBoard& board = model->Board();
      ASSERT_EQ(board.Words.size(), row->WordList.size());
      for (const auto& word : board.Words) ASSERT_TRUE(board.Reads(word->Word(), word->Position())) << seed;
      if (seed < 2) {
        // The readings are made once, when the lambda is created, and then searched for each word
        // asked about.
        const auto reads = [&, all = Readings(board)](const std::string& word) { return all.find(word) != all.npos; };
        EXPECT_EQ(Testing::OffensiveWord(row->WordList, reads), "") << seed;
      }
      grown += board.Size != Vec2Int{row->BoardWidth, row->BoardHeight};
    }
    // Up to 10 of the 200 boards may have grown beyond the size in the row.
    EXPECT_LE(grown, kSeeds / 20) << "the words fill too much of the grid";
  }
  // Without this, content that failed to load would end the loop at once and pass.
  EXPECT_GT(ids.size(), 1u);
}

}  // namespace
}  // namespace Zelkin::WordSearch
