/*
 * Exercises level data from single small boards up to the levels that ship. The first tests build
 * levels from JSON through Tree and look at the words, collectibles, hashes and saves that come
 * out. Game stands in for the board when WordValidationManager judges words, both in the test of
 * the checking order and in the content test at the end. That last test reads the built "game"
 * document, makes one collection for each board mode and names the file and level that breaks a
 * rule.
 */
#include <set>

#include "engine/files/resources.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/economy/models/reward.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "game/board/tiles/custom_tile.h"
#include "game/board/vanity/vanity_config.h"
#include "game/extras/finished_daily_puzzle_model.h"
#include "game/extras/levels/uncross_level_model.h"
#include "game/features/prizewheel/weighted_list.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/levels/quarrick_level_model.h"
#include "game/model/progress/saved_level_model.h"
#include "game/model/progress/word_validator_tracker.h"
#include "game/model/time/date_utils.h"
#include "game/model/validation/word_checkers.h"
#include "game/model/validation/word_validation_manager.h"
#include "game/model/words/language_helper.h"
#include "game/model/words/word_search_utils.h"
#include "tests/support/engine_test.h"
#include "tests/support/game/crossword_checks.h"
#include "tests/support/game/word_checks.h"
#include "tests/support/record_values.h"

namespace Zelkin {
namespace {

using LevelsTest = Testing::EngineTest;
using Veltrane::AttrDic;

AttrDic Tree(std::string_view json) {
  return Veltrane::JsonAttrParser::SimpleParse(json).AsDic();
}

// Writes each word with its direction, start and clue, in the order of Words: "CARv0,0?" is CAR
// running down from row 0, column 0, with the clue "?".
std::string WordsOf(const LevelModel& level) {
  std::string text;
  for (const auto& [name, word] : level.Words) {
    const bool isAcross = word.Direction == WordData::WordDirection::HORIZONTAL;
    text += Engine::Format("{0}{1}{2},{3}{4} ", name, isAcross ? ">" : "v", word.Row, word.Column, word.Question);
  }
  return text;
}

// Rows may be shorter than the widest one. CAT runs across the top and CAR down the first column;
// the X stands alone and makes no word.
constexpr const char* kCatAndCar =
    R"({"data": {"letters": ["C", "A", "T", "R"], "board": [["C", "A", "T"], ["A"], ["R", "", "", "X"]],
        "questions": {"CAR": "?"}}, "rewards": {"gold": 5}})";

TEST_F(LevelsTest, WordsAreFoundInReadingOrder) {
  const LevelModel crossed(Tree(kCatAndCar), 1);
  EXPECT_EQ(WordsOf(crossed), "CAT>0,0 CARv0,0? ");
  EXPECT_TRUE(crossed.HasReward());
  // A flat board is cut into rows by its size, here 2 rows of 3, and its last cell may be missing.
  // As the words are listed, the run AX is not taken for one.
  EXPECT_EQ(
      WordsOf(LevelModel(Tree(R"({"data": {"words": ["CAT"], "size": [2, 3], "board": ["C","A","T","A","X"]}})"), 1)),
      "CAT>0,0 ");
  EXPECT_EQ(
      WordsOf(QuarrickLevelModel(Tree(R"({"data": {"words": ["SUN", "MOON", "I"], "questions": ["?"]}})"), 0, 1, {})),
      "SUN>0,0? MOON>1,0 ");
}

TEST_F(LevelsTest, AWheelMustSpellEveryWordWithEachLetterOnce) {
  LevelModel level(Tree(R"({"data": {"board": [["N", "O", "O", "N"]]}})"), 1);
  EXPECT_EQ(level.FindFlaw(), "") << "answers are typed";
  // NOON needs two N and two O. A spare X does no harm, but in the next wheel the second O is
  // missing.
  level.OriginalLetters = u"ONXNO";
  EXPECT_EQ(level.FindFlaw(), "");
  level.OriginalLetters = u"ONXN";
  EXPECT_EQ(level.FindFlaw(), "its letters do not spell NOON");
  EXPECT_EQ(LevelModel(AttrDic(), 1).FindFlaw(), "it has no words");
}

