/*
 * Judges words against lists that are read from disk once, at first use, and kept in lower case
 * for the whole run. FlawOf looks at a single answer, while OffensiveWord asks a board, through
 * the caller's function, for words that nobody put there. Both lower the case of what they are
 * given before comparing.
 */
#include "tests/support/game/word_checks.h"

#include <algorithm>
#include <set>

#include "engine/files/file.h"
#include "engine/object/text.h"

namespace Testing {

namespace {

using Words = std::set<std::string, std::less<>>;

Words ReadWords(const Engine::Path& file) {
  const std::string text = Engine::ToLower(Engine::ReadFile(file).value());
  // Trimmed first, so that a final line break does not add an empty word to the set.
  const std::vector<std::string_view> lines = Engine::Split(Engine::Trim(text), '\n');
  return {lines.begin(), lines.end()};
}

const Words& OffensiveWords() {
  static const Words words = ReadWords(Engine::Paths::Content() / "words/en/offensive.txt");
  return words;
}

}  // namespace

std::string FlawOf(std::string_view word) {
  static const Words others = ReadWords(Engine::Paths::Content() / "words/en/spelling.txt"),
                     dictionary = ReadWords(ZELKIN_DICTIONARY);  // with names, which the game's own lacks
  const std::string text = Engine::ToLower(word);
  // Comes before the dictionaries, since an offensive word may well be spelled right.
  if (OffensiveWords().contains(text)) return text + " is offensive";
  if (dictionary.contains(text) || others.contains(text)) return {};
  return text + " is in no dictionary. If it is spelled right, add it to content/words/en/spelling.txt";
}

std::string OffensiveWord(std::span<const std::string> words, const std::function<bool(const std::string&)>& reads) {
  for (const std::string& text : OffensiveWords()) {
    const std::string backwards(text.rbegin(), text.rend());
    // With "cat" on the list, an own word SCATTER excuses it, and so does TACTIC, which holds it
    // backwards. The board is then not asked, and `reads` otherwise gets lower-case text.
    const bool isOwn = std::ranges::any_of(words, [&](const std::string& own) {
      const std::string letters = Engine::ToLower(own);
      return letters.find(text) != letters.npos || letters.find(backwards) != letters.npos;
    });
    if (!isOwn && (reads(text) || reads(backwards))) return text;
  }
  return {};
}

}  // namespace Testing
