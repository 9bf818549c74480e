/*
 * Compares looking up words in the game's two checkers with looking them up in ordinary hash sets
 * of strings. Both benchmarks load their lists before the timed loop and then go round the same
 * eight spellings, testing each against the offensive words and the dictionary. The checkers read
 * compact word code files, the plain sets read text.
 */
#include <benchmark/benchmark.h>

#include <unordered_set>

#include "engine/files/file.h"
#include "engine/object/text.h"
#include "game/model/validation/word_checkers.h"

namespace {

using namespace Zelkin;

/// As the wheel spells them; half are no words.
const std::string kSpelled[] = {"TEA", "AET", "STONE", "NOTSE", "GARDEN", "DRAGNE", "PICTURE", "CRUTPIE"};

std::shared_ptr<const WordCodeSet> ReadList(const char* file) {
  return std::make_shared<WordCodeSet>(Engine::ReadFile(Engine::Paths::Made() / "languages" / file).value());
}

void CheckWord(benchmark::State& state) {
  const AlphabetConstraints& english = AlphabetConstraints::Lang("en");
  const OffensiveWordChecker offensive(english, ReadList("Offensive_en.bytes"));
  const BonusWordChecker dictionary(english, ReadList("WordValues_en.bytes"));
  std::size_t next = 0;
  for (auto _ : state) {
    const std::string& word = kSpelled[next++ % std::size(kSpelled)];
    benchmark::DoNotOptimize(offensive.ValidateWord(word, nullptr));
    benchmark::DoNotOptimize(dictionary.ValidateWord(word, nullptr));
  }
}
BENCHMARK(CheckWord)->Name("word against both lists");

// The text is put in capitals because the spellings above are in capitals and the set compares
// exactly. The split lines only point into `lines`, so emplace copies each into a string that
// outlives it.
std::unordered_set<std::string> ReadWords(const Engine::Path& file) {
  const std::string lines = Engine::ToUpper(Engine::ReadFile(file).value());
  std::unordered_set<std::string> words;
  for (const std::string_view line : Engine::Split(lines, '\n')) words.emplace(line);
  return words;
}

void CheckWordInPlainSets(benchmark::State& state) {
  const auto offensive = ReadWords(Engine::Paths::Content() / "words/en/offensive.txt");
  const auto dictionary = ReadWords(ZELKIN_DICTIONARY);
  std::size_t next = 0;
  for (auto _ : state) {
    // `next` only grows; the remainder turns it into an index from 0 to 7.
    const std::string& word = kSpelled[next++ % std::size(kSpelled)];
    benchmark::DoNotOptimize(offensive.contains(word));
    benchmark::DoNotOptimize(dictionary.contains(word));
  }
}
BENCHMARK(CheckWordInPlainSets)->Name("word against both lists/unordered_set of strings");

}  // namespace
