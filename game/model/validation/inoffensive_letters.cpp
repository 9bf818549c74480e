/*
 * Has letters laid again until no offensive word can be read in them or the tries run out. Each
 * check takes the lines forwards and backwards, cuts them at the blanks and looks up the stretches
 * of letters in the English list.
 */
#include "game/model/validation/inoffensive_letters.h"

#include <algorithm>

#include "engine/object/text.h"
#include "game/model/validation/word_validation_manager.h"
#include "game/model/words/language_helper.h"
#include "game/model/words/word_code_set.h"

namespace Zelkin {

namespace {

constexpr int kMostRedraws = 30;

std::string Backwards(std::string_view text) {
  return {text.rbegin(), text.rend()};
}

bool ReadsOffensively(const std::string& lines, std::span<const std::string> words, const WordCodeSet& offensive) {
  const AlphabetConstraints& alphabet = AlphabetConstraints::Lang("en");
  // With PLANT among the intended words, both LAN and NAL are excused.
  const auto isPartOfAWord = [&](std::string_view text) {
    return std::ranges::any_of(words, [&, backwards = Backwards(text)](const std::string& word) {
      return word.find(text) != word.npos || word.find(backwards) != word.npos;
    });
  };
  const auto isOffensive = [&](std::string_view text) {
    return offensive.Contains(LanguageHelper::ComputeLongValue(text, alphabet)) && !isPartOfAWord(text);
  };
  // Reversing the whole text also reverses the order of the lines, which is harmless because each
  // is read on its own.
  for (const std::string& text : {lines, Backwards(lines)}) {
    for (const std::string_view line : Engine::Split(text, ' ')) {
      for (std::size_t start = 0; start < line.size(); ++start) {
        const std::size_t longest = std::min(line.size() - start, LanguageHelper::kLongestWord);
        // The line ABCD is tried as AB, ABC, ABCD, BC, BCD and CD.
        for (std::size_t length = 2; length <= longest; ++length) {
          if (isOffensive(line.substr(start, length))) return true;
        }
      }
    }
  }
  return false;
}

}  // namespace

void LayInoffensively(std::span<const std::string> words, const std::function<std::string()>& lay) {
  const auto offensive = WordValidationManager::OffensiveWords("en");
  // The letters are laid before the limit is tested, so lay runs at least once and at most 31
  // times, and the last layout stays.
  for (int redraw = 0; ReadsOffensively(lay(), words, *offensive) && redraw < kMostRedraws;) ++redraw;
}

}  // namespace Zelkin