TEST_F(LevelsTest, BadBoardsAreLoggedWithTheirIdAndLeaveTheOthers) {
  // "a" and "c" are two models of level 3. "b" has a negative size, which must be logged under its
  // level number and must not stop the others.
  const LevelModelCollection levels(Tree(R"({
      "a": {"level_id": 3, "difficulty": "hard"}, "b": {"level_id": 1, "data": {"words": [], "size": [-1, 2000000000]}},
      "c": {"level_id": 3, "title": "second", "data": {"board": []}}})"));
  EXPECT_NE(TakeProblems().at(0).find("Level 1 "), std::string::npos);
  EXPECT_EQ(levels.GetNumOfLevels(), 2);
  EXPECT_EQ(levels.GetLevel(3, 7)->Title, "second");
  // The difficulty was given in "a" but is read through the second model: the models of a level
  // share this data.
  EXPECT_EQ(levels.GetLevel(3, 1)->SharedData->Difficulty, LevelDifficulty::Hard);
  EXPECT_EQ(levels.GetLevel(5, 0), nullptr);
  // The index of the next model goes round: 0 leads to 1, and 1, the last, back to 0.
  EXPECT_EQ(levels.GetNextModelIndexToPlay(3, 0), 1);
  EXPECT_EQ(levels.GetNextModelIndexToPlay(3, 1), 0);
}

TEST_F(LevelsTest, CollectiblesDecideTheTypeAndBadOnesAreHarmless) {
  const LevelModel level(Tree(R"({"collectibles": [
      {"resource": {"pos": [0, 1], "type": "gold", "amount": 0}}, {"dragon": {}},
      {"squirrel": {"pos": [2, 5], "tries": 4}}, {"Bomb": {"pos": [1, 1], "tries": 3}}]})"),
                         0, 1, nullptr);
  EXPECT_EQ(TakeProblems().size(), 3u);
  EXPECT_EQ(level.SharedData->Type, LevelType::SQUIRREL);
  // A refused collectible leaves a model of type NONE in its place, so the position still gives
  // something that can be dereferenced.
  EXPECT_EQ(level.GetCollectibleAtPos({0, 1})->Type, CollectibleType::NONE);
  EXPECT_EQ(level.GetCollectibleAtPos({2, 5})->Tries, 0);
  EXPECT_EQ(level.GetCollectibleAtPos({1, 1})->Tries, 3);
}

TEST_F(LevelsTest, BagsPowerUpsAndScoresReadTheirParameters) {
  const LevelModel level(Tree(R"({"collectibles": [
      {"bag": {"pos": [0, 0]}}, {"power_up": {"pos": [0, 1], "type": "Hint"}}, {"power_up": {"pos": [0, 2], "type": "axe"}}]})"),
                         0, 1, nullptr);
  const auto at = [&](int column) -> const BaseCollectibleModel& { return *level.GetCollectibleAtPos({0, column}); };
  // A bag that names no reward holds 1 gold.
  EXPECT_EQ(dynamic_cast<const BagCollectibleModel&>(at(0)).Reward->Currency["gold"], 1);
  EXPECT_EQ(at(1).Type, CollectibleType::POWER_UP);
  EXPECT_EQ(at(2).Type, CollectibleType::NONE);
  // The three letters of ÉTÉ count, not its five bytes. Times 3 makes 9, of which 6 are extra;
  // adding 3 gives 3 extra.
  EXPECT_EQ(ExtraScoreCollectibleModel(Tree(R"({"pos": [0, 3], "type": "*", "value": 3})")).GetExtraScore("ÉTÉ"), 6);
  EXPECT_EQ(ExtraScoreCollectibleModel(Tree(R"({"pos": [0, 3], "type": "+", "value": 3})")).GetExtraScore("ÉTÉ"), 3);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(LevelsTest, AnUncrossedRowSurvivesARecord) {
  // The result is dropped: the call is there so that the record type is known before it is written
  // and read.
  Engine::Type::Of<UncrossLevelModel>();
  const UncrossLevelModel row(7, "Pets", {"CAT"}, {"C", "A", "T"}, true);
  UncrossLevelModel read;
  Engine::ReadRecord(read, Engine::WriteRecord(row));
  EXPECT_EQ(read.GetId(), "007");
  EXPECT_EQ(read.ToString(), row.ToString());
}

