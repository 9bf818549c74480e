/*
 * Packs two word lists into binary files for the game: the plain words of a dictionary, and the
 * offensive words. Both go through PackLines, which trims each line, filters it and turns it into
 * a number; only the filter differs.
 */
#include <algorithm>

#include "game/model/words/language_helper.h"
#include "game/model/words/word_code_set.h"
#include "game/tools/content_maker/content.h"

namespace Zelkin::ContentMaker {

namespace {

/// Not a name, a possessive or an abbreviation, and short enough to have a code.
bool IsPlainWord(std::string_view word) {
  // A 'y' counts as a vowel, so "rhythm" passes and "tv" does not.
  return word.size() <= LanguageHelper::kLongestWord &&
         std::ranges::all_of(word, [](char letter) { return letter >= 'a' && letter <= 'z'; }) &&
         word.find_first_of("aeiouy") != std::string_view::npos;
}

template <class Filter>
std::string PackLines(const std::string& lines, Filter takes) {
  std::vector<std::int64_t> codes;
  for (const std::string_view line : Engine::Split(lines, '\n')) {
    const std::string_view word = Engine::Trim(line);
    if (takes(word)) codes.push_back(LanguageHelper::ComputeLongValue(word, AlphabetConstraints::Lang("en")));
  }
  return WordCodeSet::Pack(codes);
}

}  // namespace

void MakeWordLists(Content& content, const Path& dictionary) {
  content.Write("languages/WordValues_en.bytes", PackLines(content.Read(dictionary), IsPlainWord));
  // Drops blank lines alone, so words without a vowel stay in.
  content.Write("languages/Offensive_en.bytes",
                PackLines(content.Read("words/en/offensive.txt"), [](std::string_view word) { return !word.empty(); }));
}

}  // namespace Zelkin::ContentMaker
