#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

namespace Testing {

/// What keeps a word from being an answer; empty when nothing does.
std::string FlawOf(std::string_view word);

/// The first word of the offensive list that `reads` finds on a board, forwards or backwards; empty when there is none.
/// What is part of one of the board's own `words` does not count.
std::string OffensiveWord(std::span<const std::string> words, const std::function<bool(const std::string&)>& reads);

}  // namespace Testing
