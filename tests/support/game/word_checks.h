#pragma once

#include <algorithm>
#include <functional>
#include <span>
#include <string>

#include "engine/files/file.h"
#include "engine/object/text.h"

namespace Testing {

/// What keeps a word from being an answer; empty when nothing does.
std::string FlawOf(std::string_view word);

/// The first word of the offensive list that `reads` finds on a board, forwards or backwards; empty when there is none.
/// What is part of one of the board's own `words` does not count.
inline std::string OffensiveWord(std::span<const std::string> words,
                                 const std::function<bool(const std::string&)>& reads) {
  static const std::string list = Engine::ReadFile(Engine::Paths::Content() / "words/en/offensive.txt").value();
  for (const std::string_view word : Engine::Split(Engine::Trim(list), '\n')) {
    const std::string text(word), backwards(word.rbegin(), word.rend());
    const bool isOwn = std::ranges::any_of(words, [&](const std::string& own) {
      const std::string letters = Engine::ToLower(own);
      return letters.find(text) != letters.npos || letters.find(backwards) != letters.npos;
    });
    if (!isOwn && (reads(text) || reads(backwards))) return text;
  }
  return {};
}

}  // namespace Testing