TEST_F(LevelsTest, VanityItemsNeedTheirKeysAndTheirPrefix) {
  const auto config = VanityConfigParser::Parse(Tree(R"({"wheels": [
      {"id": "wheel_oak", "name_tid": "n", "unlock_type": "UNLOCK_BY_AD", "unlock_value": "{\"ads\": 3}"},
      {"id": "tile_oak", "name_tid": "n", "unlock_type": "unlock_by_ad", "unlock_value": 1}, {"id": "wheel_bare"}]})"));
  const auto wheels = config->GetItemsByType(VanityItem::ItemType::Wheel);
  ASSERT_EQ(wheels.size(), 1u);
  // The unlock value is itself JSON inside a string and is parsed when it is asked for as a
  // dictionary.
  EXPECT_EQ(wheels[0]->UnlockDicValue()["ads"].ToInt(), 3);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(LevelsTest, TheHashIsFixedAndSurvivesTheCache) {
  // These numbers must not change between builds, as a save keeps the hash of its level and is
  // given up when it differs.
  EXPECT_EQ(LevelModel::HashOf(""), 371857150);
  EXPECT_EQ(LevelModel::HashOf("abc"), 1099313834);
  const AttrDic entry = Tree(kCatAndCar);
  // Goes through text and back, as a cached document does. If that changed the hash, saved
  // progress would be lost on the next start.
  EXPECT_EQ(LevelModel(entry, 1).LevelHash,
            LevelModel(Tree(Veltrane::JsonAttrSerializer().Serialize(entry)), 1).LevelHash);
}

TEST_F(LevelsTest, ASavedLevelComesBackWholeOrStartsFresh) {
  const LevelModel level(Tree(kCatAndCar), 1);
  SharedWords bonus;
  const auto saved = SavedLevelModel::Create(level, bonus);
  // Create has tied bonus to the list of the saved level, so this word is part of the save.
  bonus->push_back("ART");
  saved->FreshStart = false;
  saved->WordsFound = {"CAR", "GONE"};
  Testing::FillRecord(saved->BoardState[0].Column[1].emplace());
  saved->ValidationAmountByType[WordValidationResult::InBoard] = 2;

  Engine::Type::Of<SavedLevelModel>();
  const auto read = std::make_shared<SavedLevelModel>();
  // The save passes through both forms one after the other, the parser's and the record's, and
  // must come out equal to the original.
  Engine::ReadRecord(*read, Engine::WriteRecord(*SavedLevelParser::Deserialize(SavedLevelParser::Serialize(*saved))));
  EXPECT_EQ(Engine::WriteRecord(*read), Engine::WriteRecord(*saved));

  std::vector<std::string> found;
  // GONE is not a word of this level and is dropped. The bonus words are not copied: bonus now
  // points at the list inside the model.
  read->LoadWords(found, level, bonus);
  EXPECT_EQ(found, std::vector<std::string>{"CAR"});
  EXPECT_EQ(bonus.get(), &read->BonusWordsFound);
  EXPECT_EQ(bonus->size(), 1u);

  found.clear();
  // Another hash means that the level was changed, so the found words and the bonus words are
  // cleared and the level starts afresh.
  ++read->LevelHash;
  read->LoadWords(found, level, bonus);
  EXPECT_TRUE(found.empty() && bonus->empty() && read->FreshStart);
}

// Plays two parts for WordValidationManager: the board with its words, and the runner of its
// coroutines. StopCoroutine does nothing, so what was started runs to its end.
struct Game : Engine::Object, GameplayWordQuestions, Veltrane::ICoroutineRunner {
  bool HasThisWord(const std::string& word) const override { return std::ranges::count(Words, word); }
  const std::vector<std::string>& GetFoundWords() const override { return Found; }
  const std::vector<std::string>& GetBonusWords() const override { return Bonus; }
  Engine::Routine StartCoroutine(Engine::Routine routine) override { return Engine::Routines::Get().Start(routine); }
  void StopCoroutine(const Engine::Routine&) override {}
  std::vector<std::string> Words{"CAT", "ACT", "ARSE"}, Found{"ACT"}, Bonus{"RAT"};
};

