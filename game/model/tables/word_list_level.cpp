/*
 * Filters a level's words into a new list, which then replaces the old one.
 */
#include "game/model/tables/word_list_level.h"

#include <algorithm>

#include "framework/util/log/log.h"

namespace Zelkin {

void WordListLevel::DropUnusableWords() {
  std::vector<std::string> words;
  for (const std::string& word : WordList) {
    // Searching the words kept so far saves the first copy: CAT, DOG, CAT becomes CAT, DOG.
    if (word.empty() || std::ranges::count(words, word)) {
      LogE(Engine::Format("Level {0} drops the empty or repeated word \"{1}\"", Id, word));
    } else {
      words.push_back(word);
    }
  }
  WordList = std::move(words);
}

}  // namespace Zelkin
