/*
 * Describes the alphabet of each language and turns words into numbers with it. Each letter
 * becomes a digit, and the digits form one number in a base slightly larger than the alphabet.
 * Word lists are searched by these numbers, so a change to an offset, a size or the order of the
 * other letters makes existing lists unusable.
 */
#include "game/model/words/language_helper.h"

#include <algorithm>
#include <map>

#include "engine/object/text.h"

namespace Zelkin {

const AlphabetConstraints& AlphabetConstraints::Lang(std::string_view languageId) {
  static const std::map<std::string_view, AlphabetConstraints> alphabets = {
      {"en", {96, 26}},         {"it", {96, 26}},       {"fr", {96, 26}},   {"es", {96, 27, u"ñ"}},
      {"de", {96, 29, u"äöü"}}, {"pt", {96, 27, u"ç"}}, {"ru", {1071, 33}},
  };
  return alphabets.at(languageId);
}

bool AlphabetConstraints::IsLetterValid(char16_t letter) const {
  // The extra 1 lets in the Russian ё, which lies apart from the other letters: 1105 - 1071 = 34,
  // with a Size of 33.
  const int digit = letter - CharacterOffset;
  return (digit >= 0 && digit <= Size + 1) || OtherChars.find(letter) != std::u16string_view::npos;
}

std::int64_t LanguageHelper::ComputeLongValue(std::string_view word, const AlphabetConstraints& alphabetConstraints) {
  const int base = alphabetConstraints.Size + 2;
  std::uint64_t value = 0;  // unsigned, so that it wraps
  const auto append = [&](char16_t letter) {
    int digit = letter - alphabetConstraints.CharacterOffset;
    if (digit >= base) {
      const std::size_t other = alphabetConstraints.OtherChars.find(letter);
      // Other letters take digits from the top down: in German, with base 31, ä is 30, ö is 29 and
      // ü is 28, clear of z at 26.
      if (other != std::u16string_view::npos) digit = base - 1 - static_cast<int>(other);
    }
    // With the English base 28, "cab" has the digits 3, 1, 2 and gives (3 * 28 + 1) * 28 + 2 =
    // 2382.
    value = value * base + static_cast<std::uint64_t>(digit);
  };

  if (std::ranges::all_of(word, [](unsigned char byte) { return byte < 0x80; })) {  // needs no conversion
    for (const char letter : word) append(letter >= 'A' && letter <= 'Z' ? letter - 'A' + 'a' : letter);
  } else {
    for (const char16_t letter : Engine::ToUtf16(word)) append(Engine::ToLower(letter));
  }
  return static_cast<std::int64_t>(value);
}

}  // namespace Zelkin