TEST_F(LevelsTest, WordsAreCheckedInOrderAgainstTheCurrentBoard) {
  const auto manager = std::make_shared<WordValidationManager>();
  auto game = std::make_shared<Game>();
  manager->Initialize(game.get(), game.get());
  // Initialize works through the coroutine runner, so some frames have to pass before the first
  // word is judged.
  Frames(4);
  // Made before the first Validate, as it counts the results that the manager reports from then
  // on.
  const WordValidatorTracker tracker(*manager);
  using enum ConnectActionStatus;
  // The order of the checks shows in words that fit two of them: ARSE is on the board and still
  // wrong, and ACT is on the board but already found. CART is not on the board and counts as a
  // bonus, even in lower case.
  for (const auto& [word, status] : {std::pair{"A", WRONG_WORD},
                                     {"ARSE", WRONG_WORD},
                                     {"CAT", CORRECT_WORD},
                                     {"ACT", ALREADY_FOUND_WORD},
                                     {"cart", CORRECT_BONUS_WORD},
                                     {"RAT", ALREADY_FOUND_BONUS_WORD},
                                     {"TRC", WRONG_WORD}}) {
    EXPECT_EQ(manager->Validate(word), status) << word;
  }
  EXPECT_EQ(tracker.GetValidatedWordsWithResult(WordValidationResult::Invalid), 6);
  Veltrane::AttrDic tracked;
  tracker.AddTrackingGameData(tracked);
  EXPECT_EQ(tracked["number_Invalid_combinations"].ToInt(), 6);
  EXPECT_GT(tracked["number_total_combinations"].ToInt(), 6);

  struct AnyWord final : IWordChecker {
    ConnectActionStatus ValidateWord(const std::string&, const GameplayWordQuestions*) const override {
      return CORRECT_WORD;
    }
  };
  manager->RegisterWordChecker(std::make_shared<AnyWord>());
  EXPECT_EQ(manager->Validate("QQQ"), CORRECT_WORD);
  // The manager was given plain pointers and the old board goes with this assignment, so
  // Initialize has to hand over the new one before the next Validate.
  game = std::make_shared<Game>();
  game->Words = {"TRC"};
  manager->Initialize(game.get(), game.get());
  EXPECT_EQ(manager->Validate("TRC"), CORRECT_WORD);
  EXPECT_EQ(manager->Validate("QQQ"), WRONG_WORD) << "another board's checker has gone with it";
  // The three are CAT, QQQ while AnyWord was registered, and TRC on the second board.
  EXPECT_EQ(tracker.GetValidatedWordsWithResult(WordValidationResult::InBoard), 3) << "it still listens";
}

// The place of a letter in its alphabet, from 1, is a digit, and the base is two more than the
// number of letters. ABC is 1*28*28 + 2*28 + 3 = 843 with 26 letters, and да is 5*35 + 1 = 176
// with 33.
TEST(WordCodeTest, LettersAreDigitsOfTheirAlphabet) {
  for (const auto& [language, word, code] :
       {std::tuple{"en", "ABC", 843}, {"es", "año", 1668}, {"de", "Über", 836243}, {"ru", "да", 176}}) {
    EXPECT_EQ(LanguageHelper::ComputeLongValue(word, AlphabetConstraints::Lang(language)), code) << word;
  }
}

TEST_F(LevelsTest, HelpersFormatAndCount) {
  using WordSearch::Utils;
  // Numbers below 10000 are written out, larger ones shortened. The times below leave out empty
  // parts: 24 * 60 + 2 minutes have no hours to show, and 125 seconds have none either.
  EXPECT_EQ(Utils::FormatNumber(9999) + Utils::FormatNumber(12340) + Utils::FormatNumber(100000000), "9,99912.34K100M");
  EXPECT_EQ(Utils::ToReadableString(std::chrono::minutes(24 * 60 + 2)), "1 day, 2 minutes");
  EXPECT_EQ(ZKUtils::GetLocalizedTime(3725, true) + " " + ZKUtils::GetLocalizedTime(125, true), "01:02:05 02:05");
  // Just {1:N0} counts: doubled braces are escaped, "a" is not a number, and the last brace is not
  // closed.
  EXPECT_EQ(ZKUtils::StringParameters("{{0}} {1:N0} {a} {0"), 1);

  const Veltrane::DateTime wednesday(2024, 3, 6, 15, 30);
  // Day 1 is Monday, so from Wednesday, 6 March, the search gives the 4th going back and the 11th
  // going on.
  EXPECT_EQ(DateUtils::DateId(DateUtils::GetPreviousDayOfWeekForDate(1, wednesday)), "20240304");
  EXPECT_EQ(DateUtils::DateId(DateUtils::GetNextDayOfWeekForDate(1, wednesday)), "20240311");
  EXPECT_EQ(DateUtils::GetWeekOfYear(wednesday), 10);
  // 2 January 2021 still belongs to the last week of 2020, as weeks are counted by ISO 8601.
  EXPECT_EQ(DateUtils::GetWeekOfYear({2021, 1, 2}), 53);

  EXPECT_EQ(Utils::GetRandomWeightedIndex({0, 0, 5}), 2);
  EXPECT_EQ(Utils::GetRandomWeightedIndex({}), 0);
  int firsts = 0;
  // A weight of 1 in 4 gives about 1000 of 4000 draws. The standard deviation is about 27, so a
  // margin of 200 practically never fails by chance.
  for (int draw = 0; draw < 4000; ++draw) firsts += Utils::GetRandomWeightedIndex({1, 0, 3}) == 0;
  EXPECT_NEAR(firsts, 1000, 200);
}

