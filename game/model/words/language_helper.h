#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Zelkin {

/// The letters of a language: a run of character codes, and some others.
struct AlphabetConstraints {
  /// Throws std::out_of_range for an unknown language id.
  static const AlphabetConstraints& Lang(std::string_view languageId);

  int CharacterOffset = 0;  // the code just below the first letter
  int Size = 0;
  std::u16string_view OtherChars;

  bool IsLetterValid(char16_t letter) const;
};

class LanguageHelper {
 public:
  /// Word lists hold no longer words.
  static constexpr std::size_t kLongestWord = 11;

  /// A word's code: its lower-case letters as the digits of one number.
  static std::int64_t ComputeLongValue(std::string_view word, const AlphabetConstraints& alphabetConstraints);
};

}  // namespace Zelkin
