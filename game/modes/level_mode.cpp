/*
 * Works out chapters and level changes from what a concrete mode supplies: its player model, its
 * highest level and its rewards. A chapter ends at a level whose reward holds some currency, and
 * the next level opens a new one.
 */
#include "game/modes/level_mode.h"

#include <algorithm>

#include "framework/economy/models/reward.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

void LevelMode::LevelUp(int wonLevel) {
  // The model is given the level to play next: winning 4 passes 5.
  Player().LevelUp(wonLevel + 1);
  DropProgress();
}

int LevelMode::GetChapterStartLevel(int currentLevel) const {
  if (!HasChapters() || MaxLevel() == 0) return -1;
  // With rewards at 5 and 10, level 7 looks back from 6, finds 5 and starts at 6.
  for (int level = std::clamp(currentLevel, 1, MaxLevel() + 1) - 1; level >= 1; --level) {
    if (Pays(level)) return level + 1;
  }
  return 1;
}

int LevelMode::GetChapterEndLevel(int currentLevel) const {
  if (!HasChapters()) return -1;
  for (int level = std::max(currentLevel, 1), last = MaxLevel(); level <= last; ++level) {
    if (Pays(level)) return level;
  }
  return -1;
}

void LevelMode::CheatJumpLevel(int level) {
  Player().LevelUp(level);
  DropProgress();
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

bool LevelMode::Pays(int level) const {
  const auto reward = RewardOf(level);
  return reward && reward->Currency.Count() > 0;
}

}  // namespace Zelkin