TEST_F(LevelsTest, ADailyPuzzleKeepsItsBestResultAndComesBackWhole) {
  // Starts paid and with 3 rewards: the worse result of 2 must not lower the 3, and repeating must
  // clear the payment.
  FinishedDailyPuzzleModel puzzle{.DateId = "20240305", .AchievedRewards = 3, .Payed = true};
  puzzle.UpdatePuzzleResults(2);
  puzzle.RepeatDailyPuzzle();
  const AttrDic stored = FinishedDailyPuzzleParser::Serialize(puzzle);
  EXPECT_EQ(stored.ToString(),
            R"({"date_id":20240305, "rewards":3, "finished":false, "repeating":true, "played":true, "payed":false})");
  EXPECT_EQ(FinishedDailyPuzzleParser::Deserialize(stored), puzzle);
  EXPECT_EQ(FinishedDailyPuzzleParser::Deserialize(AttrDic()), FinishedDailyPuzzleModel{.Repeating = false});
}

TEST_F(LevelsTest, AWeightedListMergesAndDrawsEachValueOnce) {
  WeightedList<int> list;
  ASSERT_TRUE(list.TryParse(
      Tree(R"({"l": [{"w":2,"v":"7"}, {"w":0,"v":8}, {"w":1,"v":3}, {"w":1,"v":7}]})")["l"].AsList(), list));
  EXPECT_EQ(list.ToString(), "Weighted list: { [w:3]-->7  [w:1]-->3 }  [ MinValue: 3  MaxValue: 7  TotalWeight: 4 ]\n");
  int sevens = 0;
  for (int draw = 0; draw < 4000; ++draw) sevens += list.Get() == 7;
  EXPECT_NEAR(sevens, 3000, 250);
  std::string draws, drawsOfCopy;
  // The body draws from the list and the loop step from the copy, so both texts grow to 100
  // digits. A copy that repeated the random sequence of its source would make them equal.
  for (WeightedList copy = list; draws.size() < 100; drawsOfCopy += Engine::ToText(copy.Get())) {
    draws += Engine::ToText(list.Get());
  }
  EXPECT_NE(draws, drawsOfCopy);
  // The list holds 7 and 3, so whatever the order, the third call finds it empty and adds 0.
  EXPECT_EQ(list.GetAndRemove() + list.GetAndRemove() + list.GetAndRemove(), 10);
}

// Every level of a board mode, as the build made it, against the rules in content/levels/README.md.
struct BoardContent {
  // Section and Key lead to the levels within the config; File just names the source in messages.
  const char *File, *Section, *Key;
  bool HasClues;
};
// GoogleTest finds this by its name and argument type and prints the file instead of the raw bytes
// of the struct.
void PrintTo(const BoardContent& content, std::ostream* out) {
  *out << content.File;
}

class LevelContentTest : public Testing::EngineTest, public testing::WithParamInterface<BoardContent> {
 protected:
  static std::string Made(const char* name) { return Engine::Resources::Get().Load<Engine::TextAsset>(name)->Text; }
};

