#pragma once

#include <functional>
#include <span>
#include <string>

namespace Zelkin {

/// Has letters laid by chance until no offensive word can be read among them, forwards or backwards. After 30 more tries
/// they stay as they are.
///
/// `lay` lays them and returns what can be read: the lines of letters, with blanks between them. `words` are those that
/// lie there on purpose; what is part of one of them is not offensive.
void LayInoffensively(std::span<const std::string> words, const std::function<std::string()>& lay);

}  // namespace Zelkin
