/*
 * Fills in LevelMode for modes whose levels are table rows. Each concrete mode names its table and
 * its player model, and ListMode derives rewards, hints and the highest level from them. The table
 * and the player are fetched anew on every call, so nothing here goes stale when the game data is
 * replaced.
 */
#include "game/modes/list_modes.h"

#include "game/model/modes/game_mode_manager.h"
#include "game/model/providers/level_table.h"
#include "game/model/tables/word_list_level.h"
#include "game/modes/replace_home.h"

namespace Zelkin {

void ListMode::Parse(const Veltrane::AttrDic&) {
  for (int level = 1; level <= MaxLevel(); ++level) {
    // Cleans the row itself, so later lookups see the cleaned words. Numbers without a row are
    // skipped.
    if (const auto row = Levels().Find(level)) row->DropUnusableWords();
  }
}

int ListMode::MaxLevel() const {
  return Levels().Count();
}

void ListMode::StartMode() {
  ReplaceHome(Veltrane::UIScreen::Load(_screen), false);
}

int ListMode::GetChapterStartLevel(int currentLevel) const {
  // Logged here because the base class only answers -1 for an empty table.
  if (MaxLevel() == 0) Levels().LogMissing();
  const int start = LevelMode::GetChapterStartLevel(currentLevel);
  // If level 1 pays, the base class answers 2 for level 2; this makes it 1.
  return start == 2 ? 1 : start;  // level 1 is no chapter on its own
}

int ListMode::GetChapterEndLevel(int currentLevel) const {
  if (MaxLevel() == 0 || currentLevel > MaxLevel()) Levels().LogMissing();
  return LevelMode::GetChapterEndLevel(currentLevel);
}

std::optional<std::string> ListMode::NotificationHintWord() const {
  const std::vector<std::string>* found = FoundWords();
  const auto row = found ? Levels().Find(CurrentLevel()) : nullptr;
  // The first word in the row's order that is not found yet: with A, B and C listed and A found,
  // it is B.
  return row ? FirstMissing(row->WordList, *found) : std::nullopt;
}

std::shared_ptr<Veltrane::CurrencySetReward> ListMode::RewardOf(int level) const {
  const auto row = Levels().Find(level);
  return row ? row->Rewards : nullptr;
}

PlayerWordSearchModel& SearchMode::Player() const {
  return Loaded(_modes.GetPlayerWordSearchModelByTheme());
}
LevelTable SearchMode::Levels() const {
  return LevelTable::Search(_modes.Config());
}
const std::vector<std::string>* SearchMode::FoundWords() const {
  const auto& progress = Player().OldSearchLevelProgress;
  // Points into the player's progress, so it must not be kept past DropProgress.
  return progress ? &progress->FoundWords : nullptr;
}

const std::vector<std::string>* HeapMode::FoundWords() const {
  const auto& progress = Player().OldStackLevelProgress;
  return progress ? &progress->SolvedWords : nullptr;
}

PlayerStackModel& StackMode::Player() const {
  return Loaded(_modes.GetPlayerWordStackModelByTheme());
}
LevelTable StackMode::Levels() const {
  return LevelTable::Stacks(_modes.Config());
}

PlayerStackModel& StackCrossedMode::Player() const {
  return Loaded(_modes.GetPlayerWordStackCrossedModelByTheme());
}
LevelTable StackCrossedMode::Levels() const {
  return LevelTable::StacksCrossed(_modes.Config());
}

}  // namespace Zelkin