TEST_P(LevelContentTest, EveryLevelIsFairAndCanBeWon) {
  const auto [file, section, key, hasClues] = GetParam();
  const bool hasWheel = section != std::string("crossword-uncrossed");
  const AttrDic entries = Tree(Made("game"))["config"][section][key].AsDic();
  const LevelModelCollection levels = hasWheel ? LevelModelCollection(entries) : QuarrickLevelModelCollection(entries);
  const auto manager = std::make_shared<WordValidationManager>();
  const auto empty = std::make_shared<Game>();
  empty->Words = empty->Found = empty->Bonus = {};
  manager->Initialize(empty.get(), empty.get());
  Frames(4);

  ASSERT_GT(levels.GetNumOfLevels(), 1);
  const std::string everyday = Engine::ToUpper(Made("words/en/everyday"));
  std::set<std::u16string> wheels;
  for (int id = 1; id <= levels.GetNumOfLevels(); ++id) {
    SCOPED_TRACE(Engine::Format("level {0} of content/levels/{1}", id, file));
    const LevelModel& level = *levels.GetLevel(id, 0);
    // Words has one entry for each text, so a word placed twice makes it smaller than the number
    // of runs on the board.
    ASSERT_EQ(level.Words.size(), Testing::CountRuns(level)) << "a word is there twice";
    ASSERT_FALSE(level.Words.empty());
    EXPECT_TRUE(level.IsUncross || Testing::IsInOnePiece(level)) << "the crossword is in pieces";
    EXPECT_EQ(level.HasReward(), id % 5 == 0) << "every fifth level pays";
    std::u16string wheel = level.Letters;
    // Sorting makes wheels with the same letters in another order equal, and std::ranges::includes
    // needs both sides sorted. It also counts repeats: NOON is not within a wheel with a single O.
    std::ranges::sort(wheel);
    EXPECT_TRUE(!hasWheel || wheels.insert(wheel).second) << "an earlier level has this wheel";
    const auto canSpell = [&](const std::string& word) {
      std::u16string letters = Engine::ToUtf16(word);
      std::ranges::sort(letters);
      return std::ranges::includes(wheel, letters);
    };
    for (const std::string_view line : Engine::Split(Engine::Trim(everyday), '\n')) {
      const std::string word(line);
      // Without clues the player guesses from the letters, so each everyday word that the wheel
      // can spell has to be on the board.
      EXPECT_TRUE(hasClues || !canSpell(word) || level.Words.contains(word)) << "players expect it to count: " << word;
    }

    for (const auto& [text, word] : level.Words) {
      SCOPED_TRACE(text);
      EXPECT_TRUE(!hasWheel || canSpell(text)) << "the wheel cannot spell it";
      EXPECT_EQ(Testing::FlawOf(text), "");
      EXPECT_GE(word.Length(), section == std::string("crossed-levels") ? 3 : 2) << "it is too short";
      // With a clue, the word is put on the board, so only a check that comes before the board can
      // refuse it. Without one, the board stays empty and the word has to pass as a bonus word
      // from the dictionary.
      empty->Words = hasClues ? std::vector{text} : std::vector<std::string>();  // without a clue it must be guessable
      EXPECT_NE(manager->Validate(text), ConnectActionStatus::WRONG_WORD) << "offensive, or not in the dictionary";
      if (!hasClues) continue;
      const std::string clue = Engine::ToUpper(word.Question);
      EXPECT_TRUE(!clue.empty() && Engine::Length16(clue) <= 55) << "no clue, or more than 55 characters: " << clue;
      // With every other character turned into a space and one space at each end, the answer is
      // found as a whole word: CAT is found in "CAT-LIKE" but not in "CATTLE".
      std::string spaced = " " + clue + " ";
      std::ranges::replace_if(
          spaced, [](char letter) { return letter < 'A' || letter > 'Z'; }, ' ');
      EXPECT_EQ(spaced.find(" " + text + " "), std::string::npos) << "the clue holds its answer: " << clue;
    }
  }
}

INSTANTIATE_TEST_SUITE_P(
    Boards, LevelContentTest,
    testing::Values(BoardContent{"crossword_crossed.json", "crossword-crossed", "levels", true},
                    BoardContent{"vessen_theme_wheel.json", "vessen-theme-wheel", "levels", true},
                    BoardContent{"vessen_theme_hint_wheel.json", "vessen-theme-hint-wheel", "levels", true},
                    BoardContent{"quarrick.json", "crossword-uncrossed", "levels", true},
                    BoardContent{"crossed.json", "crossed-levels", "crossed-levels", false},
                    BoardContent{"uncrossed.json", "uncrossed-levels", "uncrossed-levels", false}));

}  // namespace
}  // namespace Zelkin
