/*
 * Finds where a chapter starts and ends from the levels that pay, and gives the modes shared
 * access to the config and to the first unfound word.
 */
#include "game/modes/entries/level_mode.h"

#include <algorithm>

#include "game/modes/game_mode_manager.h"

namespace Zelkin {

int LevelMode::GetChapterStartLevel(int currentLevel) const {
  RequireChapters();
  if (MaxLevel() == 0) return -1;
  // Searches backwards from the level before the current one. If levels 3 and 7 of 10 pay, level 5
  // belongs to the chapter that starts at 4, and 11, the state after the last level, to the one
  // that starts at 8.
  for (int level = std::clamp(currentLevel, 1, MaxLevel() + 1) - 1; level >= 1; --level) {
    if (Pays(level)) return level + 1;
  }
  return 1;
}

// A paying level ends its own chapter. With the same levels, 5 gives 7, while 8 gives -1, as no
// later level pays.
int LevelMode::GetChapterEndLevel(int currentLevel) const {
  RequireChapters();
  for (int level = std::max(currentLevel, 1), last = MaxLevel(); level <= last; ++level) {
    if (Pays(level)) return level;
  }
  return -1;
}

GameConfig& LevelMode::Config() const {
  return Loaded(_modes.Config());
}

std::optional<std::string> LevelMode::FirstMissing(std::span<const std::string> words,
                                                   std::span<const std::string> found) {
  for (const std::string& word : words) {
    if (std::ranges::find(found, word) == found.end()) return word;
  }
  return std::nullopt;
}

void LevelMode::RequireChapters() const {
  if (!HasChapters()) throw std::logic_error("Chapters are not implemented in this mode");
}

}  // namespace Zelkin
