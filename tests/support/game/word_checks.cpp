#include "tests/support/game/word_checks.h"

#include <set>

namespace Testing {

std::string FlawOf(std::string_view word) {
  const auto read = [](const Engine::Path& file) {
    const std::string text = Engine::ToLower(Engine::ReadFile(file).value());
    const std::vector<std::string_view> lines = Engine::Split(text, '\n');
    return std::set<std::string, std::less<>>(lines.begin(), lines.end());
  };
  static const Engine::Path lists = Engine::Paths::Content() / "words/en";
  static const auto offensive = read(lists / "offensive.txt"), others = read(lists / "spelling.txt"),
                    dictionary = read(ZELKIN_DICTIONARY);  // with names, which the game's own lacks
  const std::string text = Engine::ToLower(word);
  if (offensive.contains(text)) return text + " is offensive";
  if (dictionary.contains(text) || others.contains(text)) return {};
  return text + " is in no dictionary. If it is spelled right, add it to content/words/en/spelling.txt";
}

}  // namespace Testing
